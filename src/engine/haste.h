// A touch counts for what the player sees. When something new has come, his finger goes on for a moment. Where it has
// been touching it isn't heard then, for
//
// - a quarter of a second after an answer, or the first picture of a window that has opened, or was uncovered; half a
//   second, when it has touched in vain meanwhile;
// - the same when something has been told bit by bit, and its buttons come back, or when a button that costs something
//   has come where another one was. Any touch of the last second was in vain then, also the one that has asked for it:
//   who touches on can't be told from who begins anew;
// - half a second when nobody has asked for what comes, a second when he was just touching. Nor is he heard elsewhere
//   for half a second then.
#pragma once
#include <vector>

#include "engine/geometry.h"

enum class Arrival { Answer, Window, Told, Unasked };

class Haste {
 public:
  void comes(Arrival arrival, double now);
  void passFrame(double now);         // what came before it is on the screen
  bool hears(Vec2 at, double when);   // a touch that may be taken
  void inVain(Vec2 at, double when);  // one that may not
  bool isOver(double now) const;      // he is heard everywhere

 private:
  bool goesOn(Vec2 at) const;
  void remember(Vec2 at, double when);

  static constexpr double kNever = -1e9;
  bool isSeen_ = true;
  double seenAt_ = kNever, touchedAt_ = kNever, vainAt_ = kNever;
  double deafHere_ = 0, deafElsewhere_ = 0;  // seconds from seenAt_ on
  std::vector<Vec2> touches_, before_;       // the last ones, and those when it came
};
