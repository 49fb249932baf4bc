// Who acts when. In a round every living hero takes one turn, in an order that pairs the sides slot by slot, the faster
// of each pair first. Between turns the round waits for whatever must not overlap.
#pragma once
#include "gamecore/combat/target.h"

class mxCombatRound {
 public:
  explicit mxCombatRound(Battle& battle) : battle_(battle) {}

  void setMaxRound(int maxRound, double seconds);
  void start();  // the first round begins
  void nextRound();
  void resetSection();  // a new wave: rounds start again at 1
  void reborn();        // ten more rounds and a full clock
  void update();

  bool isStarted() const { return started_; }
  int getMaxRound() const { return maxRound_; }
  int getCurRound() const { return curRound_; }      // within the wave
  int getAccumRound() const { return accumRound_; }  // over the battle
  double getCountdown() const { return countDown_ / 60.0; }

  bool isNeedWait();
  bool isTimeOver();
  void generateSeqTable();
  void refreshSeqTable() { needRefresh_ = true; }       // with the next round
  void setRedoHero(mxHero* hero) { redoHero_ = hero; }  // acts once more before the next one

 private:
  void resetRound(int maxRound);
  void startRound();
  bool updateCurrRoundBigSkill();
  bool checkHeroDieSkill();
  mxHero* getCurRoundAttackHero();
  void updateCurrRound();
  bool curRoundIsOver() const;

  Battle& battle_;
  bool started_ = false, needRefresh_ = false;
  int maxRound_ = 20, curRound_ = 0, accumRound_ = 0;
  int countDown_ = 0;  // frames
  Heroes order_;
  size_t next_ = 0;
  mxHero* attacker_ = nullptr;
  mxHero* redoHero_ = nullptr;
};
