// The elite stages: fought in order, and swept once they are won. Only a victory takes Vigor.
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "practice/events/trades.h"
#include "practice/modes/fight_mode.h"
#include "practice/modes/hold.h"
#include "practice/teams.h"

namespace {
// A stage already won passes at once. A new one must be next in order, and the campaign chapter
// named by mainId must be passed too; failing either gives the same Locked.
const ForceEliteLevelRow& reachedElite(const Player& player, const Json& request) {
  const ForceEliteLevelRow* const stage = mxForceEliteLevelTable.getRecord(fromJson<int>(at(request, "LevelId")));
  refuseIf(!stage, ERefusal::IllegalRequest);
  const int passed = player.data.ForceEliteInfo->LevelId;
  if (stage->id <= passed) return *stage;
  const int campaignChapter = needRow(mxForceEliteTable.getRecord(stage->fid)).mainId;
  refuseIf(stage->id != mxForceEliteLevelTable.getNextId(passed) ||
               !mxForceLevelTable.isPassed(campaignChapter, player.data.ForceInfo->LevelId),
           ERefusal::Locked);
  return *stage;
}

std::vector<Award> eliteDrops(const Player& player, const ForceEliteLevelRow& stage, bool firstWin) {
  std::vector<Award> drops = stage.awardList;
  // Each drop is rolled for separately: with a chance of 0.25 it stays at a fraction of 0.1 and
  // goes at 0.25. A first win skips the roll and gives the whole list. Event drops are added
  // afterwards, untouched by these chances.
  if (!firstWin) std::erase_if(drops, [](const Award& drop) { return commonRandom().fraction() >= drop.chance; });
  return withEventDrops(player, EFuncType::ForceElite, drops);
}

Challenge eliteStage(Player& player, const Json& request) {
  const ForceEliteLevelRow& stage = reachedElite(player, request);
  Challenge challenge{{{"LevelId", stage.id}, {"FightList", json::array{std::int64_t(player.id())}}}, {}};
  const double strength = holdIn(player, EFuncType::ForceElite).strengthLeft(stage.id);
  for (const int id : stage.npcList) {
    const NpcTeamRow& team = needRow(mxForceEliteNpcTable.getRecord(id));
    // What is left of the hold weakens every wave alike: strength 0.5, diff 1.2 and a usual power
    // of 1000 make 600.
    const double power = strength * team.diff * usualPower(team.lv);
    challenge.waves.push_back(makeTeamOfPower(team, power, id == stage.npcList.back()));
  }
  return challenge;
}

void needEliteMeans(Player& player, const Json& request) {
  refuseIf(!player.canPay({coins(EMoneyType::Tili, kForceEliteBaseTable->constTili)}), ERefusal::NoTili);
  // Asks room for the whole list, since the rolls are made only when the fight is settled.
  player.needRoomFor(reachedElite(player, request).awardList);
}

void settleElite(Player& player, const Json& report, bool won) {
  const ForceEliteLevelRow& stage = reachedElite(player, report);
  // A reference into the player's record. The hold and the first-win test below both need the old
  // value, so it is raised in the last line.
  int& passed = player.data.ForceEliteInfo.edit().LevelId;
  if (stage.id > passed) holdIn(player, EFuncType::ForceElite).settle(stage.id, won);
  // A defeat has been noted in the hold by now, and costs no Vigor.
  if (!won) return;
  player.pay({coins(EMoneyType::Tili, kForceEliteBaseTable->constTili)});
  player.award(eliteDrops(player, stage, stage.id > passed));
  player.did(ETaskType::ForceEliteFight);
  // A repeat of stage 3 with 7 passed leaves 7.
  passed = std::max(passed, stage.id);
}

constexpr FightMode kEliteStages{EFuncType::ForceElite, eliteStage, needEliteMeans, settleElite};

json::object sweepElite(Player& player, const Json& request) {
  const ForceEliteLevelRow& stage = reachedElite(player, request);
  // reachedElite also admits the next stage, not yet won, which must not be swept.
  refuseIf(stage.id > player.data.ForceEliteInfo->LevelId, ERefusal::NotReached);
  player.needRoomFor(stage.awardList);
  // Called for a run, the function counts one fight for the task and rolls that run's drops,
  // always as a repeat. The campaign instead counts its runs once the sweep is over.
  return sweepRuns(player, request, kForceEliteBaseTable->constTili, [&] {
    player.did(ETaskType::ForceEliteFight);
    return eliteDrops(player, stage, false);
  });
}

void beginElite(Player& player) { player.data.ForceEliteInfo.edit(); }
}  // namespace

extern const Feature eliteFeature{
    .rules = {{"GS_ForceElite_Data_Req", {}, {"ForceEliteInfo"}},
              {"GS_ForceElite_FightPreview_Req", toPreview(kEliteStages), {"EnemyTeam"}},
              {"GS_ForceElite_FightStart_Req", toStart(kEliteStages)},
              {"GS_ForceElite_FightResult_Req", toSettle(kEliteStages), {"ForceEliteInfo"}},
              {"GS_ForceElite_SaoDang_Req", rule(sweepElite)}},
    .func = EFuncType::ForceElite,
    .begin = beginElite};
