// The overlord pass lasts a month. The activity of the daily tasks raises it, and every level brings score to spend.
// Those who have bought it and passed its last award are ranked.
#include "practice/goals/overlord.h"

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/overlord_tables.h"
#include "practice/boards.h"
#include "practice/fellows.h"
#include "practice/goals/tasks.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/social/mail.h"
#include "practice/trade/orders.h"

namespace {
// A gain of 2 levels brings 6 score, whether they were bought or earned by activity.
constexpr int kOverlordGoods = 330001, kScorePerLevel = 3;
// turnOverlord puts a fresh copy of this offer into each new month, so the limit of 60 holds for a
// month.
constexpr OverlordOffer kLevelsForSale{.Index = 1, .LimitNum = 60, .Diamond = 150};

struct OverlordReq {
  int HeroTid{}, Index{}, Count{}, Level{};
  FIELDS(HeroTid, Index, Count, Level)
};

OverlordInfo& overlordOf(Player& player) {
  needOpen(player, EFuncType::Overlord);
  return player.data.OverlordInfo.edit();
}
// A theme must be chosen first, since the paid awards and the goods of the exchange are picked by
// its HeroTid.
OverlordInfo& themedOverlordOf(Player& player) {
  refuseIf(overlordOf(player).BaseInfo->HeroTid == 0, ERefusal::NotReached);
  return overlordOf(player);
}

// Purchases and activity both raise the pass through here, which keeps level and score in step.
void raiseOverlord(OverlordInfo& pass, int levels) {
  pass.LevelInfo.edit().Level += levels;
  pass.ScoreInfo.edit().Score += levels * kScorePerLevel;
}

// All that is earned up to that level and not taken; now it is.
std::vector<Award> takeOverlordAwards(OverlordInfo& pass, int upTo) {
  OverlordLevelInfo& info = pass.LevelInfo.edit();
  // The level asked for is cut to the level reached: asking for 50 at level 30 takes the steps up
  // to 30.
  PassSteps steps{mxOverlordLevelAwardTable, &OverlordLevelRow::level, std::min(upTo, info.Level)};
  steps.take(info.LowAward, &OverlordLevelRow::lowAward);
  // Low and high awards have separate records, so a later call with Active set finds the high
  // awards of steps whose low ones are gone. turnOverlord depends on this.
  if (pass.BaseInfo->Active)
    steps.take(info.HighAward, [&](const OverlordLevelRow& row) { return row.paidAwards(pass.BaseInfo->HeroTid); });
  return mergeAwards(steps.awards);
}

// ---- What he asks for ----
void chooseTheme(Player& player, const OverlordReq& request) {
  OverlordBaseInfo& base = overlordOf(player).BaseInfo.edit();
  // The choice holds for the month. turnOverlord replaces BaseInfo, and with it the theme, when
  // the next one begins.
  refuseIf(base.HeroTid != 0, ERefusal::AlreadyTaken);
  refuseIf(needRow(mxOverlordThemeTable.getRecord(request.HeroTid)).preview != 1, ERefusal::IllegalRequest);
  base.HeroTid = request.HeroTid;
}

void buyOverlordLevels(Player& player, const OverlordReq& request) {
  OverlordInfo& pass = themedOverlordOf(player);
  std::vector<OverlordOffer>& offers = pass.LevelInfo.edit().BuyLevelList;
  const auto offer = findIn(offers, request.Index, &OverlordOffer::Index);
  // A count below 1 must be stopped here: a negative one would pass the limit below, make the
  // price negative and take levels away.
  refuseIf(!offer || request.Count < 1, ERefusal::IllegalRequest);
  // The count is compared with what is left instead of being added to BuyCount, so a huge request
  // cannot overflow the sum. With 55 of 60 bought, 5 more pass and 6 are refused.
  refuseIf(request.Count > offer->LimitNum - offer->BuyCount, ERefusal::SoldOut);
  player.pay({diamonds(double(offer->Diamond) * request.Count)});
  offer->BuyCount += request.Count;
  raiseOverlord(pass, request.Count);
}

void claimOverlordLevels(Player& player, const OverlordReq& request) {
  OverlordInfo& pass = themedOverlordOf(player);
  // takeOverlordAwards would quietly cut a level that is too high; a request for one is refused
  // instead.
  refuseIf(request.Level > pass.LevelInfo->Level, ERefusal::NotReached);
  const std::vector<Award> awards = takeOverlordAwards(pass, request.Level);
  refuseIf(awards.empty(), ERefusal::AlreadyTaken);
  player.award(awards);
}

void exchangeOverlordScore(Player& player, const OverlordReq& request) {
  OverlordInfo& pass = themedOverlordOf(player);
  const OverlordExchangeRow& row = needRow(mxOverlordExchangeTable.getRecord(request.Index));
  OverlordScoreInfo& score = pass.ScoreInfo.edit();
  refuseIf(!pass.BaseInfo->Active || pass.LevelInfo->Level < row.unlockLvl, ERefusal::Locked);
  // A numLimit of 0 means that there is no limit.
  refuseIf(row.numLimit != 0 && score.getExchangeCount(row.index) >= row.numLimit, ERefusal::SoldOut);
  refuseIf(score.Score < row.score, ERefusal::TooPoor);
  score.Score -= row.score;
  // turnOverlord leaves Exchange empty, so it is brought to the table's length before it is
  // indexed; new places start at 0. Index counts from 1 and the vector from 0, which relies on the
  // table's indexes running from 1 without gaps.
  score.Exchange.resize(mxOverlordExchangeTable.records.size());
  ++score.Exchange[size_t(request.Index) - 1];
  player.award({row.goods(pass.BaseInfo->HeroTid)});
}

// The counts stand in the order of the exchange's table, which another release may have changed.
struct OverlordShelf {
  static constexpr std::string_view kName = "overlordShelf";
  std::vector<Award> goods;  // in the order in which they were last counted
  FIELDS(goods)
};
void alignOverlordCounts(Player& player) {
  std::vector<Award> goods;
  for (const OverlordExchangeRow& row : mxOverlordExchangeTable.records) goods.push_back(row.award);
  // The present order is stored in any case, and the former one decides whether counts must move.
  // On the first call there is no former order, so the counts stay as they are.
  const std::vector<Award> before = std::exchange(player.state<OverlordShelf>().goods, goods);
  if (before.empty() || before == goods) return;
  OverlordScoreInfo& score = player.data.OverlordInfo.edit().ScoreInfo.edit();
  // A copy is needed, since Exchange is cleared and refilled while the old counts are still being
  // read.
  const OverlordScoreInfo counted = score;
  score.Exchange.clear();
  for (const Award& good : goods) {
    // Each count follows its award to the new place, and an award not seen before starts at 0.
    // Counts 1, 0, 2 for A, B, C become 2, 1, 0 when the table now lists C, A, D. The 1 is added
    // because getExchangeCount takes the table's index, not a position.
    const auto old = std::ranges::find(before, good);
    score.Exchange.push_back(old == before.end() ? 0 : counted.getExchangeCount(int(old - before.begin()) + 1));
  }
}

// The pass is not for sale until a theme is chosen, nor once it is active.
bool isOverlordOffered(Player& player, int goodsId) {
  const OverlordBaseInfo& base = *player.data.OverlordInfo->BaseInfo;
  return goodsId == base.GoodsId && base.HeroTid != 0 && !base.Active;
}
void activateOverlord(Player& player, int) { player.data.OverlordInfo.edit().BaseInfo.edit().Active = 1; }

// ---- The ranking ----
// The strongest fellows buy levels at the start, and gain two a day.
int rankedOverlordLevel(const Player& who, Day day) {
  const OverlordInfo& pass = *who.data.OverlordInfo;
  // A pass counts only in the month it belongs to. One left over from an earlier month, or already
  // turned to the next, has another EndTm and takes no part.
  const bool takesPart = pass.BaseInfo->Active && pass.BaseInfo->EndTm == seasonOf(day).EndTm;
  // A fellow's luck is asked for by month, not by day, so within a month only the last term grows.
  // Luck 60, number 10 and the 15th give 60 - 10 + 30 = 80.
  const int level = who.isFellow() ? fellowLuck(who.id(), "overlord", monthOf(day)).range(45, 90) -
                                         fellowNumber(who.id()) + 2 * dayOfMonth(day)
                    : takesPart ? pass.LevelInfo->Level
                                : 0;
  // Reaching the highest level that has an award is enough; anything lower counts as 0.
  return level >= mxOverlordLevelAwardTable.maxLevel() ? level : 0;
}

Leaderboard overlordBoard(World& world, int serverId, Day day) {
  return {world, serverId, [day](const Player& who) { return rankedOverlordLevel(who, day); }};
}

json::object tellOverlordRanks(World& world, Player& player) {
  return {{"RankList", toJson(overlordBoard(world, player.serverId, today()).top(100))}};
}

void rewardOverlordRanks(World& world, int serverId, Day day) {
  constexpr int rankMail = 8;
  // Only the last day of a month goes on: for 30 April the next day is the first of May, for 29
  // April it is not.
  if (firstOfNextMonth(day) != day + 1) return;
  const Leaderboard board = overlordBoard(world, serverId, day);
  for (const auto& [who, place] : board.places()) {
    const std::span<const Award> awards = mxOverlordRankAwardTable.getAwardByRank(place.Rank);
    sendMail(world, who->id(),
             {.temp = rankMail, .params = {numText(place.Rank)}, .awards = {awards.begin(), awards.end()}});
  }
}

// ---- From month to month: the score that is left goes on ----
bool turnOverlord(World& world, Player& player) {
  OverlordInfo& pass = player.data.OverlordInfo.edit();
  if (!hasMonthEnded(pass.BaseInfo->EndTm)) return false;
  // This runs before Active is changed below, so paid awards are included only if the pass was
  // really bought. They are marked as taken even when the feature is closed to the player, in
  // which case nothing is added to the mail.
  const std::vector<Award> earned = takeOverlordAwards(pass, pass.LevelInfo->Level);
  Leftovers left;
  if (isOpenFor(player, EFuncType::Overlord)) left.add(earned);
  left.send(world, player, 12981);
  pass.BaseInfo.edit().Active = 1;  // for who has ordered it and pays tomorrow
  // The free awards were taken above, so with Active set this second call yields just the paid
  // ones, and nothing if the pass had been bought. They go with the order for this GoodsId, which
  // must be read before BaseInfo is replaced.
  settleOrders(player, pass.BaseInfo->GoodsId, "stringTable.12981", takeOverlordAwards(pass, pass.LevelInfo->Level));
  const ServerSeason month = seasonOf(today());
  pass.BaseInfo.set({.StartTm = month.StartTm, .EndTm = month.EndTm, .GoodsId = kOverlordGoods});
  // Level, Exp and the records of taken awards start afresh along with the offer.
  pass.LevelInfo.set({.BuyLevelList = {kLevelsForSale}});
  pass.ScoreInfo.edit().Exchange.clear();
  return true;
}
}  // namespace

void gainOverlordExp(World& world, Player& player, int activity) {
  if (!isOpenFor(player, EFuncType::Overlord)) return;
  OverlordInfo& pass = player.data.OverlordInfo.edit();
  // The floor of 1 keeps the division and the remainder from dividing by zero. With 100 a level,
  // 80 in hand and 250 gained, 330 makes 3 levels and leaves 30. No theme is needed here, so
  // levels gather before one is chosen.
  const int levelExp = std::max(1, kOverlordBaseTable->levelExp), exp = pass.LevelInfo->Exp + activity;
  pass.LevelInfo.edit().Exp = exp % levelExp;
  raiseOverlord(pass, exp / levelExp);
  if (exp >= levelExp) world.sync(player.id(), "GS_Overlord_Data_Req");
}

extern const Feature overlordFeature{
    .rules = {{"GS_Overlord_Data_Req", {}, {"OverlordInfo"}},
              {"GS_Overlord_ThemeSet_Req", rule(chooseTheme), {"OverlordInfo"}},
              {"GS_Overlord_BuyLevel_Req", rule(buyOverlordLevels), {"OverlordInfo"}},
              {"GS_Overlord_LevelAward_Req", rule(claimOverlordLevels), {"OverlordInfo"}},
              {"GS_Overlord_Exchange_Req", rule(exchangeOverlordScore), {"OverlordInfo"}},
              {"GS_Overlord_RankList_Req", rule(tellOverlordRanks)}},
    .passTime = turnOverlord,
    .arrive = alignOverlordCounts,
    .closeDay = rewardOverlordRanks,
    .sales = {{isOverlordOffered, activateOverlord, "GS_Overlord_Data_Req"}}};
