/*
 * Provides an action that lasts as long as a request is in flight. Send the request first, or the
 * action ends at its first step.
 */
#include "gamelogic/messages/until_answered.h"

#include <string>

#include "gamelogic/messages/send.h"

namespace {
class UntilAnswered final : public Action {
 public:
  explicit UntilAnswered(std::string_view request) : request_(request) {}
  // -1 while still waiting; at the end the whole step's time is returned as unused.
  float step(Node& /*node*/, float seconds) override { return isInFlight(request_) ? -1 : seconds; }

 private:
  // An owned copy, since the action outlives the call that named the request.
  const std::string request_;
};
}  // namespace

Ref<Action> untilAnswered(std::string_view request) { return make<UntilAnswered>(request); }
