// One battle, from its record to its result, with a clock and random generators of its own. The same record and touches
// give the same battle on every machine, watched or not, at any frame rate and battle speed.
//
//   Battle battle(record, tables);
//   battle.fight();               // to the end; or battle.advance(ticks) as time passes on a screen
//   battle.result().Result
#pragma once
#include "gamecore/combat/battle_result.h"
#include "gamecore/combat/buff.h"
#include "gamecore/combat/combat_player.h"
#include "gamecore/combat/combat_qte.h"
#include "gamecore/combat/combat_round.h"
#include "gamecore/combat/dice.h"
#include "gamecore/combat/go_board.h"

enum class FightSubState { Fight, NextSection };

// Energy for a legend, dropped by a fallen hero. Balls of the player's side gather themselves, those of the enemy wait
// for a touch or for automatic combat.
struct EnergyBall {
  int number = 0;
  ForceType side{};  // whose hero fell: the other side's legend takes it
  double energy = 0;
  Ticks ready = 0;  // not gathered before
  bool touched = false, gathered = false;
};

class Battle {
 public:
  Battle(BattleRecord record, const BattleTables& tables, BattleView* view = nullptr);
  ~Battle();
  Battle(const Battle&) = delete;

  // ---- Time ----
  void advance(Ticks time);
  void fight();  // until it is over; nobody answers an offer of a second life
  bool isFinished() const { return state == CombatState::Finish; }
  Ticks now() const { return clock.now(); }
  int frame() const { return frame_; }
  bool isRebornOffered() const { return reborn_ == Reborn::Offered; }

  // ---- The player's hand: takes effect with the next frame and is written into the record ----
  void touch(TouchKind kind, int value = 0);

  BattleResult result();
  void celebrate();  // the winners cheer; the screen calls it when the talk after the battle is over

  // ---- For the rules, the skills and the buffs ----
  BattleRecord record;  // with all touches so far
  const BattleTables& tables;
  BattleView& view;
  bool isPvP() const { return isPvPCombatType(record.CombatType); }
  int combatType() const { return record.CombatType; }
  int trialType() const { return record.TrialType; }
  bool isRoundTrial() const { return trialType() == ETrialType::RoundKill || trialType() == ETrialType::RoundLive; }

  CombatState state = CombatState::Invalid;
  FightSubState subState = FightSubState::Fight;
  bool inFight() const { return state == CombatState::Fight && subState == FightSubState::Fight; }
  bool autoCombat = false;

  mxCombatPlayer& player(ForceType side) { return side == ForceType::Left ? left : right; }
  // Every hero of a side's wave in slot order, the fallen included.
  const Heroes& getHeros(ForceType side) { return player(side).heros; }
  Heroes getLiveHeros(ForceType side);
  int getLivedHeroCount(ForceType side) { return player(side).getLivedHeroCount(); }
  int getLiveCountryCount(ForceType side, int country);
  mxHero* getBossHero();
  template <class Visit>
  void forEachHero(Visit visit) {  // left, then right
    for (mxCombatPlayer* side : {&left, &right})
      for (size_t i = 0; i < side->heros.size(); ++i) visit(*side->heros[i]);
  }

  // Chances in per mille: certain ones, either way, take no draw.
  bool isSucceedRate(double rate);
  Dice* dice = &seeded_;
  // Choices outside the rules' own sequence, such as the order of a shuffle.
  Random choices;
  void randomTargetList(Heroes& list);

  // Builds a hero during the fight: it stands on its slot and takes its first turn in the next round. None when the
  // entry names no slot or no known hero.
  mxHero* summon(ForceType side, const BattleHeroDetail& detail, double factor, HeroState state);
  mxHero& own(std::unique_ptr<mxHero> hero);
  void moveToSlot(mxHero& hero, int slot);

  // The field dims while a hero performs a big skill or a reaction. It gets light again by itself.
  void showDark(mxHero& attacker);
  void hideDark(const mxHero& hero);
  const mxHero* dimmedFor() const { return dimmedFor_; }
  void pauseExclude(const mxHero& hero);  // all stand still but this hero and those in their own big skill
  void resumeExclude(const mxHero& hero);
  void heroDied(mxHero& hero);  // for good

  // Fields: they are built and taken down in this order.
  BattleClock clock;
  mxCombatFocus focus;
  mxCombatQte qte;
  mxBuffSystem buffs;
  mxCombatRound round;
  mxCombatPlayer left, right;

 private:
  void step();
  void takeTouches();
  void take(const BattleTouch& touch);
  void enterWave(ForceType side);
  void execInitPassiveSkill(ForceType side);
  bool isAllReadyFight();
  void updateDimming();
  void updateBalls();
  void gatherEnergyBalls();
  void credit(EnergyBall& ball);
  void setState(CombatState next);
  void updateReady();
  void updateFight();
  bool isOver();
  void gotoNextSection(ForceType side);
  bool offersReborn();
  void answerReborn(bool accepted);
  void finish();
  BattleResult judge();

  size_t nextTouch_ = 0;
  Dice seeded_;
  Ticks spent_ = 0, roundsStart_ = NEVER;
  int frame_ = 0;
  std::optional<BattleResult> result_;  // from the end on
  enum class Reborn { No, Offered, Used } reborn_ = Reborn::No;
  std::vector<std::unique_ptr<mxHero>> heroes_;  // of all waves: marks, taunts and kills outlive a wave
  mxHero* dimmedFor_ = nullptr;
  int dimFrames_ = 0;
  std::vector<EnergyBall> balls_;
  int ballCount_ = 0;
};
