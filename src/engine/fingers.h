// The fingers on the screen. The stage hears of one: the first, until another comes down while that one only rests, as
// a thumb at the edge does. Who drags keeps the touch. Two on something that can be zoomed zoom it.
#pragma once
#include <vector>

#include "engine/geometry.h"

class Fingers {
 public:
  void down(long long id, Vec2 at, double when);
  void moved(long long id, Vec2 at, double when);
  void up(long long id, Vec2 at, double when);
  void forget();  // nobody tells of those that leave while the player is away

 private:
  struct Finger {
    long long id;
    Vec2 start, at;
    double since;
    bool rests = false;
    bool hasMoved() const;
  };
  bool zoom(const Finger& moved, Vec2 from) const;

  std::vector<Finger> all_;
  long long heard_ = 0;  // the one that the stage hears of
};
