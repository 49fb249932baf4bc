// One side of a battle: its waves, its heroes on the field and its legend.
#pragma once
#include "gamecore/combat/combat_legend.h"
#include "gamecore/combat/hero.h"
#include "gamecore/combat/target.h"

class GoBoard;

class mxCombatPlayer {
 public:
  mxCombatPlayer(Battle& battle, ForceType side, const std::vector<BattleTeam>& teams);
  ~mxCombatPlayer();

  const ForceType forceType;
  const std::vector<BattleTeam>& teamList;  // a team a wave
  Heroes heros;                             // of the wave, by slot
  int curSection = 0, maxSection;
  mxCombatLegend legend;

  void initHeros(int section);
  void initServerBuff();
  void sortHeros();
  void update();

  bool isAllDied() const;      // nobody has HP
  bool isAllRealDied() const;  // and all have finished falling
  int getLivedHeroCount() const;
  double getCurTotalHp() const;
  double getTotalFightValue() const;
  const BattleTeam* team() const;
  std::vector<const BattleHeroDetail*> reserves(int templateId) const;  // of the first team, for a boss to bring in
  const BattleRole* getCurPlayerBaseInfo() const;

  bool isLastSection() const;
  bool needNextSection();
  bool isOver();
  void gotoNextSection();
  void reborn();

  double getCurSectionBigBossHitHpStat() const;
  double getBigBossHitHpStat() const;  // damage dealt over the whole battle
  GoBoard& getCaopiQipan();

 private:
  void createBuffs(mxHero& hero, const BattleTeam& team);
  bool curSectionIsOver();

  Battle& battle_;
  double lastBossStatAccum_ = 0;
  std::unique_ptr<GoBoard> board_;
};
