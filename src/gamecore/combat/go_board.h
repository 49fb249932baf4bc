// Black and white stones on the nine slots of a side. A stone counts from the moment it is set; it lands a little later
// and strikes then.
#pragma once
#include "gamecore/combat/hero.h"

class GoBoard {
 public:
  GoBoard(Battle& battle, ForceType side) : battle_(battle), side_(side) {}
  EQiziType get(int slot) const { return isGridSlot(slot) ? stones_[static_cast<size_t>(slot - 1)] : EQiziType::None; }
  bool has(int slot) const { return get(slot) != EQiziType::None; }
  int count(EQiziType stone) const;
  bool isFull() const { return count(EQiziType::None) == 0; }
  bool isEmpty() const { return count(EQiziType::None) == 9; }
  int findEmptyPos();  // any of the empty slots; 0 on a full board
  // None lifts what lies there. `hit` is called as the stone lands or leaves, `end` when it has come to rest.
  void set(int slot, EQiziType stone, Ticks delay, std::function<void()> hit, std::function<void()> end);

 private:
  Battle& battle_;
  ForceType side_;
  std::array<EQiziType, 9> stones_{};
};
