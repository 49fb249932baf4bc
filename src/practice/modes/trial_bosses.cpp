// The trial bosses, each on his days of the week. Only a victory takes Vigor.
#include "engine/lists.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "practice/events/trades.h"
#include "practice/modes/fight_mode.h"
#include "practice/teams.h"

namespace {
constexpr int kTrialBossVigor = 10;

// Both members are references: writing through `boss` changes the player's own data, and it holds
// only while his boss list is not resized.
struct AskedLayer {
  TrialBossState& boss;
  const TrialBossAwardRow& layer;
};

// Finds the player's state and the table row for the BossId and Level of a request or a report.
// Fights and sweeps both come through here and so share its refusals.
AskedLayer askedLayer(Player& player, const Json& request) {
  const auto asked = fromJson<TrialBossState>(request);
  std::vector<TrialBossState>& bosses = player.data.TrialBossInfo.edit().BossList;
  const auto boss = findIn(bosses, asked.BossId, &TrialBossState::BossId);
  const TrialBossAwardRow* const layer = mxTrialBossAwardTable.getRecord(asked.BossId, asked.Level);
  refuseIf(!boss || !layer, ERefusal::IllegalRequest);
  // One layer above the best one won may be tried: with Level 3 reached, 4 passes and 5 is locked.
  refuseIf(asked.Level > boss->Level + 1, ERefusal::Locked);
  return {*boss, *layer};
}

// Only checks; a fight is paid for in settleTrialBoss. The drops are not drawn yet, so room is
// judged by the awards shown.
void needBossMeans(Player& player, const Json& request) {
  const auto [boss, layer] = askedLayer(player, request);
  // On a day that is not his, StartTm is the start of a later day and this refuses.
  refuseIf(calendarTime() < boss.StartTm, ERefusal::NotOpenNow);
  refuseIf(!player.canPay({coins(EMoneyType::Tili, boss.CostTili)}), ERefusal::NoTili);
  player.needRoomFor(layer.awardshow);
}

std::vector<Award> layerDrops(const Player& player, const TrialBossAwardRow& layer) {
  std::vector<Award> drops = layer.awardList;
  for (const Award& drawn : openRandBox(layer.awardRandid)) drops.push_back(drawn);
  return withEventDrops(player, EFuncType::TrialBoss, drops);
}

Challenge trialBossOf(Player& player, const Json& request) {
  const TrialBossAwardRow& layer = askedLayer(player, request).layer;
  // `layer.id` is the boss and `layer.layer` the level. The row is copied, so setting its level
  // leaves the table as it is.
  NpcTeamRow team = needRow(mxTrialBossTable.getRecord(layer.id));
  team.lv = mxTrialBossLayerTable.getRoleLevelUnlock(layer.layer);
  refuseIf(player.level() < team.lv, ERefusal::LevelTooLow);
  return {{{"BossId", layer.id}, {"Level", layer.layer}}, {makeNpcTeam(team, true)}};
}

void settleTrialBoss(Player& player, const Json& report, bool won) {
  if (!won) return;
  const auto [boss, layer] = askedLayer(player, report);
  player.pay({coins(EMoneyType::Tili, boss.CostTili)});
  player.award(layerDrops(player, layer));
  // Winning an easier layer again must not lower the best: 5 stays 5 after a win at 3.
  boss.Level = std::max(boss.Level, layer.layer);
}

constexpr FightMode kTrialBosses{EFuncType::TrialBoss, trialBossOf, needBossMeans, settleTrialBoss};

json::object sweepTrialBoss(Player& player, const Json& request) {
  const AskedLayer asked = askedLayer(player, request);
  // Stricter than askedLayer, which lets the next layer pass: with 4 won, 5 may be fought but not
  // swept.
  refuseIf(asked.layer.layer > asked.boss.Level, ERefusal::NotReached);
  needBossMeans(player, request);
  return sweepRuns(player, request, asked.boss.CostTili, [&] { return layerDrops(player, asked.layer); });
}

// Today, or the next that is his.
Day nextDayOf(const TrialBossRow& boss) {
  // `openWeek` counts from 0 and the weekday from 1, so a boss marked only at index 2 gets the day
  // whose weekday is 3. A shorter list counts as closed for the rest.
  for (Day day = today(); day < today() + 7; ++day)
    if (const size_t weekday = size_t(weekdayOf(day)) - 1; weekday < boss.openWeek.size() && boss.openWeek[weekday])
      return day;
  // With no day marked he stays a week ahead, and each renewal moves him on again.
  return today() + 7;
}

// Adds the bosses the player lacks and sets only the dates anew, so the levels he has won outlast
// the day.
void renewTrialBosses(Player& player) {
  std::vector<TrialBossState>& bosses = player.data.TrialBossInfo.edit().BossList;
  for (const TrialBossRow& row : mxTrialBossTable.records) {
    TrialBossState& boss = findOrAdd(bosses, {.BossId = row.id, .CostTili = kTrialBossVigor}, &TrialBossState::BossId);
    boss.StartTm = startOf(nextDayOf(row));
    boss.EndTm = startOf(nextDayOf(row) + 1);
  }
}
}  // namespace

extern const Feature trialBossFeature{
    .rules = {{"GS_TrialBoss_Data_Req", {}, {"TrialBossInfo"}},
              {"GS_TrialBoss_FightPreview_Req", toPreview(kTrialBosses), {"EnemyTeam"}},
              {"GS_TrialBoss_FightStart_Req", toStart(kTrialBosses)},
              {"GS_TrialBoss_FightResult_Req", toSettle(kTrialBosses), {"TrialBossInfo"}},
              {"GS_TrialBoss_SaoDang_Req", rule(sweepTrialBoss), {"TrialBossInfo"}}},
    .begin = renewTrialBosses,
    .newDay = renewTrialBosses};
