// What every day offers: signing in and three meals. And the lucky diamonds, a ladder of stakes that is climbed once.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/game_common.h"
#include "practice/events/schedule.h"
#include "practice/fellows.h"
#include "practice/owned.h"
#include "practice/social/chat.h"

namespace {
// Keeps three offers side by side in ActivityInfo: the month's sign-in calendar, the day's meals
// and a ladder of diamond stakes. turnActivityDay has to run each day, as it lays the new meals
// and sets the states Signing and Repair by which signDay finds its day. The ladder is set up once
// in beginActivities and moves on only by a draw. Winners of the ladder are shared by the server,
// all else belongs to the player.
struct ActivityReq {
  int Day{}, Index{};
  FIELDS(Day, Index)
};

// ---- Signing in ----
constexpr int kRepairsADay = 3;
// Keeps the whole value of monthOf, because DailySign.Month holds only its last two digits and
// could not tell this May from the last.
struct SignedMonth {
  static constexpr std::string_view kName = "signedMonth";
  int month{};
  FIELDS(month)
};
DailySign& signOf(Player& player) { return player.data.ActivityInfo.edit().DailySign.edit(); }

// Goes by the month still in the record. A row without an award for that month is passed over.
std::vector<Award> signChestsDue(const DailySign& sign) {
  std::vector<Award> due;
  for (const SignTargetRow& row : mxSignTargetTable.records)
    if (const Award* award = row.ofMonth(sign.Month);
        award && row.day <= sign.SignDays && !contains(sign.TargetAward, row.day))
      due.push_back(*award);
  return due;
}

void turnSignDay(World& world, Player& player) {
  DailySign& sign = signOf(player);
  if (std::exchange(player.state<SignedMonth>().month, monthOf(today())) != monthOf(today())) {
    // Has to come before the reset, which wipes the month, the signed days and the taken chests
    // that signChestsDue reads.
    mailEventAwards(world, player, EOperateType::DailySign, signChestsDue(sign));
    sign = {};
    for (int day = 1; day <= daysInMonth(today()); ++day) sign.SignList.push_back({day});
  }
  sign.Month = monthOf(today()) % 100;
  sign.TodayDays = dayOfMonth(today());
  sign.TotalDays = daysInMonth(today());
  sign.DailyRepair = kRepairsADay;
  sign.RepairCount = 0;
  // Yesterday's unsigned day turns to Repair, and today is the only one in Signing. On the 5th
  // with days 1 to 3 signed, day 4 is Repair; for a player who begins on the 10th, days 1 to 9
  // are.
  for (SignDay& day : sign.SignList)
    if (day.Day <= sign.TodayDays && day.State != EDailySignState::Signed)
      day.State = day.Day == sign.TodayDays ? EDailySignState::Signing : EDailySignState::Repair;
}

// The first day in that state.
json::object signDay(Player& player, EDailySignState state) {
  DailySign& sign = signOf(player);
  // For Signing this is today, for Repair the earliest day missed.
  SignDay& day = needRow(findIn(sign.SignList, int(state), &SignDay::State), ERefusal::AlreadyTaken);
  day.State = EDailySignState::Signed;
  // Repaired days count towards the chests as well.
  ++sign.SignDays;
  player.award({needRow(mxSignTable.getRecord(day.Day)).award});
  return {{"DailySign", toJson(sign)}};
}
json::object signToday(Player& player) { return signDay(player, EDailySignState::Signing); }
json::object repairSignDay(Player& player) {
  // Counts the attempt while testing it: with 3 repairs a day, counts 0, 1 and 2 pass and the
  // fourth attempt is refused.
  refuseIf(signOf(player).RepairCount++ >= signOf(player).DailyRepair, ERefusal::NoAttempts);
  player.pay({diamonds(gameCommonTable->dailySign.repairCost)});
  return signDay(player, EDailySignState::Repair);
}

json::object takeSignChest(Player& player, const ActivityReq& request) {
  DailySign& sign = signOf(player);
  const SignTargetRow& row = needRow(mxSignTargetTable.getRecord(request.Day));
  refuseIf(sign.SignDays < row.day, ERefusal::NotReached);
  // Marked by the same day that signChestsDue looks up, so a chest taken here is not mailed when
  // the month ends.
  claimOnce(sign.TargetAward, row.day);
  player.award({needRow(row.ofMonth(sign.Month))});
  return {{"DailySign", toJson(sign)}};
}

// ---- Meals ----
std::vector<TiliMeal>& mealsOf(Player& player) { return player.data.ActivityInfo.edit().DailyTili.edit().TiliList; }

void layTable(Player& player) {
  // Yesterday's missed meals go with the list and can no longer be made up.
  mealsOf(player).clear();
  // Meals run from 12 to 14, 18 to 20 and 21 to 23 o'clock, with the indices 1 to 3 that
  // makeUpMeal is asked for.
  for (int index = 1; const int hour : {12, 18, 21})
    mealsOf(player).push_back({.Index = index++,
                               .StartTm = startOf(today(), hour),
                               .EndTm = startOf(today(), hour + 2),
                               .Cost = 20,
                               .Tili = 50});
}

json::object serveMeal(Player& player, TiliMeal& meal) {
  meal.State = 1;
  player.award({coins(EMoneyType::Tili, meal.Tili)});
  return {{"DailyTili", toJson(player.data.ActivityInfo->DailyTili)}};
}
json::object eatMeal(Player& player) {
  const auto isServed = [](const TiliMeal& meal) { return meal.isServed(calendarTime()); };
  return serveMeal(player, needRow(findIf(mealsOf(player), isServed), ERefusal::NotOpenNow));
}
json::object makeUpMeal(Player& player, const ActivityReq& request) {
  TiliMeal& meal = entryOf(mealsOf(player), request.Index);
  refuseIf(meal.State != 0, ERefusal::AlreadyTaken);
  refuseIf(!meal.isMissed(calendarTime()), ERefusal::NotOpenNow);
  player.pay({diamonds(meal.Cost)});
  return serveMeal(player, meal);
}

// ---- Lucky diamonds: every draw wins more than its stake ----
constexpr LuckyDiamond kLuckyStakes[]{{88, 0, 168},    {288, 0, 488},     {688, 1, 1088},     {1888, 3, 2688},
                                      {3888, 5, 5288}, {8888, 7, 11'888}, {18'888, 9, 24'888}};
struct LuckyWinners {
  static constexpr std::string_view kName = "luckyWinners";
  std::vector<LuckyRecord> latest;
  FIELDS(latest)
};

// A quarter of the margin is certain: the stake of 88 with a top of 168 wins from 108 to 168. A
// new row needs a MaxIncome above its Diamond, or a draw may win no more than it costs.
int luckyWin(const LuckyDiamond& stake, Random& luck) {
  return luck.range(stake.Diamond + (stake.MaxIncome - stake.Diamond) / 4, stake.MaxIncome);
}

json::object tellLuckyWinners(World& world, Player& player) {
  std::vector<LuckyRecord> winners = world.peek<LuckyWinners>(player.serverId).latest;
  const std::vector<long long> fellows = regularFellows(player.serverId);
  // Seeded by the day and the first fellow, so the fellows' wins stay the same all day.
  Random luck = fellowLuck(fellows.front(), "lucky diamonds", today());
  // The numbers count from 1. Fellows draw from the first six stakes only, so the highest is left
  // to the players.
  for (const int number : getRandomIndex(int(fellows.size()), 8, luck))
    winners.push_back({world.get(fellows[size_t(number - 1)]).name(), luckyWin(kLuckyStakes[luck.range(0, 5)], luck)});
  return {{"RecordList", toJson(winners)}};
}

void noteLuckyWin(World& world, const Player& player, int won) {
  constexpr size_t kKept = 6;
  constexpr int kNews = 11, kWorthNews = 2000;
  std::vector<LuckyRecord>& latest = world.shared<LuckyWinners>(player.serverId).latest;
  latest.insert(latest.begin(), {player.name(), won});
  // Without the min, resize would fill a short list with empty records.
  latest.resize(std::min(latest.size(), kKept));
  // The stake of 1888 wins at least 2088, so from there on each win is news; the lower stakes do
  // not reach 2000.
  if (won >= kWorthNews) announce(world, player.serverId, kNews, {player.name(), numText(won)});
}

json::object drawLuckyDiamonds(World& world, Player& player) {
  LuckyDiamond& stake = player.data.ActivityInfo.edit().LuckyDiamond.edit();
  refuseIf(stake.Diamond == 0, ERefusal::NoAttempts);
  refuseIf(player.data.RoleBaseInfo->VipLevel < stake.NeedVip, ERefusal::Locked);
  const int won = luckyWin(stake, commonRandom());
  // The stake is paid first, so the win cannot help to pay for it.
  player.pay({diamonds(stake.Diamond)});
  player.award({diamonds(won)});
  noteLuckyWin(world, player, won);
  // Finds the next dearer stake, so the ladder has to stay sorted by Diamond. After the last comes
  // an empty stake, whose zero makes the check above refuse further draws.
  const LuckyDiamond* const next = std::ranges::upper_bound(kLuckyStakes, stake.Diamond, {}, &LuckyDiamond::Diamond);
  stake = next == std::end(kLuckyStakes) ? LuckyDiamond{} : *next;
  // Asked for after noteLuckyWin, so his own win heads the list.
  json::object answer = tellLuckyWinners(world, player);
  answer["HitDiamond"] = won;
  answer["LuckyDiamond"] = toJson(stake);
  return answer;
}

void turnActivityDay(World& world, Player& player) {
  turnSignDay(world, player);
  layTable(player);
}
void beginActivities(World& world, Player& player) {
  player.data.ActivityInfo.edit().LuckyDiamond.set(kLuckyStakes[0]);
  turnActivityDay(world, player);
}
}  // namespace

extern const Feature activitiesFeature{.rules = {{"GS_Activity_Data_Req", {}, {"ActivityInfo"}},
                                                 {"GS_Activity_Sign_Req", rule(signToday)},
                                                 {"GS_Activity_SignRepair_Req", rule(repairSignDay)},
                                                 {"GS_Activity_SignTargetAward_Req", rule(takeSignChest)},
                                                 {"GS_Activity_Tili_Req", rule(eatMeal)},
                                                 {"GS_Activity_TiliRepair_Req", rule(makeUpMeal)},
                                                 {"GS_Activity_LuckyDiamond_Req", rule(drawLuckyDiamonds)},
                                                 {"GS_Activity_LuckyDiamondRecord_Req", rule(tellLuckyWinners)}},
                                       .begin = beginActivities,
                                       .newDay = turnActivityDay};
