// The fight to the end: a round lasts a week, and its Sunday evening pays the best of the endless level.
#include <algorithm>
#include <cmath>

#include "gamebase/award.h"
#include "gamecore/contests/bloody_tables.h"
#include "practice/boards.h"
#include "practice/contests/bloody_run.h"
#include "practice/contests/contest.h"
#include "practice/fellows.h"
#include "practice/fights.h"
#include "practice/owned.h"
#include "practice/social/mail.h"

namespace {
// The hour is used twice, for SettleTm and for the closing of the day. They have to agree, or runs
// would still score after the ranks were paid.
constexpr int kBloodyClosingHour = 21, kBloodyMail = 26;
constexpr size_t kBloodyPool = 12;

// His best run of the endless level.
struct BloodyBest {
  static constexpr std::string_view kName = "bloodyBest";
  // The week tells whether the wins still count on the board; since decides between equal wins.
  int week{}, wins{};
  double since{};
  BloodyTeamInfo team;
  FIELDS(week, wins, since, team)
};

// Beyond the last row the last one goes on: if the table ends at 30 wins, 45 wins use row 30.
const BloodySettleRow& settlementAt(int wins) {
  return needRow(mxBloodySettleTable.getRecord(std::min(wins, mxBloodySettleTable.records.back().win)));
}

// What a run without defeats has brought by then.
int foodUntil(int level, int wins) {
  // Three wins bring the initial food and rows 0, 1 and 2: endBloodyFight() also pays by the wins
  // before the fight.
  int food = needRow(mxBloodyLevelTable.getRecord(level)).initFood;
  for (int win = 0; win < wins; ++win) food += settlementAt(win).food;
  return food;
}

// ---- The ranking ----
// Some of the fellows play, and get further as the week goes on.
int fellowWins(const Player& fellow, Day day) {
  // Drawn from the fellow's id and the week, so the result is the same at each call and only grows
  // with the weekday. A fraction of 0.9 gives 0.81 * 9, so 7 wins on Monday, and 0.81 * 27, so 21
  // on Sunday.
  Random luck = fellowLuck(fellow.id(), "bloody", weekOf(day));
  if (fellow.level() < 25 || luck.range(1, 3) == 1) return 0;
  return int(std::pow(luck.fraction(), 2) * 3 * (weekdayOf(day) + 2));
}

Leaderboard bloodyBoard(World& world, int serverId, Day day) {
  return {world, serverId, [day](const Player& who) -> BoardScore {
            if (who.isFellow()) return {double(fellowWins(who, day)), startOf(day)};
            const auto& best = who.state<BloodyBest>();
            // A best from another week counts as 0, which keeps him off the board.
            return {best.week == weekOf(day) ? double(best.wins) : 0, best.since};
          }};
}

json::object listBloodyRanks(World& world, Player& player) {
  const Leaderboard board = bloodyBoard(world, player.serverId, today());
  return {{"RankList", toJson(board.top(mxBloodyRankAwardTable.records.size()))}};
}

json::object showBestBloodyTeam(World& world, Player&, const Json& request) {
  const Player& who = world.get(fromJson<long long>(at(request, "PlayerId")));
  // A seed of its own for the week, so that looking again on the same day shows the same team. Its
  // food follows from the wins that the board shows for him.
  Random luck = fellowLuck(who.id(), "bloody team", weekOf(today()));
  return {{"BloodyTeamInfo",
           toJson(who.isFellow() ? boughtBloodyTeam(foodUntil(kBloodyEndlessLevel, fellowWins(who, today())), luck)
                                 : who.state<BloodyBest>().team)}};
}

void payBloodyRanks(World& world, int serverId, Day day) {
  // The day closes every evening, but the round only on Sunday.
  if (weekdayOf(day) != 7) return;
  const Leaderboard board = bloodyBoard(world, serverId, day);
  for (const auto& [who, place] : board.places())
    if (const BloodyRankAwardRow* const row = mxBloodyRankAwardTable.getRecord(place.Rank))
      sendMail(world, who->id(), {.temp = kBloodyMail, .params = {numText(place.Rank)}, .awards = row->awardList});
}

// ---- Runs ----
int nextBloodyLevel(const BloodyBaseInfo& base) { return std::min(base.PassLevelId + 1, kBloodyEndlessLevel); }

// A real player who has come just as far, or else a fellow.
void findBloodyEnemies(World& world, Player& player) {
  // Takes the first real player with the same week, level and wins who has a team, but not the one
  // he has just met. The team is copied, so what the other does later does not change this fight.
  const BloodyBaseInfo& base = *player.data.BloodyBaseInfo;
  auto& run = player.state<BloodyRun>();
  for (const Player* other : world.players(player.serverId)) {
    const BloodyBaseInfo& theirs = *other->data.BloodyBaseInfo;
    if (other == &player || other->id() == run.enemyId || theirs.StartTm != base.StartTm ||
        theirs.AttackLevelId != base.AttackLevelId || theirs.WinCount != base.WinCount ||
        other->state<BloodyRun>().team.HeroList.empty())
      continue;
    run.enemyId = other->id();
    run.enemies = other->state<BloodyRun>().team;
    return;
  }
  run.enemyId = fellowId(player.serverId, commonRandom().range(1, 500));
  // The fellow gets the food of a run without defeats up to the same number of wins.
  run.enemies = boughtBloodyTeam(foodUntil(base.AttackLevelId, base.WinCount), commonRandom());
}

// Sets up the shop and the opponent for the next fight. Both depend on WinCount, so it has to be
// up to date before this is called.
void prepareBloodyFight(World& world, Player& player) {
  auto& run = player.state<BloodyRun>();
  run.refreshes = 0;
  stockBloodyShop(run, player.data.BloodyBaseInfo->WinCount);
  findBloodyEnemies(world, player);
}

void beginBloodyRun(World& world, Player& player) {
  needOpen(player, EFuncType::Bloody);
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  refuseIf(calendarTime() >= base.SettleTm, ERefusal::NotOpenNow);
  base.AttackLevelId = nextBloodyLevel(base);
  // ResetFood is a head start from the last attempt at the level and is used up here: with 10
  // initial and 4 from before he begins with 14, and the next time with 10 unless he wins again.
  base.Food = base.InitFood + std::exchange(base.ResetFood, 0);
  base.Shiel = kBloodyShields;
  base.WinCount = 0;
  auto& run = player.state<BloodyRun>() = {};
  run.pool = drawBloodyHeroes(kBloodyPool, commonRandom());
  // Comes last: it reads the level and the wins set above, and fills the run that was just
  // emptied.
  prepareBloodyFight(world, player);
}

json::object visitBloody(World& world, Player& player) {
  needOpen(player, EFuncType::Bloody);
  // A finished run stays until this visit clears it, and the level, wins and food shown go with
  // it.
  if (auto& run = player.state<BloodyRun>(); run.isOver) {
    run = {};
    BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
    base.AttackLevelId = base.WinCount = base.Food = 0;
  }
  const auto place = bloodyBoard(world, player.serverId, today()).placeOf(player.id());
  // Null for a place that the award table does not pay, even if he is on the board.
  return {{"SelfRank", place && mxBloodyRankAwardTable.getRecord(place->Rank) ? toJson(*place) : Json()}};
}

void takeBloodyLevelAward(Player& player, const Json& request) {
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  const int level = fromJson<int>(at(request, "LevelId"));
  refuseIf(level < 1 || level > base.PassLevelId, ERefusal::NotReached);
  claimOnce(base.PassAward, level);
  player.award(needRow(mxBloodyLevelTable.getRecord(level)).awardList);
}

// ---- Fights ----
json::object startBloodyFight(World& world, Player& player, const Json& request) {
  const BloodyRun& run = runningBloody(player);
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  refuseIf(base.AttackNum < 1, ERefusal::NoAttempts);
  // Compares the number before it goes down: the wait begins only when he leaves the full number.
  // With a maximum of 5, going from 5 to 4 starts it, and from 4 to 3 lets it run on.
  if (base.AttackNum-- == base.AttackMax)
    base.AttackRecover = std::floor(calendarTime()) + kBloodyBaseTable->attack.recover;
  // Food left over from the shop is kept for diamonds or else lost.
  if (fromJson<bool>(at(request, "FoodRetain")))
    player.pay({diamonds(kBloodyBaseTable->attack.foodRetain)});
  else
    base.Food = 0;

  // Stars have an end, and the endless level has none.
  const double beyond = 1 + 0.02 * std::max(base.WinCount - kBloodyWins, 0);
  BattleTeam enemies = bloodyBattleTeam(run.enemies, *world.get(run.enemyId).data.RoleBaseInfo);
  // Five wins beyond kBloodyWins make beyond 1.1; with a revise of 1 the factor is then 1 / 1.1,
  // about 0.91.
  enemies.Factor = 1 / (needRow(mxBloodyLevelTable.getRecord(base.AttackLevelId)).revise * beyond);
  return openFight(player, EFuncType::Bloody, {{"PlayerId", std::int64_t(run.enemyId)}}, {std::move(enemies)},
                   {.team = bloodyBattleTeam(run.team, *player.data.RoleBaseInfo)});
}

void winBloodyFight(Player& player) {
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  auto& run = player.state<BloodyRun>();
  // The count goes up first: the food for a new start, the pass and the best run below all use the
  // new number.
  base.WinBest = std::max(base.WinBest, ++base.WinCount);
  base.ResetFood = settlementAt(base.WinCount).resetFood;
  const bool isPassed = base.WinCount >= needRow(mxBloodyLevelTable.getRecord(base.AttackLevelId)).win;
  if (isPassed) base.PassLevelId = std::max(base.PassLevelId, base.AttackLevelId);
  if (base.AttackLevelId == kBloodyEndlessLevel) {
    auto& best = player.state<BloodyBest>();
    // After SettleTm a run may still be played to its end, but it no longer changes the ranking.
    if (base.WinCount > best.wins && calendarTime() < base.SettleTm)
      best = {weekOf(today()), base.WinCount, std::floor(calendarTime()), run.team};
  } else if (isPassed) {
    run.isOver = true;
    // PassLevelId has been raised above, so this is the food of the level that comes next.
    // ResetFood belonged to the one just passed and is dropped.
    base.InitFood = foodUntil(nextBloodyLevel(base), 0);
    base.ResetFood = 0;
  }
}

// A fight whose run has gone meanwhile, with its week or for a new one, counts for nothing.
json::object endBloodyFight(World& world, Player& player, const Json& report) {
  auto& run = player.state<BloodyRun>();
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  json::object answer = closeFight(player, EFuncType::Bloody, report, [&](int result) {
    // Set back first, so that a fight that does not count reports no food rather than that of the
    // fight before.
    run.settleFood = 0;
    if (run.enemyId != fromJson<long long>(at(report, "PlayerId"))) return;
    // Paid for a defeat as well, and before winBloodyFight() raises WinCount.
    base.Food += run.settleFood = settlementAt(base.WinCount).food;
    if (result >= EBattleResult::Win1)
      winBloodyFight(player);
    else
      base.Shiel = std::max(0, base.Shiel - mxBloodySettleTable.getSettleLose(base.WinCount));
    // Shields stop at 0, so this test finds the end even when a defeat costs more than were left.
    // Only a run that goes on gets a new opponent.
    if (base.Shiel == 0) run.isOver = true;
    if (!run.isOver) prepareBloodyFight(world, player);
  });
  answer["SettleFood"] = run.settleFood;
  return answer;
}

// ---- Time ----
void addAttacks(BloodyBaseInfo& base, int count) {
  // An AttackRecover of 0 means that no wait is running, which is so whenever the number is full.
  base.AttackNum = std::min(base.AttackNum + count, base.AttackMax);
  if (base.AttackNum == base.AttackMax) base.AttackRecover = 0;
}

void buyAttacks(Player& player, const BuyFightsReq& request) {
  needOpen(player, EFuncType::Bloody);
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  refuseIf(calendarTime() >= base.SettleTm, ERefusal::NotOpenNow);  // with the week they are gone
  // Only up to the maximum: with 3 of 5 he may buy 2.
  payForAttempts(player, request.Count, base.AttackMax - base.AttackNum, kBloodyBaseTable->attack.buyCost);
  addAttacks(base, request.Count);
}

void beginBloodyWeek(Player& player) {
  const Day monday = firstOfWeek(today());
  // Everything of the old week goes at once, levels passed and awards taken included. The new one
  // settles on Sunday at the closing hour and ends at midnight after it.
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit() = {};
  base.StartTm = startOf(monday);
  base.SettleTm = startOf(monday + 6, kBloodyClosingHour);
  base.EndTm = startOf(monday + 7);
  base.AttackNum = kBloodyBaseTable->attack.initNum;
  base.AttackMax = kBloodyBaseTable->attack.maxNum;
  base.InitFood = foodUntil(1, 0);
  player.state<BloodyRun>() = {};
  player.state<BloodyBest>() = {};
}

// True when something has changed. A clock set back to before the week began starts a new week
// too, just as one that has passed its end.
bool passBloodyTime(Player& player) {
  BloodyBaseInfo& base = player.data.BloodyBaseInfo.edit();
  if (calendarTime() >= base.EndTm || calendarTime() < base.StartTm) {
    beginBloodyWeek(player);
    return true;
  }
  const int each = std::max(1, kBloodyBaseTable->attack.recover);
  if (mendMoment(base.AttackRecover, calendarTime() + each)) return true;
  if (base.AttackRecover == 0 || calendarTime() < base.AttackRecover) return false;
  // Makes up for several waits at once: with 600 seconds each and 1500 gone since the moment, 1 +
  // 2 = 3 are regained and the next is due in 300 seconds.
  const int regained = 1 + int(calendarTime() - base.AttackRecover) / each;
  base.AttackRecover += double(regained) * each;
  // Comes after the moment is moved on, because it sets it to 0 when the number is full.
  addAttacks(base, regained);
  return true;
}
}  // namespace

extern const Feature bloodyFeature{
    .rules = {{"GS_Bloody_Data_Req", withBloodyInfo(rule(visitBloody))},
              {"GS_Bloody_LevelStart_Req", withBloodyInfo(rule(beginBloodyRun))},
              {"GS_Bloody_AttackBuy_Req", withBloodyInfo(rule(buyAttacks))},
              {"GS_Bloody_PassLevelAward_Req", withBloodyInfo(rule(takeBloodyLevelAward))},
              {"GS_Bloody_FightStart_Req", withBloodyInfo(startBloodyFight)},
              {"GS_Bloody_FightResult_Req", withBloodyInfo(endBloodyFight)},
              {"GS_Bloody_RankList_Req", rule(listBloodyRanks)},
              {"GS_Bloody_PlayerTeam_Req", showBestBloodyTeam}},
    .func = EFuncType::Bloody,
    .begin = beginBloodyWeek,
    .passTime = passBloodyTime,
    .closeDay = payBloodyRanks,
    .closingHour = kBloodyClosingHour};
