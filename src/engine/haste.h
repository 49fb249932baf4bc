// A touch counts for what the player sees. His finger goes on for a moment after something new has come: in the very
// place where he has been touching it isn't heard, for
//
// - a quarter of a second after an answer, or the first picture of a window that has opened, or was uncovered;
// - half a second, when he has touched in vain while he waited for it;
// - as long as he touches on, when nobody has asked for it: a second at most, or three where he is playing cards.
//
// Who aims at another place is heard at once, after half a second if nobody has asked for what came.
#pragma once
#include <vector>

#include "engine/geometry.h"

enum class Arrival { Answer, Window, Unasked, OverCards };

class Haste {
 public:
  void comes(Arrival arrival, double now);
  void passFrame(double now);         // what came before it is on the screen
  bool hears(Vec2 at, double when);   // a touch that may be taken
  void inVain(Vec2 at, double when);  // one that may not
  bool isOver(double now) const;      // he is heard everywhere

 private:
  double deafFor(bool goesOn, double now) const;
  bool goesOn(Vec2 at) const;
  void remember(Vec2 at);

  static constexpr double kNever = -1e9;
  Arrival arrival_ = Arrival::Answer;
  bool isSeen_ = true, wasVain_ = false;  // he had touched in vain when it came
  double seenAt_ = kNever, touchedAt_ = kNever, vainAt_ = kNever;
  std::vector<Vec2> places_;  // of his last touches
};
