// The vote on portraits. A season is a month of three rounds; the favourite of each is unlocked when the month is over.
// The fellows' votes lie so close together that a player's own may decide.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/hero/look_tables.h"
#include "practice/events/schedule.h"
#include "practice/fellows.h"
#include "practice/owned.h"

namespace {
// Holds a monthly vote of which only the players' votes are stored, per server in CastVotes and
// per player in OwnVotes. Rounds, candidates, the fellows' votes and past winners are worked out
// anew on each request, so seeds, constants and the cast votes of past months must stay as they
// are, or history changes. castVote checks against that picture and then writes both records. When
// the month turns, turnVoteDay mails unclaimed chests and clears the player's record.
constexpr int kVoteRounds = 3, kArtsARound = 3, kVoteRoundDays = 10;
const std::vector<Award> kVoteChest{diamonds(50)};

struct CastVotes {
  static constexpr std::string_view kName = "castVotes";
  std::map<int, std::map<int, int>> byRound;  // by voteKey and hero
  FIELDS(byRound)
};
struct OwnVotes {
  static constexpr std::string_view kName = "ownVotes";
  int month{};
  bool isTold{};
  std::map<int, int> heroByRound;
  std::vector<int> chestsTaken;
  FIELDS(month, isTold, heroByRound, chestsTaken)
};
// The round takes the last digit, so it must stay below 10: month 202405 and round 2 give 2024052.
int voteKey(Day season, int round) { return monthOf(season) * 10 + round; }

std::vector<int> artsToWin() {
  std::vector<int> heroes;
  for (const HeroAvatarRow& avatar : mxHeroAvatarTable.records)
    if (avatar.heroArtExist == 1) heroes.push_back(avatar.avatarId);
  return heroes;
}

// The heroes of a round come from all over the list, and so from several countries.
std::vector<VoteRound> voteRoundsOf(World& world, int serverId, Day season, const std::vector<int>& heroes) {
  const int arts = std::min(kArtsARound, int(heroes.size()));
  // Each art has its own stretch of the list: 20 heroes and 3 arts make stretches of 6. There are
  // never more rounds than a stretch is long, so no hero stands in two rounds of a season. Without
  // heroes there are no rounds.
  const int stride = int(heroes.size()) / std::max(arts, 1), rounds = std::min(kVoteRounds, stride);
  const auto& cast = world.peek<CastVotes>(serverId).byRound;
  std::vector<VoteRound> list;
  for (int number = 1; number <= rounds; ++number) {
    const Day first = season + (number - 1) * kVoteRoundDays;
    // The third round takes what the month has beyond 20 days: 11 days in a month of 31, 8 in one
    // of 28.
    const Day end = number == kVoteRounds ? firstOfNextMonth(season) : first + kVoteRoundDays;
    VoteRound& round = list.emplace_back(VoteRound{number, startOf(first), startOf(end), 0, 0, {}});
    const double passed = std::clamp((calendarTime() - round.StartTm) / (round.EndTm - round.StartTm), 0.0, 1.0);
    // The same seed and the same order of draws give the same votes at every call; one more draw
    // in between could change past winners.
    Random luck = fellowLuck(fellowId(serverId, number), "vote", season);
    const int turnout = luck.range(300, 900);
    for (int place = 0; place < arts; ++place) {
      const int hero = heroes[size_t(place * stride + (number + monthOf(season)) % stride)];
      // The fellows' votes grow with the time passed: half way, 600 and 2 give 301. Players' votes
      // are added whole.
      int votes = int(passed * (turnout + luck.range(0, 3)));
      if (const auto found = cast.find(voteKey(season, number)); found != cast.end() && found->second.contains(hero))
        votes += found->second.at(hero);
      round.ArtList.push_back({hero, votes});
    }
  }
  return list;
}

// The first season was the month before the server opened.
ArtVote artVoteOf(World& world, const Player& player) {
  ArtVote vote;
  vote.State = 1;
  std::vector<int> heroes = artsToWin();
  // A server opened on 15 May starts at 1 April, so it has a finished season to show from its
  // first day on.
  Day season = firstOfMonth(firstOfMonth(world.openingDay(player.serverId)) - 1);
  for (; season < firstOfMonth(today()) && !heroes.empty(); season = firstOfNextMonth(season)) {
    VoteSeason& past = vote.VoteHistory.emplace_back(VoteSeason{int(vote.VoteHistory.size()) + 1, {}});
    // These rounds are over, so their counts are final. In a tie the art listed first wins.
    for (const VoteRound& round : voteRoundsOf(world, player.serverId, season, heroes))
      past.ArtList.push_back(std::ranges::max(round.ArtList, {}, &VotedArt::VoteCount).AvatarId);
    // A winner leaves the list before the next season is laid out and is not up for a vote again.
    for (const int winner : past.ArtList) std::erase(heroes, winner);
  }
  vote.RoundList = voteRoundsOf(world, player.serverId, season, heroes);
  const OwnVotes& own = player.state<OwnVotes>();
  for (VoteRound& round : vote.RoundList) {
    if (!own.heroByRound.contains(round.Round)) continue;
    round.VoteId = own.heroByRound.at(round.Round);
    // The chest is open as soon as he has voted, whoever wins.
    round.AwardState = contains(own.chestsTaken, round.Round) ? ECommonState::END : ECommonState::YES;
  }
  return vote;
}

json::object tellArtVote(World& world, Player& player) { return {{"ArtVote", toJson(artVoteOf(world, player))}}; }

struct VoteReq {
  int Round{}, AvatarId{};
  FIELDS(Round, AvatarId)
};
json::object castVote(World& world, Player& player, const VoteReq& request) {
  needOpen(player, EFuncType::ArtVote);
  const std::vector<VoteRound> rounds = artVoteOf(world, player).RoundList;
  const auto round = findIn(rounds, request.Round, &VoteRound::Round);
  refuseIf(!round || !round->isRunning(calendarTime()), ERefusal::NotOpenNow);
  refuseIf(!contains(round->ArtList, request.AvatarId, &VotedArt::AvatarId), ERefusal::IllegalRequest);
  // emplace leaves an earlier vote as it is and reports it, so a player has one vote a round and
  // the server's count below is raised once for it.
  refuseIf(!player.state<OwnVotes>().heroByRound.emplace(request.Round, request.AvatarId).second,
           ERefusal::AlreadyTaken);
  ++world.shared<CastVotes>(player.serverId).byRound[voteKey(today(), request.Round)][request.AvatarId];
  return tellArtVote(world, player);
}

json::object takeVoteChest(World& world, Player& player, const VoteReq& request) {
  OwnVotes& own = player.state<OwnVotes>();
  refuseIf(!own.heroByRound.contains(request.Round), ERefusal::NotReached);
  claimOnce(own.chestsTaken, request.Round);
  player.award(kVoteChest);
  return tellArtVote(world, player);
}

// The vote is no part of his state: his client has to be told to ask, once it is open to him.
void tellOfArtVote(World& world, Player& player) {
  if (!world.isOnline(player.id()) || !isOpenFor(player, EFuncType::ArtVote)) return;
  if (!std::exchange(player.state<OwnVotes>().isTold, true)) world.sync(player.id(), "GS_Activity_ArtVoteData_Req");
}
void forgetVoteTold(Player& player) { player.state<OwnVotes>().isTold = false; }

void turnVoteDay(World& world, Player& player) {
  OwnVotes& own = player.state<OwnVotes>();
  // A new player, whose month is still 0, passes here too, with nothing to mail.
  if (std::exchange(own.month, monthOf(today())) == monthOf(today())) return;
  // Chests are taken only for rounds he voted in, so this does not fall below zero: 3 votes and 1
  // chest taken leave 2 to mail.
  const size_t untaken = own.heroByRound.size() - own.chestsTaken.size();
  mailEventAwards(world, player, EOperateType::ArtVote, std::vector(untaken, kVoteChest.front()));
  own.heroByRound.clear();
  own.chestsTaken.clear();
  own.isTold = false;
}
}  // namespace

extern const Feature artVoteFeature{.rules = {{"GS_Activity_ArtVoteData_Req", rule(tellArtVote)},
                                              {"GS_Activity_ArtVoteVote_Req", rule(castVote)},
                                              {"GS_Activity_ArtVoteAward_Req", rule(takeVoteChest)}},
                                    .begin = turnVoteDay,
                                    .newDay = turnVoteDay,
                                    .arrive = forgetVoteTold,
                                    .review = tellOfArtVote};
