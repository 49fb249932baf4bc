// Against a boss of the world or the guild the player fights for damage: at each threshold the boss drops a chest. A
// touch puts it away, for the joy of it; what is earned is for the server to say.
#pragma once
#include "gamecore/combat/battle.h"
#include "gamecore/modes/boss_hurt.h"
#include "gamelogic/combat/bars.h"

class mxCombatBox {
 public:
  // The chests lie in `ground`, whose places are the battle's.
  mxCombatBox(Node& panel, Node& ground) : panel_(panel), ground_(ground) {}
  mxCombatBox(const mxCombatBox&) = delete;

  void refresh(Battle& battle);
  void update(const Battle& battle);

 private:
  void refreshProgress(double damage);
  void fall(int number);
  void onBox(Node& box, int number);

  Node &panel_, &ground_;
  StackedBar bar_{panel_.at("barHurt")};
  Label &lbNeedHurt_ = panel_.at<Label>("lbNeedHurt"), &lbBoxCount_ = panel_.at<Label>("lbBoxCount");
  BossDetail detail_;
  Vec2 boss_;
  int lastBoxCount_ = 0, collectBox_ = 0;
  double lastDamage_ = -1;
};

BossDetail chestsOfBoss(int combatType);  // the world's, or that of the player's guild
