// One of the player's heroes at the foot of the battle window. His card rises and glows when his big skill is ready,
// and a tap fires it.
#pragma once
#include "gamelogic/combat/bars.h"
#include "gamelogic/combat/console_kit.h"
#include "gamelogic/combat/energy_pips.h"

class mxCombatHeroUI {
 public:
  explicit mxCombatHeroUI(Node& card);
  mxCombatHeroUI(const mxCombatHeroUI&) = delete;

  void refresh(const mxHero* hero);  // none hides the card
  void update();
  const mxHero* hero() const { return hero_; }
  void flip();  // his big skill begins

 private:
  void showStars();
  void updateHp();
  void showReady(bool ready);
  void placeBody();
  bool isFlipping() const { return card_.isRunning(); }
  bool canTouch() const;
  bool explainBigSkill() const;

  Node& card_;
  Node &body_ = card_.at("body"), &spriteMpFull_ = card_.at("spriteMpFull"), &ready_ = card_.at("ready"),
       &lbHpSect_ = card_.at("lbHpSect");
  mxUIAnimation& fxDazhao_ = card_.at<mxUIAnimation>("fxDazhao");
  EasedBar hp_{card_.at<ProgressBar>("barHp")}, lowerHp_{card_.at<ProgressBar>("barLowerHp")},
      warningHp_{card_.at<ProgressBar>("barWarningHp")}, mp_{card_.at<ProgressBar>("barMp")};
  EnergyPips energy_{card_};
  const mxHero* hero_ = nullptr;
  float rise_ = 0;
};
