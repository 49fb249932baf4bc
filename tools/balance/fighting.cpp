// Where he fights, and what he does with the Vigor that is left.
#include "engine/lists.h"
#include "engine/random.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "sensible_player.h"

namespace {
// Three stages at most, then he looks what they have brought.
bool pushCampaign(SensiblePlayer& he) {
  const int before = he.data().ForceInfo->LevelId;
  const auto passed = [&] { return he.data().ForceInfo->LevelId; };
  while (he.wins("Force", COMBAT_TYPE_FORCE, {{"LevelId", mxForceLevelTable.getNextId(passed())}}) &&
         mxForceLevelTable.getRecord(passed())->symbol == 0) {}
  return passed() > before;
}

bool pushIdleRoad(SensiblePlayer& he) {
  if (!he.isOpen(EFuncType::Idle) || !he.wins("Idle", COMBAT_TYPE_IDLE)) return false;
  he.ask("Idle_PassChapterAward", {{"ChapterId", he.data().IdleInfo->LevelId / 1000}});
  return true;
}

bool pushElite(SensiblePlayer& he) {
  return he.isOpen(EFuncType::ForceElite) &&
         he.wins("ForceElite", COMBAT_TYPE_FORCEELITE,
                 {{"LevelId", mxForceEliteLevelTable.getNextId(he.data().ForceEliteInfo->LevelId)}});
}

// The earliest stages that lack a star, once a day.
void earnStars(SensiblePlayer& he) {
  int tries = 3;
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    const ForceInfo& campaign = *he.data().ForceInfo;
    if (stage.symbol != 0 && stage.id <= campaign.LevelId && campaign.starsOf(stage.id) < 3 && tries-- > 0 &&
        !contains(he.fights, stage.id, &SensiblePlayer::Fight::number))
      he.fight("Force", COMBAT_TYPE_FORCE, {{"LevelId", stage.id}});
  }
}

bool hasAttempts(const auto& mode) { return mode.CombatCount < mode.DailyCount; }

void climbTower(SensiblePlayer& he) {
  while (he.isOpen(EFuncType::Pata) && hasAttempts(*he.data().PataInfo)) {
    if (PataFloors::isBoxLayer(he.data().PataInfo->Level + 1)) he.ask("Pata_AwardLevel");
    if (!he.ask(he.wins("Pata", COMBAT_TYPE_PATA) ? "Pata_Forward" : "Pata_SaoDang")) return;
  }
}

void passTrials(SensiblePlayer& he) {
  for (size_t i = 0; i < he.data().TrialInfo->TrialList.size(); ++i) {
    const auto trial = [&] { return he.data().TrialInfo->TrialList[i]; };
    const json::object terms{{"TrialType", trial().TrialType}};
    while (hasAttempts(trial()) &&
           (he.wins("Trial", COMBAT_TYPE_TRIAL1 + trial().TrialType - 1, terms) || he.ask("Trial_SaoDang", terms))) {}
  }
}

void fightBosses(SensiblePlayer& he) {
  if (he.isDue(EFuncType::WorldBoss, "WorldBoss")) he.fight("WorldBoss", COMBAT_TYPE_WORLDBOSS, {{"Bid", today()}});
  if (he.isDue(EFuncType::LegionBoss, "LegionBoss")) he.fight("LegionBoss", COMBAT_TYPE_LEGIONBOSS);
}

// The next layer, and then as many sweeps as a third of his Vigor allows.
void huntTrialBosses(SensiblePlayer& he) {
  if (!he.isDue(EFuncType::TrialBoss, "TrialBoss")) return;
  for (const TrialBossState& boss : std::vector(he.data().TrialBossInfo->BossList)) {
    if (boss.StartTm > calendarTime()) continue;
    const int type = COMBAT_TYPE_TRIALBOSS1 + boss.BossId - 1;
    int layer = boss.Level;
    while (he.wins("TrialBoss", type, {{"BossId", boss.BossId}, {"Level", layer + 1}})) ++layer;
    const int runs = std::min(int(he.money(EMoneyType::Tili) / 3 / boss.CostTili), 10);
    if (layer > 0 && runs > 0)
      he.ask("TrialBoss_SaoDang", {{"BossId", boss.BossId}, {"Level", layer}, {"Count", runs}});
  }
}

bool isMadeOf(int wanted, int part) {
  const ItemRow* item = mxItemTable.getRecord(wanted);
  return wanted == part || (item && !item->itemCompose.empty() && isMadeOf(item->itemCompose[0][0], part));
}

// The last one with three stars that drops a spirit he lacks; or else just the last.
int stageToSweep(const SensiblePlayer& he) {
  const std::vector<int> wanted = wantedSpirits(he);
  const int spirit = wanted.empty() ? 0 : oneOf(wanted);
  int last = 0, useful = 0;
  for (const ForceLevelRow& stage : mxForceLevelTable.records) {
    if (he.data().ForceInfo->starsOf(stage.id) < 3) continue;
    last = stage.id;
    if (isMadeOf(spirit, stage.awardList.front().id)) useful = stage.id;
  }
  return useful != 0 ? useful : last;
}
}  // namespace

bool pushOn(SensiblePlayer& he) {
  bool advanced = pushCampaign(he);
  while (pushIdleRoad(he)) advanced = true;
  return pushElite(he) || advanced;
}

// Half an hour is too short for all of it: every day he begins with something else.
void useAttempts(SensiblePlayer& he) {
  static constexpr void (*modes[])(SensiblePlayer&){passTrials,  climbTower,      crossMirage, meetOthers,
                                                    fightBosses, huntTrialBosses, earnStars};
  for (size_t i = 0; i < std::size(modes); ++i) modes[(size_t(today()) + i) % std::size(modes)](he);
}

// A third of it goes to the elite stages, for gear.
bool sweep(SensiblePlayer& he) {
  const auto runs = [&](int vigor) { return int(he.money(EMoneyType::Tili) / vigor); };
  const int eliteRuns = runs(3 * kForceEliteBaseTable->constTili);
  if (const int passed = he.data().ForceEliteInfo->LevelId; passed != 0 && eliteRuns > 0) {
    const int index = mxForceEliteLevelTable.getRecord(passed)->index - commonRandom().range(0, 9);
    const auto stage = findIn(mxForceEliteLevelTable.records, std::max(index, 1), &ForceEliteLevelRow::index);
    he.ask("ForceElite_SaoDang", {{"LevelId", stage->id}, {"Count", std::min(eliteRuns, 10)}});
  }
  // In lots, and the last few fights' worth only when nothing else is left: a sweep may bring what he lacked.
  bool swept = false;
  for (const int keep = runs(FORCE_TILI) > 20 ? 10 : 0; runs(FORCE_TILI) > keep; swept = true)
    if (!he.ask("Force_SaoDang", {{"LevelId", stageToSweep(he)}, {"Count", std::min(runs(FORCE_TILI) - keep, 10)}}))
      break;
  return swept;
}
