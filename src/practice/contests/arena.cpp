// The arena: whoever beats a better player takes his rank, and every day pays the ranks.
#include <algorithm>
#include <cmath>
#include <set>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/arena_tables.h"
#include "practice/contests/contest.h"
#include "practice/contests/ladder.h"
#include "practice/fellows.h"
#include "practice/fights.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/social/mail.h"
#include "practice/teams.h"

namespace {
constexpr int kArenaOpponents = 5, kArenaMail = 3;
constexpr int kTopRanks = 10;              // defended harder than others
constexpr int kArenaClosingHour = 24 - 8;  // where the client's countdown ends

// Kept with each player. tellDefender() sets hasNews after an attack on him, and
// listArenaRecords() clears it when he reads the list.
struct ArenaDiary {
  static constexpr std::string_view kName = "arenaDiary";
  std::vector<ArenaRecord> records;
  bool hasNews{};
  FIELDS(records, hasNews)
};

// A newcomer begins some way below those who are as strong as he is, in the place of a fellow.
void joinArena(World& world, Player& player) {
  auto& ladder = world.shared<ArenaLadder>(player.serverId);
  const int last = ladder.append(player.id());
  // With fellow number 100 he aims at rank 250. If real players hold 250 and 251 he takes 252, and
  // at worst he stays last, where the ladder has just put him.
  int rank = std::min(last, fellowNumberNear(world, player.serverId, player.data.RoleBaseInfo->FV) * 2 + 50);
  while (rank < last && !isFellowId(ladder.holder(player.serverId, rank))) ++rank;
  ladder.exchange(player.serverId, rank, last);
  ArenaInfo& info = player.data.ArenaInfo.edit();
  // BestRank starts here too, so that awardBestRank() pays only for what he climbs from now on.
  info.Rank = info.BestRank = rank;
}

// The way in for visits, lists, challenges, sweeps and purchases. Rank 0 means that he is not on
// the ladder yet; he joins before his info is handed out, so callers find a real rank in it.
ArenaInfo& arenaOf(World& world, Player& player) {
  needOpen(player, EFuncType::Arena);
  if (world.peek<ArenaLadder>(player.serverId).rankOf(player.id()) == 0) joinArena(world, player);
  return player.data.ArenaInfo.edit();
}

void visitArena(World& world, Player& player) {
  arenaOf(world, player);
  if (player.state<ArenaDiary>().hasNews) world.sync(player.id(), "GS_Arena_RecordList_Req");
}

// ---- Opponents ----
// Some way up, and at least to those who are as strong as he is.
int bestRankInReach(World& world, const Player& player) {
  // From rank 100 the first bound is 100 - 40 = 60. If fellow number 50 is as strong as he is, the
  // second is 45, and the better one, 45, counts. Below rank 25 the step is at least 10 places,
  // and nothing goes above rank 1.
  const int rank = player.data.ArenaInfo->Rank;
  const int equals = fellowNumberNear(world, player.serverId, player.data.RoleBaseInfo->FV);
  return std::max(1, std::min(rank - std::max(10, rank * 2 / 5), equals * 9 / 10));
}

// The tutorial leads a newcomer to the first of the list: he should win his first fight.
int bestRankToOffer(World& world, const Player& player) {
  constexpr double clearlyWeaker = 0.75;
  const int reach = bestRankInReach(world, player), own = player.data.ArenaInfo->Rank;
  if (player.data.ArenaInfo->FightCount > 0) return reach;
  const int weaker = fellowNumberNear(world, player.serverId, player.data.RoleBaseInfo->FV * clearlyWeaker);
  // Never better than reach, or challengedTeam() would refuse the very opponent that was offered.
  // With reach 90, own rank 250 and a weaker fellow at 130, the list begins at 130.
  return std::max(reach, std::min(weaker, own - 2 * kArenaOpponents));
}

// Four above him, spread over his reach, and the rest below. A real player goes before a fellow; the nearer two and the
// first below are the weakest of some, so that there is somebody to beat, at the very top too.
std::set<int> offeredRanks(World& world, int serverId, int rank, int best) {
  const auto& ladder = world.peek<ArenaLadder>(serverId);
  const auto powerOf = [&](int other) { return world.get(ladder.holder(serverId, other)).data.RoleBaseInfo->FV; };
  // Returns the first real player between the two ranks. Only where there is none does it draw at
  // random and keep the weakest, so draws must be at least 1.
  const auto choose = [&](int best, int worst, int draws) {
    for (int other = best; other <= worst; ++other)
      if (!isFellowId(ladder.holder(serverId, other))) return other;
    std::vector<int> drawn;
    for (; draws > 0; --draws) drawn.push_back(commonRandom().range(best, worst));
    return *std::ranges::min_element(drawn, {}, powerOf);
  };
  std::set<int> ranks;
  // The reach is cut into four slices: rank 100 with best 60 gives 60 to 69, 70 to 79, 80 to 89
  // and 90 to 99. Near the top some slices are empty and are passed over: rank 3 with best 1
  // leaves only ranks 1 and 2.
  const int reach = rank - best, above = kArenaOpponents - 1;
  for (int part = 0; part < above; ++part)
    if (const int from = best + reach * part / above, to = best + reach * (part + 1) / above; from < to)
      ranks.insert(choose(from, to - 1, part < above / 2 ? 1 : 5));
  if (const int to = rank + 4; to <= ladder.size()) ranks.insert(choose(rank + 1, to, 1));
  // Fills up to five with the ranks right below his. The set drops those chosen already and keeps
  // the best rank first; near the end of the ladder there may be fewer than five.
  for (int below = rank + 1; std::ssize(ranks) < kArenaOpponents && below <= ladder.size(); ++below)
    ranks.insert(below);
  return ranks;
}

json::object listArenaOpponents(World& world, Player& player) {
  // Comes first: it may put him on the ladder, and bestRankToOffer() reads the rank that this
  // sets.
  const int own = arenaOf(world, player).Rank;
  const auto& ladder = world.peek<ArenaLadder>(player.serverId);
  std::vector<ArenaOpponent> opponents;
  for (const int rank : offeredRanks(world, player.serverId, own, bestRankToOffer(world, player)))
    opponents.push_back({rank, *world.get(ladder.holder(player.serverId, rank)).data.RoleBaseInfo});
  return {{"PlayerList", toJson(opponents)}};
}

// ---- Fights ----
struct ChallengeReq {
  long long PlayerId{};
  int Rank{};
  FIELDS(PlayerId, Rank)
};

// Checks a challenge for both the preview and the start. The client names the player and the rank
// that he saw: if somebody else holds that rank now, or it has gone out of reach, the refusal
// carries the request for a new list.
BattleTeam challengedTeam(World& world, Player& player, const ChallengeReq& request) {
  const ArenaInfo& info = arenaOf(world, player);
  needAttempt(info);
  refuseIf(request.PlayerId == player.id(), ERefusal::IllegalRequest);
  if (world.peek<ArenaLadder>(player.serverId).holder(player.serverId, request.Rank) != request.PlayerId ||
      request.Rank < bestRankInReach(world, player))
    throw Refusal{ERefusal::RankChanged, "GS_Arena_CombatList_Req"};
  return teamOfRival(world.get(request.PlayerId), request.Rank <= kTopRanks ? 0.92 : 1.15);
}

json::object previewChallenge(World& world, Player& player, const ChallengeReq& request) {
  previewFight(player, challengedTeam(world, player, request));
  return toJson(request).as_object();
}

// Who leaves the fight has used the attempt all the same.
json::object startChallenge(World& world, Player& player, const ChallengeReq& request) {
  const BattleTeam rivals = challengedTeam(world, player, request);
  // Taken only after challengedTeam() has accepted the rival, and before the fight is opened.
  takeAttempt(player.data.ArenaInfo.edit());
  return openFight(player, EFuncType::Arena, toJson(request).as_object(), {rivals});
}

// Shared by real fights and sweeps. It counts for the task and pays the win or the defeat, but
// does not touch CombatCount: takeAttempt() has done that already.
void countArenaFight(Player& player, bool won) {
  ArenaInfo& info = player.data.ArenaInfo.edit();
  ++info.FightCount;
  player.did(ETaskType::ArenaFight);
  player.award(won ? kArenaBaseTable->winAwardList : kArenaBaseTable->failAwardList);
}

// Each rank that he holds for the first time pays what its band says.
void awardBestRank(Player& player) {
  ArenaInfo& info = player.data.ArenaInfo.edit();
  if (info.Rank >= info.BestRank) return;
  const auto& bands = mxArenaBestRankAwardTable.records;
  double prize = 0;
  // Going from best rank 50 to 47 pays for 47, 48 and 49. Each takes the last band that begins at
  // or before it: with bands at 1, 11 and 51, all three use the one at 11. This needs the table
  // sorted by rank.
  for (int rank = info.Rank; rank < info.BestRank; ++rank)
    if (const auto next = std::ranges::upper_bound(bands, rank, {}, &ArenaBestRankAwardRow::rank);
        next != bands.begin())
      prize += std::prev(next)->diamond;
  info.BestRank = info.Rank;
  // Bands may pay fractions, so the sum is rounded only at the end, and a new best brings at least
  // one diamond.
  player.award({diamonds(std::max(1.0, std::round(prize)))});
}

void tellDefender(World& world, long long roleId, ArenaRecord record) {
  if (isFellowId(roleId)) return;
  Player& defender = world.edit(roleId);
  // Read before the record is moved away two lines below.
  defender.data.ArenaInfo.edit().Rank = record.Rank;
  defender.state<ArenaDiary>().hasNews = true;
  noteDown(defender.state<ArenaDiary>().records, std::move(record));
  world.sync(roleId, "GS_Arena_Data_Req");
}

// Either of the two may have moved during the battle: the ranks that they hold now are what is exchanged.
void settleChallenge(World& world, Player& player, long long rivalId, bool won) {
  auto& ladder = world.shared<ArenaLadder>(player.serverId);
  const int own = ladder.rankOf(player.id()), theirs = ladder.rankOf(rivalId);
  // A win from 120 against 80 is a rise of 40: he goes to 80 and the rival to 120. If the rival
  // has meanwhile dropped below him the rise is 0: the win still counts, but no rank changes
  // hands.
  const int rise = won ? std::max(own - theirs, 0) : 0;
  if (rise > 0) {
    ladder.exchange(player.serverId, own, theirs);
    // Whom they may challenge has changed with their ranks.
    for (const long long moved : {player.id(), rivalId}) world.sync(moved, "GS_Arena_CombatList_Req");
  }
  // Written after a defeat too, as others may have moved him since the start. It must come before
  // awardBestRank(), which compares this rank with the best.
  player.data.ArenaInfo.edit().Rank = own - rise;
  countArenaFight(player, won);
  awardBestRank(player);

  // Both records carry the same fight id, by which showArenaBattle() finds the one report for
  // either side.
  const Json battle(openedFightId(player));
  const double now = std::floor(calendarTime());
  noteDown(player.state<ArenaDiary>().records,
           {battle, *world.get(rivalId).data.RoleBaseInfo, now, won, own - rise, rise, EFightType::Fight});
  // The same battle seen from the other side: result and rise are turned round, and the rank is
  // where he stands after the exchange.
  tellDefender(world, rivalId,
               {battle, *player.data.RoleBaseInfo, now, !won, theirs + rise, -rise, EFightType::Defend});
}

json::object endChallenge(World& world, Player& player, const Json& report) {
  return closeFight(player, EFuncType::Arena, report, [&](int result) {
    settleChallenge(world, player, fromJson<ChallengeReq>(report).PlayerId, result >= EBattleResult::Win1);
  });
}

// A sweep counts and pays as a won fight, without a battle, a record or a change of rank.
void sweepArena(World& world, Player& player) {
  ArenaInfo& info = arenaOf(world, player);
  takeAttempt(info);
  // In the last place there is nobody below him whom he could be taken to beat.
  refuseIf(info.Rank >= world.peek<ArenaLadder>(player.serverId).size(), ERefusal::NotReached);
  countArenaFight(player, true);
}

void buyArenaFights(World& world, Player& player, const BuyFightsReq& request) {
  // The limit is for the day: with 5 allowed and 3 bought he may buy 2 more, until renewAttempts()
  // sets BuyCombat back to 0.
  buyAttempts(player, arenaOf(world, player), request.Count, vipOf(player).arenaBuy, kArenaBaseTable->buyDiamond);
}

// ---- Records ----
json::object listArenaRecords(Player& player) {
  player.state<ArenaDiary>().hasNews = false;
  return {{"RecordList", toJson(player.state<ArenaDiary>().records)}};
}

// A defender sees the battle from his side.
json::object showArenaBattle(World& world, Player& player, const Json& request) {
  const auto& records = player.state<ArenaDiary>().records;
  // Searched among his own records only, so a player cannot ask for a battle in which he had no
  // part.
  const auto record = findIn(records, at(request, "UUID"), &ArenaRecord::UUID);
  refuseIf(!record, ERefusal::IllegalRequest);
  Json report = keptReport(world, textOf(record->UUID));
  refuseIf(report.is_null(), ERefusal::Expired);
  if (record->FightType == EFightType::Defend) {
    json::object& sides = report.as_object();
    sides.at("Self").swap(sides.at("Enemy"));
    // The report tells the attacker's result. The defender's comes from his own record, where it
    // was stored already turned round.
    sides["Result"] = int(record->Result != 0 ? EBattleResult::Win1 : EBattleResult::Fail);
  }
  return {{"ResultInfo", std::move(report)}};
}

// ---- Days ----
void newArenaDay(Player& player) { renewAttempts(player.data.ArenaInfo.edit(), kArenaBaseTable->dailyCombatNum); }

// Called with the closing hour of the feature, not at midnight. Each player is paid for the rank
// that he holds on the ladder at that moment; a rank without a row in the table brings no mail.
void payArenaRanks(World& world, int serverId, Day) {
  for (const Player* player : world.players(serverId)) {
    const int rank = world.peek<ArenaLadder>(serverId).rankOf(player->id());
    if (const ArenaDailyAwardRow* const band = mxArenaDailyAwardTable.getRecord(rank))
      sendMail(world, player->id(),
               {.temp = kArenaMail, .params = {numText(rank)}, .awards = {coins(EMoneyType::Arena, band->rankMoney)}});
  }
}
}  // namespace

// newArenaDay serves as begin and as newDay, so a new player has his attempts from the start.
extern const Feature arenaFeature{.rules = {{"GS_Arena_Data_Req", rule(visitArena), {"ArenaInfo"}},
                                            {"GS_Arena_CombatList_Req", rule(listArenaOpponents), {"ArenaInfo"}},
                                            {"GS_Arena_FightPreview_Req", rule(previewChallenge), {"EnemyTeam"}},
                                            {"GS_Arena_FightStart_Req", rule(startChallenge)},
                                            {"GS_Arena_FightResult_Req", endChallenge, {"ArenaInfo"}},
                                            {"GS_Arena_SaoDang_Req", rule(sweepArena), {"ArenaInfo"}},
                                            {"GS_Arena_BuyCombat_Req", rule(buyArenaFights), {"ArenaInfo"}},
                                            {"GS_Arena_RecordList_Req", rule(listArenaRecords)},
                                            {"GS_Arena_BattleResult_Req", showArenaBattle}},
                                  .func = EFuncType::Arena,
                                  .begin = newArenaDay,
                                  .newDay = newArenaDay,
                                  .closeDay = payArenaRanks,
                                  .closingHour = kArenaClosingHour};
