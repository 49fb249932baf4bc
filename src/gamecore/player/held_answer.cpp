#include "gamecore/player/held_answer.h"

#include <utility>

#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"

void HeldAnswer::hold(Json record, std::string_view message, std::function<void()> rest) {
  settle();
  record_ = std::move(record);
  message_ = message;
  rest_ = std::move(rest);
  isHeld_ = true;
}

void HeldAnswer::settle(bool showAward) {
  if (!std::exchange(isHeld_, false)) return;
  g_Self->kDataChange->update(record_, message_, showAward);
  if (rest_) rest_();
}
