// Black and white stones on the nine slots of a side. A stone counts from the moment it is set; it lands a little later
// and strikes then.
#pragma once
#include "gamecore/combat/hero.h"

class GoBoard {
 public:
  // What a stone tells whoever set or lifted it. `landed` is false for a lifted one.
  using Landed = std::function<void(int slot, EQiziType stone, bool landed)>;

  GoBoard(Battle& battle, ForceType side) : battle_(battle), side_(side) {}
  ForceType side() const { return side_; }
  EQiziType get(int slot) const { return isGridSlot(slot) ? stones_[static_cast<size_t>(slot - 1)] : EQiziType::None; }
  bool has(int slot) const { return get(slot) != EQiziType::None; }
  int count(EQiziType stone) const;
  bool isFull() const { return count(EQiziType::None) == 0; }
  bool isEmpty() const { return count(EQiziType::None) == 9; }
  // None lifts what lies there; lifting an empty slot calls nobody.
  void set(int slot, EQiziType stone, Ticks delay, Landed hit, Landed end);
  bool setRandom(EQiziType stone, Ticks delay, Landed hit, Landed end);  // false when the board is full

  std::array<Timeline, 9> timelines;

 private:
  Battle& battle_;
  ForceType side_;
  std::array<EQiziType, 9> stones_{};
};
