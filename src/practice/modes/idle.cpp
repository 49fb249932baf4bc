// The idle road: its bosses are fought in order, and the last level beaten pays by the hour.
#include "gamebase/award.h"
#include "gamecore/modes/idle_progress.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/modes/stage_player.h"
#include "practice/fellows.h"
#include "practice/modes/fight_mode.h"
#include "practice/modes/hold.h"
#include "practice/teams.h"

namespace {
constexpr double kIdleDropEvery = 30 * 60;

IdleProgress idleOf(const Player& player) { return {*player.data.IdleInfo, player.level(), calendarTime()}; }

// Money goes by the exact time and is rounded down, while random drops come once per full half
// hour. At 100 gold an hour, 5400 seconds bring 150 gold and three drops. The level beaten last
// sets the rate for the whole stretch, also for hours from before it was won.
std::vector<Award> gainsOver(const Player& player, double seconds, Random& random) {
  const IdleLevelRow& level = needRow(mxIdleLevelTable.getRecord(player.data.IdleInfo->LevelId));
  std::vector<Award> gains;
  for (const auto& [money, perHour] : {std::pair(EMoneyType::Gold, level.gold),
                                       {EMoneyType::RoleExp, level.roleExp},
                                       {EMoneyType::HeroExp, level.heroExp},
                                       {EMoneyType::SkillExp, level.sp}})
    if (const double count = std::floor(perHour * seconds / kSecondsPerHour); count > 0)
      gains.push_back(coins(money, count));
  // Draws follow one another in time order, so with the same seed and level a longer wait adds
  // drops behind the earlier ones.
  for (double time = kIdleDropEvery; time <= seconds; time += kIdleDropEvery)
    if (const IdleRandomRow* const drop = drawByWeight(mxIdleRandomTable.Table::getRecords(level.randomId), random))
      gains.push_back(drop->award());
  return mergeAwards(gains);
}

// What has dropped stays the same, however often he looks.
std::vector<Award> waitingGains(const Player& player) {
  // GainTm moves when gains are claimed, and with it the seed; until then each call repeats the
  // same draws.
  Random random(std::uint64_t(player.id()) * 31 + std::uint64_t(player.data.IdleInfo->GainInfo.GainTm));
  return gainsOver(player, idleOf(player).gainTime(), random);
}

// The stored list is for showing. Claiming works the gains out again and doesn't read it.
void lookAtGains(Player& player) { player.data.IdleInfo.edit().GainInfo.AwardList = waitingGains(player); }

void claimGains(Player& player) {
  refuseIf(idleOf(player).gainTime() < IdleProgress::kLeastToClaim, ERefusal::NotReached);
  // Must come before the reset below, since the waiting time and the seed both depend on the old
  // GainTm.
  player.award(waitingGains(player));
  player.data.IdleInfo.edit().GainInfo = {std::floor(calendarTime()), {}};
}

// Leaves GainInfo alone, so the gains that are waiting stay as they are. The draws come from the
// common generator and can't be looked at beforehand.
void gainFast(Player& player) {
  refuseIf(player.data.IdleInfo->FastGain >= vipOf(player).idleFastGain, ERefusal::NoAttempts);
  // The price is asked for before FastGain is raised; a price of zero skips the payment.
  if (const int price = idleOf(player).fastGainPrice()) player.pay({diamonds(1. * price)});
  player.award(gainsOver(player, kIdleBaseTable->fastGain.hour * kSecondsPerHour, commonRandom()));
  ++player.data.IdleInfo.edit().FastGain;
}

void takeChapterAward(Player& player, const IdleChapterState& request) {
  const IdleChapterRow* const chapter = mxIdleChapterTable.getRecord(request.ChapterId);
  refuseIf(!chapter, ERefusal::IllegalRequest);
  // NO and END are both refused, so what passes is a chapter that is finished and not yet paid
  // out. The END entry pushed below records the taking.
  const int state = idleOf(player).getFirstAwardState(chapter->id);
  refuseIf(state == ECommonState::NO, ERefusal::NotReached);
  refuseIf(state == ECommonState::END, ERefusal::AlreadyTaken);
  player.data.IdleInfo.edit().ChapterList.push_back({chapter->id, ECommonState::END});
  player.award(chapter->awardList);
}

// Lists those whose last beaten level lies in the chapter where the player fights now. A level id
// is the chapter times 1000 plus a number: 3005 belongs to chapter 3.
json::object idleCompany(World& world, Player& player) {
  const int chapter = idleOf(player).current().chapter;
  std::vector<StagePlayer> players;
  for (const Player* const other : world.everybody(player.serverId))
    if (other->data.IdleInfo->LevelId / 1000 == chapter)
      players.push_back({other->data.IdleInfo->LevelId, *other->data.RoleBaseInfo});
  return {{"PlayerList", toJson(players)}};
}

// ---- The bosses ----

Challenge nextIdleBoss(Player& player, const Json&) {
  const IdleLevel next = idleOf(player).current();
  refuseIf(next.allPassed, ERefusal::AtTheTop);
  refuseIf(!next.open, ERefusal::LevelTooLow);
  Challenge challenge{{{"LevelId", next.level}}, {}};
  // Full strength unless he has lost to this very level. After a loss on day 10 the boss has 1 on
  // day 11, 0.9 on day 12, 0.9^4 or about 0.66 on day 13, and 0.9^9 or about 0.39 from day 14 on.
  const double strength = holdIn(player, EFuncType::Idle).strengthLeft(next.level);
  // Each team of the level's heroSet becomes a wave, in the order of the table, and all share the
  // same strength.
  for (const int team : needRow(mxIdleLevelTable.getRecord(next.level)).heroSet)
    challenge.waves.push_back(makeNpcTeam(needRow(mxIdleNpcTable.getRecord(team)), true, strength));
  return challenge;
}

// The very first win brings the gains of an hour along: there is something to claim at once.
void settleIdleBoss(Player& player, const Json& report, bool won) {
  const int level = fromJson<int>(at(report, "LevelId"));
  // Done before the return below, because losses matter here: the first loss at a level starts the
  // hold, further ones keep its day, and a win there clears it.
  holdIn(player, EFuncType::Idle).settle(level, won);
  player.did(ETaskType::IdleFight);
  if (!won) return;
  IdleInfo& info = player.data.IdleInfo.edit();
  // Has to be tested before LevelId is overwritten, as 0 is what marks a player without a win.
  if (info.LevelId == 0) info.GainInfo.GainTm = std::floor(calendarTime() - kSecondsPerHour);
  info.LevelId = level;
  player.award(needRow(mxIdleLevelTable.getRecord(info.LevelId)).awardList);
}

// Starting costs nothing here, so payStart is empty.
constexpr FightMode kIdleRoad{EFuncType::Idle, nextIdleBoss, [](Player&, const Json&) {}, settleIdleBoss};

bool keepGainMoment(Player& player) {
  return mendMoment(player.data.IdleInfo.edit().GainInfo.GainTm, calendarTime(), kSecondsPerDay);
}

void renewFastGains(Player& player) { player.data.IdleInfo.edit().FastGain = 0; }

// Gives a made-up player a place that fits his level. If four chapters are open to him and the
// draws are 1 and 3, he has beaten level 3003; the lower bound of 1 keeps beginners in the first
// chapter.
void makeUpIdleRoad(World&, Player& fellow) {
  Random luck = fellowLuck(fellow.id(), "idle");
  int reached = 0;
  for (const IdleChapterRow& chapter : mxIdleChapterTable.records) reached += chapter.roleLvl <= fellow.level();
  fellow.data.IdleInfo.edit().LevelId = std::max(1, reached - luck.range(0, 2)) * 1000 + luck.range(1, 5);
}
}  // namespace

// Both the beginning and each new day merely set FastGain back to 0; the road itself is never
// reset.
extern const Feature idleFeature{.rules = {{"GS_Idle_Data_Req", rule(lookAtGains), {"IdleInfo"}},
                                           {"GS_Idle_GetGain_Req", rule(claimGains), {"IdleInfo"}},
                                           {"GS_Idle_FastGain_Req", rule(gainFast), {"IdleInfo"}},
                                           {"GS_Idle_PassChapterAward_Req", rule(takeChapterAward), {"IdleInfo"}},
                                           {"GS_Idle_PlayerList_Req", rule(idleCompany)},
                                           {"GS_Idle_FightPreview_Req", toPreview(kIdleRoad), {"EnemyTeam"}},
                                           {"GS_Idle_FightStart_Req", toStart(kIdleRoad)},
                                           {"GS_Idle_FightResult_Req", toSettle(kIdleRoad), {"IdleInfo"}}},
                                 .func = EFuncType::Idle,
                                 .begin = renewFastGains,
                                 .newDay = renewFastGains,
                                 .passTime = keepGainMoment,
                                 .makeUp = makeUpIdleRoad};
