// The ring that closes over an enemy: the later it is touched before it has closed, the harder the next strike. The
// battle keeps its time and gives the grade.
#pragma once
#include "gamelogic/combat/console_kit.h"

class ReactionRing {
 public:
  explicit ReactionRing(Node& wnd);
  ReactionRing(const ReactionRing&) = delete;

  void open(Vec2 at, Ticks runsOut);
  void close() { ring_.visible = false; }
  void showGrade(EQTEEval eval);
  void update(Battle& battle);
  void hide() { ring_.visible = grade_.visible = false; }

 private:
  Node &ring_, &grade_;
  Button& btnQte_ = ring_.at<Button>("btnQte");
};
