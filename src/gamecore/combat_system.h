// The battles of the game: from the answer that lets one start to the window that shows what it brought. The battle
// itself is fought in combat/battle.h and knows none of this.
//
//   g_CombatSystem->startBattle(answer.record, COMBAT_TYPE_ARENA);
//
// The battle window is the view. It calls `update` every frame and hands the player's touches to the battle:
//
//   g_CombatSystem->battle()->touch(TouchKind::BigSkill, slot);
#pragma once
#include <memory>

#include "gamebase/award.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/battle_file.h"
#include "gamecore/combat_finish.h"
#include "gamecore/combat_preload.h"

// What a window has planned a fight with. It tells so as it asks for the fight: the battle that begins takes it along.
struct FightPlan {
  int combatType{};
  int sceneId{};
  std::function<void()> setUpAgain{};
};

// What the windows after a battle show; kept until the next one starts.
struct CombatData {
  int combatType{};
  Json fightReadyAckData{};  // the answer that let it start: it tells which stage, trial or opponent it is
  int backupRoleLevel{};     // the player's level before it

  Json balanceAckData{};  // the server's report
  int result{};           // EBattleResult, as the server sees it
  std::vector<Award> awardList{};
  int awardRank{};

  std::function<void()> setUpAgain{};  // shows the window that planned it, for the same fight; nothing without one

  int stage() const { return fromJson<int>(at(fightReadyAckData, "LevelId")); }
  int trial() const { return fromJson<int>(at(fightReadyAckData, "TrialType")); }
  void setBalanceAwards(Json report, int outcome, std::vector<Award> awards = {}, int rank = 0);
};

class mxCombatSystem {
 public:
  explicit mxCombatSystem(const std::string& account);

  CombatData combatData;
  FightPlan plan;  // of the fight that is asked for
  int combatSceneId = 1;
  BattleView* view = nullptr;

  void startBattle(Json fightReadyAckData, int combatType);
  void startBattle(BattleFile file);  // a recorded one, with its own rows
  void update(float dt);              // real seconds
  void finish();                      // takes the battle down and hides its window
  Battle* battle() const { return battle_.get(); }
  // From its start until its result is shown. What the player does over a result is no matter of that battle.
  bool isBattleOn() const { return battle_ && !finish_.isOver(); }
  void viewGone(const BattleView& gone);  // a battle does not outlive its view
  // At once, unless the next battle begins: then when that one has been left.
  void whenLeft(std::function<void()> tell);

  // A battle stands still as long as anybody keeps such a hold. The next one does not heed it.
  using Hold = std::shared_ptr<void>;
  [[nodiscard]] Hold pause();
  bool isPaused() const { return !hold_.expired(); }
  bool canPause() const;

  // The player's habits, kept on the device for each account.
  bool hasAutoCombat() const;  // the second chapter brings it
  void setAutoCombat(bool on);
  int get1x2xSpeed() const;
  void switch1x2xSpeed();

  // The story after a win has been told. Nothing is reported before.
  void talkOver() { finish_.talkOver(); }
  // The server's answer to the wish for a second life, and the battle's new id.
  void setReborn(Json uuid, int reborn);

 private:
  BattleRecord recordOf(const Json& answer, int combatType) const;
  void start(BattleRecord record, const BattleTables& tables, Json answer);

  const std::string autoSectionKey_, speedSectionKey_;
  BattleTables fileRows_;
  std::unique_ptr<Battle> battle_;
  std::weak_ptr<void> hold_;
  double unspent_ = 0;  // ticks
  bool rebornShown_ = false, isStarting_ = false;
  std::vector<std::function<void()>> toTell_;
  mxCombatPreLoad preload_;
  mxCombatFinish finish_{*this};
};

inline std::unique_ptr<mxCombatSystem> g_CombatSystem;
