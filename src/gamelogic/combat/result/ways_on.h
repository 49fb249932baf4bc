// Where the player can go from the end of a battle, mode by mode.
#pragma once

struct WaysOn {
  int first{}, last{};  // combat types
  // After a victory, whose window has closed.
  bool (*hasNext)() = [] { return false; };
  void (*next)() = nullptr;
  void (*leave)() = [] {};
  // After a defeat; nothing where there is no second try.
  void (*retry)() = nullptr;
};

const WaysOn& waysOn(int combatType);
// The windows of the modes, and the tutorial, wait for this: it comes before any way on.
void announceVictoryOver();
