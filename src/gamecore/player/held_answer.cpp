/*
 * Keeps one answer back and applies its change record before the rest of its effects.
 */
#include "gamecore/player/held_answer.h"

#include <utility>

#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"

void HeldAnswer::hold(Json record, std::function<void()> rest) {
  // An answer still waiting is applied before its record is overwritten.
  settle();
  record_ = std::move(record);
  rest_ = std::move(rest);
  isHeld_ = true;
}

void HeldAnswer::settle(bool showAward) {
  // The flag falls before anything is applied, so a nested call returns at once.
  if (!std::exchange(isHeld_, false)) return;
  g_Self->kDataChange->update(record_, {.quiet = !showAward});
  if (rest_) rest_();
}
