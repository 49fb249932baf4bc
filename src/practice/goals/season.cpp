// A season is a month: a gift, heroes to draw and a score for drawing, a shop in layers, and tasks with their chests.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/goals/tasks.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/trade/draws.h"

namespace {
constexpr int kSureSeasonHero = 60, kDrawsPerScore = 10;
constexpr double kSeasonHeroChance = 0.1;  // of each of them, among the SSR heroes drawn

struct SeasonReq {
  int DrawType{}, Count{}, Index{}, Id{}, TaskType{}, Active{};
  FIELDS(DrawType, Count, Index, Id, TaskType, Active)
};

SeasonInfo& seasonInfoOf(Player& player) {
  needOpen(player, EFuncType::MonthSeason);
  return player.data.SeasonInfo.edit();
}

void takeMonthGift(Player& player) {
  // The mark is set and its old value tested in one step; a second request finds 1 and is refused.
  // turnSeason builds a new SeasonInfo, which brings the gift back.
  refuseIf(std::exchange(seasonInfoOf(player).MonthAward, 1) != 0, ERefusal::AlreadyTaken);
  player.award(kSeasonBaseTable->monthAward);
}

// ---- Draws, and what their score buys ----
SeasonDraw& seasonDrawOf(Player& player, int drawType) {
  // turnSeason leaves SeasonHero empty in a month without a row in the hero list, and then draws
  // and score offers are refused here.
  return needRow(findIn(seasonInfoOf(player).SeasonHero, drawType, &SeasonDraw::DrawType), ERefusal::NotOpenNow);
}
json::object tellSeasonDraws(const Player& player) {
  return {{"SeasonHero", toJson(player.data.SeasonInfo->SeasonHero)}};
}

int drawSeasonHero(SeasonDraw& draw) {
  const std::vector<int> stars = mxSeasonHeroListTable.getHeroIdList(draw.Id);
  refuseIf(stars.empty(), ERefusal::NotOpenNow);
  // RareHit counts the draws left to the sure hero. From 60, the first 59 draws bring it to 1, and
  // the 60th brings it to 0, gives one of the season's heroes and starts again at 60. A season
  // hero won by luck further down does not reset it.
  if (--draw.RareHit <= 0) {
    draw.RareHit = kSureSeasonHero;
    return oneOf(stars);
  }
  const int rarity = rarityByOdds(EBarTab::Season);
  // Each hero of the season owns a tenth of the range. With two of them, 0.05 gives place 0 and
  // 0.15 gives place 1, while 0.25 gives place 2, which is beyond the list and falls through to
  // the pool. The place only matters when the rarity came out as SSR.
  const size_t star = size_t(commonRandom().fraction() / kSeasonHeroChance);
  if (rarity == ERarityType::SSR && star < stars.size()) return stars[star];
  return pickFromPool(mxSeasonHeroPoolTable,
                      [rarity](const BarPoolRow& row) { return mxHeroTable.getHeroRarity(row.id) == rarity; });
}

json::object drawSeasonHeroes(Player& player, const SeasonReq& request) {
  SeasonDraw& draw = seasonDrawOf(player, request.DrawType);
  refuseIf(request.Count != 1 && request.Count != 10, ERefusal::IllegalRequest);
  player.pay({barDrawCost(kSeasonBar, request.Count)});
  player.did(ETaskType::BarDraw, request.Count);
  for (int drawn = 0; drawn < request.Count; ++drawn) {
    player.award({{EResourceType::Hero, drawSeasonHero(draw), 1}});
    // The countdown also measures the score: a point falls at 50, 40, 30, 20, 10 and at the reset
    // to 60. Ten draws in a row meet just one of these, so from 37 down to 27 the point comes at
    // 30. kSureSeasonHero must stay a multiple of kDrawsPerScore for this to hold.
    if (draw.RareHit % kDrawsPerScore == 0) player.award({coins(EMoneyType::SeasonHeroScore, 1)});
  }
  return tellSeasonDraws(player);
}

json::object spendSeasonScore(Player& player, const SeasonReq& request) {
  std::vector<SeasonScore>& offers = seasonDrawOf(player, request.DrawType).ScoreList;
  const auto offer = findIn(offers, request.Index, &SeasonScore::Index);
  // Offers are sold one at a time, so any other count is refused, zero and negative ones included.
  refuseIf(!offer || request.Count != 1, ERefusal::IllegalRequest);
  refuseIf(offer->isSoldOut(), ERefusal::SoldOut);
  player.pay({offer->price()});
  ++offer->Count;
  player.award(offer->AwardList);
  return tellSeasonDraws(player);
}

// ---- The shop ----
SeasonGoods* seasonGoodsFor(Player& player, const SeasonShopRow& row) {
  std::vector<SeasonGoods>& shop = player.data.SeasonInfo.edit().SeasonShop.RecordList;
  return findIn(shop, row.id, &SeasonGoods::Id);
}

json::object buySeasonGoods(Player& player, const SeasonReq& request) {
  // This refers to the same shop that goods points into, so the reply at the end already shows the
  // new State.
  const SeasonShop& shop = seasonInfoOf(player).SeasonShop;
  const SeasonShopRow& row = needRow(mxSeasonShopTable.getRecord(request.Id));
  SeasonGoods* const goods = seasonGoodsFor(player, row);
  // Rows for real money are kept out of this path; they are sold through isSeasonGoodsOffered and
  // deliverSeasonGoods.
  refuseIf(!goods || row.isForRealMoney(), ERefusal::IllegalRequest);
  refuseIf(goods->isBought(), ERefusal::SoldOut);
  refuseIf(shop.isSeasonShopLayerLock(row.layer), ERefusal::Locked);
  player.pay({diamonds(row.cost)});
  goods->State = 1;
  player.award({row.award});
  return {{"SeasonShop", toJson(shop)}};
}

// Only rows for real money are searched, so a goodsId on a row sold for diamonds is not found. The
// result is null when nothing matches.
const SeasonShopRow* seasonRowOfGoods(int goodsId) {
  for (const SeasonShopRow& row : mxSeasonShopTable.records)
    if (row.isForRealMoney() && row.goodsId == goodsId) return &row;
  return nullptr;
}

// The conditions are those of buySeasonGoods, but a failed one gives false instead of a refusal.
// The row is read for its layer only after goods has proved that there is one.
bool isSeasonGoodsOffered(Player& player, int goodsId) {
  const SeasonShopRow* const row = seasonRowOfGoods(goodsId);
  const SeasonGoods* const goods = row ? seasonGoodsFor(player, *row) : nullptr;
  return goods && !goods->isBought() && isOpenFor(player, EFuncType::MonthSeason) &&
         !player.data.SeasonInfo->SeasonShop.isSeasonShopLayerLock(row->layer);
}

// This relies on isSeasonGoodsOffered having accepted the goodsId, as neither the row nor the
// entry is tested for null. What is given comes from the VIP shop's table, not from the award in
// the season row.
void deliverSeasonGoods(Player& player, int goodsId) {
  seasonGoodsFor(player, *seasonRowOfGoods(goodsId))->State = 1;
  const std::span<const Award> awards = mxVipShopTable.getGoodsAwardList(goodsId);
  player.award({awards.begin(), awards.end()});
}

// ---- The tasks of the month ----
void judgeMonthTasks(World& world, Player& player) {
  // The feature is tested first, so the month's tasks are not edited for a player to whom the
  // season is still closed.
  if (isOpenFor(player, EFuncType::MonthSeason) &&
      judgeLadders(player.data.MonthTaskInfo.edit().TaskList, mxMonthTaskTable, player, deedsOf(player).thisMonth))
    world.sync(player.id(), "GS_MonthTask_Data_Req");
}

void claimMonthTask(Player& player, const SeasonReq& request) {
  needOpen(player, EFuncType::MonthSeason);
  MonthTaskInfo& month = player.data.MonthTaskInfo.edit();
  // A task is asked for by its type, because the entry moves up a ladder and TaskId names its
  // present step. Type and step together find the row with its score.
  const TaskEntry& task = claimTask(month.TaskList, &TaskEntry::TaskType, request.TaskType);
  month.TaskTarget.Active += needRow(mxMonthTaskTable.getRecord(task.TaskType, task.TaskId)).active;
}

std::span<const Award> monthChestAwards(const Player& player, int active) {
  // The last two digits of RaceYm choose the awards, so 202403 would choose those of 3. This reads
  // the stored season, not today's date.
  return mxMonthTaskTargetTable.getAwardList(active, player.data.SeasonInfo->RaceYm % 100);
}

void claimMonthChest(Player& player, const SeasonReq& request) {
  needOpen(player, EFuncType::MonthSeason);
  TaskTarget& earned = player.data.MonthTaskInfo.edit().TaskTarget;
  claimChest(earned.AwardRecord, needRow(mxMonthTaskTargetTable.getRecord(request.Active)).active, earned.Active);
  const std::span<const Award> awards = monthChestAwards(player, request.Active);
  player.award({awards.begin(), awards.end()});
}

// ---- From month to month ----
// Every step that he had finished counts, also those behind one that he has not claimed.
void settleMonthTasks(World& world, Player& player) {
  MonthTaskInfo& month = player.data.MonthTaskInfo.edit();
  // Each round closes the finished steps and adds their score, then judgeLadders brings up the
  // next ones, until none is newly finished. With steps at 1, 3 and 5 and a count of 4, the first
  // round pays step 1, the second step 3, and the step at 5 ends the loop.
  do {
    for (TaskEntry& task : month.TaskList) {
      if (!isClaimable(task)) continue;
      task.State = ECommonState::END;
      if (const MonthTaskRow* row = mxMonthTaskTable.getRecord(task.TaskType, task.TaskId))
        month.TaskTarget.Active += row->active;
    }
  } while (judgeLadders(month.TaskList, mxMonthTaskTable, player, deedsOf(player).thisMonth));
  Leftovers left;
  // Chests are looked at only after the loop, when the score of the unclaimed steps is in.
  for (const MonthTaskTargetRow& chest : mxMonthTaskTargetTable.records)
    if (isChestWaiting(month.TaskTarget, chest.active)) left.add(monthChestAwards(player, chest.active));
  left.send(world, player, 12982);
  month = {};
}

// The way to the sure hero goes on from the last season.
SeasonDraw openSeasonDraw(const SeasonHeroRow& row, const std::vector<SeasonDraw>& before) {
  SeasonDraw draw;
  draw.DrawType = ESeasonHeroType::First;
  draw.Id = row.id;
  // Without an earlier draw to go on from, the count starts at the full 60. If 12 draws were left
  // last month, 12 are left now.
  draw.RareHit = before.empty() ? kSureSeasonHero : before.front().RareHit;
  draw.ScoreList = {{1, 2, 0, 8, {row.exchangeList1}},  {2, 1, 0, 10, {row.exchangeList2}},
                    {3, 1, 0, 5, {row.exchangeList3}},  {4, 1, 0, 10, {row.exchangeList4}},
                    {5, 1, 0, 10, {row.exchangeList5}}, {6, 1, 0, 10, {row.exchangeList6}}};
  return draw;
}

bool turnSeason(World& world, Player& player) {
  if (!hasMonthEnded(player.data.SeasonInfo->EndTm)) return false;
  // The tasks must be settled while the old SeasonInfo is still in place, since monthChestAwards
  // picks the chests by its RaceYm.
  if (player.data.MonthTaskInfo) settleMonthTasks(world, player);
  SeasonInfo season;
  season.RaceYm = monthOf(today());
  season.EndTm = seasonOf(today()).EndTm;
  if (const SeasonHeroRow* row = mxSeasonHeroListTable.getRecord(season.RaceYm % 100))
    season.SeasonHero = {openSeasonDraw(*row, player.data.SeasonInfo->SeasonHero)};
  for (const SeasonShopRow& row : mxSeasonShopTable.records) season.SeasonShop.RecordList.push_back({row.id, 0});
  // The old season is replaced last, because openSeasonDraw above still reads its RareHit.
  player.data.SeasonInfo.set(std::move(season));
  return true;
}
}  // namespace

extern const Feature seasonFeature{
    .rules = {{"GS_Season_Data_Req", {}, {"SeasonInfo"}},
              {"GS_Season_MonthAward_Req", rule(takeMonthGift), {"SeasonInfo"}},
              {"GS_Season_HeroDraw_Req", rule(drawSeasonHeroes)},
              {"GS_Season_HeroScore_Req", rule(spendSeasonScore)},
              {"GS_Season_ShopBuy_Req", rule(buySeasonGoods)},
              {"GS_MonthTask_Data_Req", {}, {"MonthTaskInfo"}},
              {"GS_MonthTask_Award_Req", rule(claimMonthTask), {"MonthTaskInfo"}},
              {"GS_MonthTask_TargetAward_Req", rule(claimMonthChest), {"MonthTaskInfo"}}},
    .passTime = turnSeason,
    .review = judgeMonthTasks,
    .sales = {{isSeasonGoodsOffered, deliverSeasonGoods, "GS_Season_Data_Req"}}};
