// The requests that the game server still owes an answer, in their order.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "engine/json.h"

struct AskedRequest {
  enum Wait { withCircle, quietly };

  std::string answer;  // the message that answers it: "" for one that has none of its own
  Json kept;
  Wait wait = withCircle;
  std::string packet;  // to ask again with when the line breaks; "" where that could do it twice
  double sentAt = getGlobalTime();
  bool refused = false;
  bool passedOver = false;  // the server has answered a later one
  bool lost = false;        // there is no connection that could bring the answer
  bool isRepeated = false;

  bool isOverdue() const;
  bool isOwed() const { return !refused && !lost && !isOverdue(); }
};

class AskedRequests {
 public:
  void add(AskedRequest request) { list_.push_back(std::move(request)); }
  AskedRequest take(std::string_view answer);
  AskedRequest refuseOldest();
  void forgetUnanswerable();  // those without an answer of their own
  void forgetOld();           // those whose time is up
  void forgetLeftOut();       // those that were asked again, and the server answers only others
  // Somebody has waited in vain, and nothing was answered since: the line is dead, though nobody has said so.
  bool isLineSilent() const;

  // Their connection is gone. Those that can be asked again stay for it.
  void lose();
  std::vector<AskedRequest> takeLost();

  bool owes(std::string_view answer) const;  // also one that will be asked for again
  bool owes(AskedRequest::Wait wait) const;

 private:
  std::vector<AskedRequest> list_;
};
