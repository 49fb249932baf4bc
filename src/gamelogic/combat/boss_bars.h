// The boss of a wave: his name, his energy, and his health in two sections.
#pragma once
#include "gamecore/combat/battle.h"
#include "gamelogic/combat/bars.h"

class BossBars {
 public:
  explicit BossBars(Node& layer) : layer_(layer) {}
  void refresh(Battle& battle);
  void update();

 private:
  Node& layer_;
  StackedBar hp_{layer_.at("barBossHp")};
  EasedBar mp_{layer_.at<ProgressBar>("barBossMp")};
  Label& lbBossHpSection_ = layer_.at<Label>("lbBossHpSection");
  const mxHero* bossHero_ = nullptr;
};
