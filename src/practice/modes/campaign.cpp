// The campaign: its stages are fought in order, those with three stars can be swept, and stars open chests. Only a
// victory takes Vigor.
#include <algorithm>

#include "gamebase/award.h"
#include "gamecore/combat/battle_result.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "practice/events/trades.h"
#include "practice/modes/fight_mode.h"
#include "practice/modes/hold.h"
#include "practice/teams.h"

namespace {
constexpr int kMostSweeps = 999;

// The gate for previews, fights, results and sweeps. A stage already passed goes through at once;
// otherwise it must be the very next one, and the player must have the level its chapter asks for.
// With 5 passed and 6 next, 7 is Locked.
const ForceLevelRow& reachedStage(const Player& player, const Json& request) {
  const ForceLevelRow* stage = mxForceLevelTable.getRecord(fromJson<int>(at(request, "LevelId")));
  refuseIf(!stage, ERefusal::IllegalRequest);
  const int passed = player.data.ForceInfo->LevelId;
  if (stage->id > passed) {
    refuseIf(stage->id != mxForceLevelTable.getNextId(passed), ERefusal::Locked);
    refuseIf(player.data.RoleBaseInfo->Level < needRow(mxForceTable.getRecord(stage->fid)).roleLvl,
             ERefusal::LevelTooLow);
  }
  return *stage;
}

// A hero joins once.
std::vector<Award> dropsOf(const ForceLevelRow& stage, bool firstWin) {
  // A copy, since the row belongs to the table and has to keep its heroes for other players.
  std::vector<Award> drops = stage.awardList;
  if (!firstWin) std::erase_if(drops, [](const Award& drop) { return drop.type == EResourceType::Hero; });
  return drops;
}

// A stage keeps its best stars; plain ones have none.
void noteWin(ForceInfo& info, const ForceLevelRow& stage, int stars) {
  // Winning an earlier stage again must not set progress back.
  info.LevelId = std::max(info.LevelId, stage.id);
  ForceChapterState& chapter = findOrAdd(info.ForceList, {.ForceId = stage.fid}, &ForceChapterState::ForceId);
  int& best = findOrAdd(chapter.LevelList, {.LevelId = stage.id}, &ForceLevelState::LevelId).Star;
  if (stage.symbol == 0 || stars <= best) return;
  // Only the gain is added: a stage going from 1 star to 3 adds 2 to StarCount, and exchange
  // stores the 3 in the same step.
  chapter.StarCount += stars - std::exchange(best, stars);
  // The chest leaves NO only once, so PerfectCount rises once for each chapter, and a chest
  // already opened does not become ready again.
  if (chapter.StarAward != ECommonState::NO || chapter.StarCount < mxForceTable.getAllStars(stage.fid)) return;
  chapter.StarAward = ECommonState::YES;
  ++info.ForceTarget.PerfectCount;
}

std::vector<Award> win(Player& player, const ForceLevelRow& stage, int stars) {
  // Must be asked before noteWin, which raises LevelId and would make every win look like a
  // repeat.
  const bool isFirst = stage.id > player.data.ForceInfo->LevelId;
  noteWin(player.data.ForceInfo.edit(), stage, stars);
  return withEventDrops(player, EFuncType::Force, dropsOf(stage, isFirst));
}

// ---- Fights ----
Challenge campaignStage(Player& player, const Json& request) {
  const ForceLevelRow& stage = reachedStage(player, request);
  return {{{"LevelId", stage.id}}, makeWaves(stage, holdIn(player, EFuncType::Force).strengthLeft(stage.id))};
}

// Checked without taking anything; the Vigor is paid in settleStage after a win. Room is asked for
// the full list, even where a repeat would drop the hero.
void needStageMeans(Player& player, const Json& request) {
  refuseIf(!player.canPay({coins(EMoneyType::Tili, FORCE_TILI)}), ERefusal::NoTili);
  player.needRoomFor(reachedStage(player, request).awardList);
}

void settleStage(Player& player, const Json& report, bool won) {
  const ForceLevelRow& stage = reachedStage(player, report);
  // The hold concerns only stages not yet passed, and hears of defeats as well as victories. It
  // has to come before win, which moves LevelId up to this stage.
  if (stage.id > player.data.ForceInfo->LevelId) holdIn(player, EFuncType::Force).settle(stage.id, won);
  if (!won) return;
  player.pay({coins(EMoneyType::Tili, FORCE_TILI)});
  player.did(ETaskType::ForceFight);
  player.award(win(player, stage, fromJson<BattleResult>(at(report, "BattleResult")).Result));
}

// Preview, start and result are all built from this one set of functions.
constexpr FightMode kCampaign{EFuncType::Force, campaignStage, needStageMeans, settleStage};

json::object sweepStage(Player& player, const Json& request) {
  const ForceLevelRow& stage = reachedStage(player, request);
  // reachedStage also admits the next unfought stage; the test for stars keeps it from being
  // swept.
  refuseIf(player.data.ForceInfo->starsOf(stage.id) < EBattleResult::Win3, ERefusal::NotReached);
  player.needRoomFor(stage.awardList);
  // The drops are made by a function rather than passed as a list, so event drops can differ from
  // run to run. Heroes are left out, as sweeps are repeats.
  json::object answer = sweepRuns(
      player, request, FORCE_TILI, [&] { return withEventDrops(player, EFuncType::Force, dropsOf(stage, false)); },
      kMostSweeps);
  // The task advances by the runs in the answer: ten entries in SaoDangList count as ten fights.
  player.did(ETaskType::ForceFight, double(listOf(answer["SaoDangList"]).size()));
  return answer;
}

// Who knows the game already starts at the second chapter, with all that the first would have brought.
void skipFirstChapter(Player& player) {
  // Only for a player who has passed nothing, or the first wins could be had twice.
  refuseIf(player.data.ForceInfo->LevelId != 0, ERefusal::NotAllowed);
  std::vector<Award> all;
  for (const ForceLevelRow& stage : mxForceLevelTable.getRecordsByFid(1)) {
    // Goes through win, so that LevelId, stars and the chest end up as after real victories with
    // three stars. No Vigor is paid.
    const std::vector<Award> spoils = win(player, stage, EBattleResult::Win3);
    all.insert(all.end(), spoils.begin(), spoils.end());
  }
  player.award(mergeAwards(all));
}

// ---- Chests ----
struct ChapterReq {
  int ForceId{};
  FIELDS(ForceId)
};
// A chest goes from NO to YES in noteWin and from YES to END here, so it pays out once.
void openChest(Player& player, const ChapterReq& request) {
  int& chest =
      findOrAdd(player.data.ForceInfo.edit().ForceList, {.ForceId = request.ForceId}, &ForceChapterState::ForceId)
          .StarAward;
  refuseIf(chest == ECommonState::NO, ERefusal::NotReached);
  refuseIf(chest == ECommonState::END, ERefusal::AlreadyTaken);
  chest = ECommonState::END;
  player.award(needRow(mxForceTable.getRecord(request.ForceId)).awardList);
}

void takeTarget(Player& player) {
  ForceTarget& target = player.data.ForceInfo.edit().ForceTarget;
  // Looks between the target last taken and the chapters completed. With 3 taken and a
  // PerfectCount of 7, a row at 5 is given and TargetAward becomes 5; each request takes one row.
  const ForceTargetRow* next = mxForceTargetTable.getRecordBetween(target.TargetAward, target.PerfectCount);
  refuseIf(!next, ERefusal::NotReached);
  target.TargetAward = next->target;
  player.award(next->awardList);
}

void beginCampaign(Player& player) { player.data.ForceInfo.edit(); }
}  // namespace

extern const Feature campaignFeature{.rules = {{"GS_Force_Data_Req", {}, {"ForceInfo"}},
                                               {"GS_Force_FightPreview_Req", toPreview(kCampaign), {"EnemyTeam"}},
                                               {"GS_Force_FightStart_Req", toStart(kCampaign)},
                                               {"GS_Force_FightResult_Req", toSettle(kCampaign), {"ForceInfo"}},
                                               {"GS_Force_SaoDang_Req", rule(sweepStage)},
                                               {"GS_Force_StarAward_Req", rule(openChest), {"ForceInfo"}},
                                               {"GS_Force_TargetAward_Req", rule(takeTarget), {"ForceInfo"}},
                                               {"GS_Game_SkipGuide_Req", rule(skipFirstChapter), {"ForceInfo"}}},
                                     .begin = beginCampaign};
