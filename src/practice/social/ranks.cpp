// The rankings of a server, and the awards that everybody gets once somebody has come far enough in one.
#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/lists.h"
#include "gamebase/known_row.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/social/rank_tables.h"
#include "practice/boards.h"
#include "practice/contests/ladder.h"
#include "practice/fellows.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
// The most entries a board request gets. The arena keeps to it even where the whole board is asked
// for.
constexpr size_t kRanksShown = 50;

double soulLevelsOf(const GameData& data) {
  double levels = 0;
  for (const SoulHallInfo& hall : data.HeroSoulInfo->HallList)
    for (const SoulHeroInfo& soul : hall.HeroList) levels += soul.Level;
  return levels;
}

// A fellow has awakened the souls of his team, as far as his level goes.
void makeUpSouls(World&, Player& fellow) {
  // Each hero gets a hall entry of his own, even where two share a country; soulLevelsOf adds up
  // all halls, so the sum is the same. At level 60 a soul gets a level from 1 to 10.
  if (!isOpenFor(fellow, EFuncType::HeroSoul)) return;
  Random luck = fellowLuck(fellow.id(), "souls");
  for (const HeroInfo& hero : fellow.data.HeroList)
    fellow.data.HeroSoulInfo.edit().HallList.push_back(
        {needRow(mxHeroTable.getRecord(hero.key())).country, {{hero.key(), luck.range(1, fellow.level() / 6)}}});
}

// Those by a value. The arena has its ladder.
struct Ranking {
  // A line in kRankings is enough for a kind to be timed by noteRankTimes and ranked by
  // rankBoardOf.
  int kind;
  double (*valueOf)(const GameData& data);
};
constexpr Ranking kRankings[] = {
    {ERankType::RoleLevel, [](const GameData& data) { return double(data.RoleBaseInfo->Level); }},
    {ERankType::Force, [](const GameData& data) { return double(data.ForceInfo->LevelId); }},
    {ERankType::Idle, [](const GameData& data) { return double(data.IdleInfo->LevelId); }},
    {ERankType::Pata, [](const GameData& data) { return double(data.PataInfo->Level); }},
    {ERankType::FV, [](const GameData& data) { return data.RoleBaseInfo->FV; }},
    {ERankType::HeroSoul, soulLevelsOf},
};

// ---- Since when a player has his values ----

struct RankTimes {
  // The value is kept beside its time so that noteRankTimes can see whether it has changed.
  static constexpr std::string_view kName = "rankTimes";
  struct Since {
    double value{}, time{};
    FIELDS(value, time)
  };
  std::map<int, Since> byKind;
  FIELDS(byKind)
};

void noteRankTimes(Player& player) {
  for (const auto& [kind, valueOf] : kRankings)
    if (auto& since = player.state<RankTimes>().byKind[kind]; since.value != valueOf(player.data))
      since = {valueOf(player.data), std::floor(calendarTime())};
}

double rankTimeOf(const Player& who, int kind) {
  // Fellows have no times on record. Theirs fall within the day before today began, and so move
  // along with the calendar.
  if (who.isFellow()) return startOf(today()) - fellowLuck(who.id(), "ranked", kind).range(1, int(kSecondsPerDay));
  // The player is const here, so the map can't add a missing kind as [] would; one not yet noted
  // has the time 0.
  const auto& times = who.state<RankTimes>().byKind;
  return times.contains(kind) ? times.at(kind).time : 0;
}

// ---- Boards ----

RankBoard rankBoardOf(World& world, const Player& player, int kind, size_t count) {
  // `count` may be SIZE_MAX, which doesn't fit into an int, so it is cut to kRanksShown first.
  if (kind == ERankType::Arena)
    return {kind, arenaTop(world, player.serverId, int(std::min(count, kRanksShown))), arenaPlaceOf(world, player)};
  const Ranking* const ranking = std::ranges::find(kRankings, kind, &Ranking::kind);
  refuseIf(ranking == std::end(kRankings), ERefusal::IllegalRequest);
  // Scores everybody on the server, whatever `count` is, so the player learns his place even when
  // he stands below the part that is shown.
  const Leaderboard board(world, player.serverId, [&](const Player& who) {
    return BoardScore(ranking->valueOf(who.data), rankTimeOf(who, kind));
  });
  return {kind, board.top(count), board.placeOf(player.id())};
}

RankBoard wholeBoardOf(World& world, const Player& player, int kind) {
  return rankBoardOf(world, player, kind, SIZE_MAX);
}

// What the awards go by: in the campaign, whole chapters.
double passValueOf(int kind, const RankDetail& entry) {
  if (kind != ERankType::Force) return entry.RankData.Value;
  // The stage's number holds its chapter in front of the last four digits: 30012 belongs to
  // chapter 3. If it is that chapter's last stage the value is 3, otherwise 2, as the chapter
  // isn't finished yet.
  const int stage = int(entry.RankData.Value), chapter = stage / 10'000;
  return stage == mxForceLevelTable.getLastId(chapter) ? chapter : chapter - 1;
}

// Each names the last of those on the whole board who have come so far. The fellows were far ahead before anybody came:
// by them, the goals fall due one after another, over the server's first weeks.
std::vector<ReachAward> reachAwardsOf(World& world, const Player& player, const RankBoard& board) {
  constexpr int kDaysOfGoals = 28;
  const auto goals = mxRankAwardTable.getRecords(board.RankType);
  // The opening day itself counts as day 1.
  const int age = today() - world.openingDay(player.serverId) + 1;
  std::vector<ReachAward> awards;
  for (const RankAwardRow& goal : goals) {
    awards.push_back({goal.id, {}});
    // The goal just added is number ssize(awards). With 7 goals, the first is due on day 4, as 4 *
    // 7 reaches 28 * 1, and the seventh on day 28. Multiplying instead of dividing keeps it in
    // whole numbers.
    const bool isDue = age * std::ssize(goals) >= kDaysOfGoals * std::ssize(awards);
    for (const RankDetail& entry : board.RankList)
      if ((isDue || !isFellowId(entry.RoleBaseInfo.RoleId)) && passValueOf(board.RankType, entry) >= goal.value)
        awards.back().RoleBaseInfo = entry.RoleBaseInfo;
  }
  return awards;
}

// The highest goal that somebody has reached.
double goalReached(World& world, const Player& player, const RankBoard& board) {
  // Takes the largest value, whatever order the goals stand in; 0 means that none is reached.
  double reached = 0;
  for (const ReachAward& award : reachAwardsOf(world, player, board))
    if (award.RoleBaseInfo)
      reached = std::max(reached, double(knownRow(mxRankAwardTable.getRecord(board.RankType, award.AwardId)).value));
  return reached;
}

struct RankReq {
  int RankType{}, AwardId{};
  FIELDS(RankType, AwardId)
};

json::object tellLeaders(World& world, Player& player) {
  std::vector<RankTop> tops;
  for (const int kind : kRankBoards) {
    const RankBoard board = wholeBoardOf(world, player, kind);
    // A board without entries is left out, as front() needs at least one.
    if (!board.RankList.empty()) tops.push_back({kind, board.RankList.front(), goalReached(world, player, board)});
  }
  return {{"RankTopList", toJson(tops)}};
}

json::object tellBoard(World& world, Player& player, const RankReq& request) {
  return recordOf(toJson(rankBoardOf(world, player, request.RankType, kRanksShown)));
}

// ---- Awards ----

json::object tellReachAwards(World& world, Player& player, const RankReq& request) {
  return {{"RankType", request.RankType},
          {"RankAwardList", toJson(reachAwardsOf(world, player, wholeBoardOf(world, player, request.RankType)))}};
}

void takeReachAward(World& world, Player& player, const RankReq& request) {
  needOpen(player, EFuncType::Rank);
  // A board for which funcOfRank gives 0 needs no unlocking beyond that of the rankings.
  if (const int func = funcOfRank(request.RankType)) needOpen(player, EFuncType(func));
  // Whether the goal is reached is worked out anew from the board at the moment of taking. It
  // needn't be the player himself who reached it.
  const std::vector<ReachAward> awards = reachAwardsOf(world, player, wholeBoardOf(world, player, request.RankType));
  const ReachAward& award = needRow(findIn(awards, request.AwardId, &ReachAward::AwardId), ERefusal::IllegalRequest);
  refuseIf(!award.RoleBaseInfo, ERefusal::NotReached);

  std::vector<RankAwardState>& taken = player.data.RankAwardInfo.edit().RankAward;
  // What has been taken is noted by board and award id; the board's entry is added with its first
  // claim. This stands before the award, so that nothing is handed out unless the claim has gone
  // through.
  claimOnce(findOrAdd(taken, {request.RankType, {}}, &RankAwardState::RankType).GainList, request.AwardId);
  player.award(needRow(mxRankAwardTable.getRecord(request.RankType, request.AwardId)).awardList);
}
}  // namespace

extern const Feature rankFeature{.rules = {{"GS_Rank_Top_Req", rule(tellLeaders)},
                                           {"GS_Rank_List_Req", rule(tellBoard)},
                                           {"GS_Rank_ReachAward_Req", rule(tellReachAwards)},
                                           {"GS_Rank_Award_Req", rule(takeReachAward), {"RankAwardInfo"}}},
                                 .review = noteRankTimes,
                                 .makeUp = makeUpSouls};
