// How fast a finger moves. Reports of it come frame by frame, sometimes all at once; some devices tell when each was
// made, others know no more than the frame.
#pragma once
#include <vector>

#include "engine/geometry.h"

class Flick {
 public:
  void begin(Vec2 at, double when);
  void add(Vec2 at, double when);
  // As it was last, in pixels a second. `frame` is how long the last frame took.
  Vec2 speed(double frame) const;

 private:
  struct Report {
    Vec2 at;
    double when = 0;
  };
  Vec2 start_;
  std::vector<Report> way_;  // one for each moment
};
