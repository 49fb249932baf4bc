/*
 * Runs one battle at a time, from a server answer or a recorded file to its end. Both ways in meet
 * in `start`, which clears what the last battle left, takes up the plan, opens the window and
 * builds the Battle. `update` then turns real time into ticks until the battle is finished, and
 * from there drives `finish_` instead. `finish` takes everything down and runs the calls that
 * `whenLeft` put off while `isStarting_` was set.
 */
#include "gamecore/combat_system.h"

#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/combat_scene.h"
#include "gamecore/hero_ids.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
constexpr double CLOCK = 300, SHORTEST_CLOCK = 60;
}

void CombatData::setBalanceAwards(Json report, int outcome, std::vector<Award> awards, int rank) {
  balanceAckData = std::move(report);
  result = outcome;
  awardList = std::move(awards);
  awardRank = rank;
}

mxCombatSystem::mxCombatSystem(const std::string& account)
    : autoSectionKey_(account + "_autocombat"), speedSectionKey_(account + "_combatspeed") {}

// ---- A battle ----

BattleRecord mxCombatSystem::recordOf(const Json& answer, int combatType) const {
  BattleRecord record{
      .CombatType = combatType,
      .TrialType = fromJson<int>(at(answer, "TrialType")),
      .PlayerId = g_Self->getPlayerId(),
      .PlayerLevel = g_Self->getLevel(),
      .Auto = getConfigValue(autoSectionKey_) == "1",
      .CanReborn = g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::Diamond, kWorldBossBaseTable->rebornDiamond),
      .Clock = CLOCK,
      .Info = fromJson<BattleInfo>(at(answer, "BattleInfo"))};
  numberHeroes(record.Info);
  // A missing EndTm counts as 0. An end 90 seconds away gives a clock of 90, but one 59 seconds
  // away keeps the full 300.
  const double left = timeUntil(record.Info.EndTm.value_or(0));
  if (left >= SHORTEST_CLOCK) record.Clock = left;
  return record;
}

void mxCombatSystem::startBattle(Json fightReadyAckData, int combatType) {
  // Must come before `recordOf`, which reads this setting into Auto: a player without the unlock
  // would otherwise start on auto from an old value.
  if (!hasAutoCombat()) setConfigValue(autoSectionKey_, 0);
  BattleRecord record = recordOf(fightReadyAckData, combatType);
  start(std::move(record), gameRows(), std::move(fightReadyAckData));
}

void mxCombatSystem::startBattle(BattleFile file) {
  battle_.reset();
  fileRows_ = std::move(file.tables);
  start(std::move(file.record), fileRows_, {});
}

void mxCombatSystem::start(BattleRecord record, const BattleTables& tables, Json answer) {
  // A `finish` reached while this is set takes the old battle down but leaves the waiting calls
  // for the end of the new one.
  isStarting_ = true;
  hideBalance();
  isStarting_ = false;
  battle_.reset();
  // Drops only the weak reference: whoever still keeps an old hold cannot stop the new battle.
  hold_.reset();
  finish_.reset();
  unspent_ = 0;
  rebornShown_ = false;
  g_Self->kWorldHandler->reborn = ECommonState::NO;
  combatData = {record.CombatType, std::move(answer), g_Self->getLevel()};
  // The plan is used up even if it was for another type of combat; then a random scene is drawn,
  // with the present one as fallback.
  FightPlan planned = std::exchange(plan, {});
  if (planned.combatType == record.CombatType) {
    combatSceneId = planned.sceneId;
    combatData.setUpAgain = std::move(planned.setUpAgain);
  } else {
    combatSceneId = mxRandomSceneTable.getRandomScene(record.CombatType, combatSceneId);
  }
  g_GameStateMachine->setTimeScale(static_cast<float>(COMBAT_SPEED[get1x2xSpeed() - 1]));
  showCombat();
  battle_ = std::make_unique<Battle>(std::move(record), tables, view);
  preload_.start(*battle_);
}

void mxCombatSystem::update(float dt) {
  preload_.update(dt);
  if (!battle_ || isPaused()) return;
  if (battle_->isFinished()) return finish_.update(dt);
  unspent_ += static_cast<double>(dt) * g_GameStateMachine->getTimeScale() * 1_s;
  // Only whole ticks are played and the fraction is carried over: 16.7 ticks advance 16 and leave
  // 0.7, so the next 16.7 make 17.4 and advance 17.
  const auto time = static_cast<Ticks>(unspent_);
  unspent_ -= time;
  battle_->advance(time);
  if (battle_->state == CombatState::Fight) preload_.stop();
  // The flag changes only once the offer stands, so the window opens once in a battle.
  if (battle_->isRebornOffered() && !std::exchange(rebornShown_, true))
    showWorldBossRebornWnd(combatData.fightReadyAckData, battle_->left.getBigBossHitHpStat());
  if (battle_->isFinished()) finish_.enter();
}

void mxCombatSystem::finish() {
  if (battle_ && !finish_.isOver()) g_SyncState();  // only its result would have told what its start has cost
  battle_.reset();
  preload_.stop();
  g_Windows.hide("mxCombatWnd");
  if (isStarting_) return;
  // The member is emptied before the calls run: one that starts a battle may put off new calls
  // without changing the list being walked.
  for (const auto& tell : std::exchange(toTell_, {})) tell();
}

void mxCombatSystem::whenLeft(std::function<void()> tell) {
  if (!isStarting_) return tell();
  toTell_.push_back(std::move(tell));
}

void mxCombatSystem::viewGone(const BattleView& gone) {
  if (view != &gone) return;
  battle_.reset();
  view = nullptr;
}

void mxCombatSystem::setReborn(Json uuid, int reborn) {
  g_Self->kWorldHandler->reborn = reborn;
  if (battle_) battle_->record.Info.UUID = std::move(uuid);
}

// ---- Pause ----

mxCombatSystem::Hold mxCombatSystem::pause() {
  // Callers share one object, known here only by a weak pointer, so the battle goes on when the
  // last copy is dropped.
  Hold hold = hold_.lock();
  if (!hold) hold_ = hold = std::make_shared<char>();
  return hold;
}

bool mxCombatSystem::canPause() const {
  const int type = combatData.combatType;
  return !g_Guide->isGuiding() && (!isPvPCombatType(type) || type == COMBAT_TYPE_FRIEND) &&
         type != COMBAT_TYPE_LEGIONBOSS && type != COMBAT_TYPE_WORLDBOSS;
}

// ---- The player's habits ----

bool mxCombatSystem::hasAutoCombat() const { return g_Self->kForceHandler->isForcePass(2); }

void mxCombatSystem::setAutoCombat(bool on) {
  setConfigValue(autoSectionKey_, on ? 1 : 0);
  if (battle_) battle_->touch(TouchKind::Auto, on);
}

int mxCombatSystem::get1x2xSpeed() const { return getConfigValue(speedSectionKey_) == "2" ? 2 : 1; }

void mxCombatSystem::switch1x2xSpeed() {
  const int speed = 3 - get1x2xSpeed();
  setConfigValue(speedSectionKey_, speed);
  g_GameStateMachine->setTimeScale(static_cast<float>(COMBAT_SPEED[speed - 1]));
}
