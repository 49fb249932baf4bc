// The merge puzzle. The client plays it; the server keeps the board, and counts the best score for the targets. A
// player's record outlasts the event, and his friends' are ranked with it.
#include "practice/games/puzzle.h"

#include "engine/lists.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/games/fusion_tables.h"
#include "practice/boards.h"
#include "practice/events/schedule.h"
#include "practice/fellows.h"
#include "practice/luck.h"
#include "practice/social/friends.h"

namespace {
FusionInfo& puzzleOf(Player& player) {
  if (!player.data.OperateInfo->FusionInfo) throw Refusal{ERefusal::NotOpenNow, "GS_Operate_Data_Req"};
  return player.data.OperateInfo.edit().FusionInfo.edit();
}

// An event that is over stays until the next begins: a game under way can still be played and saved.
bool keepPuzzle(World& world, Player& player) {
  const std::vector<EventRun> runs = eventRuns(world, player.serverId, "Fusion");
  PuzzleGame& game = player.state<PuzzleGame>();
  const FusionInfo& last = *player.data.OperateInfo->FusionInfo;
  if (runs.empty() ? !game.counts : runs.front().base.UUID == last.BaseInfo.UUID) return false;

  mailEventAwards(world, player, EOperateType::Fusion, unclaimedAwards(last.FusionBase.TargetList));
  game.counts = !runs.empty();
  if (runs.empty()) {
    puzzleOf(player).FusionBase.TargetList.clear();
    return true;
  }
  auto fresh = fromJson<FusionInfo>(*runs.front().event);
  fresh.BaseInfo = runs.front().base;
  fresh.FusionBase.HistoryScore = last.FusionBase.HistoryScore;
  fresh.FusionBase.Luck = FusionMoves::drawLuck(commonRandom());
  player.data.OperateInfo.edit().FusionInfo.set(std::move(fresh));
  game.board.clear();
  return true;
}

json::object tellPuzzle(Player& player) { return {{"FusionInfo", toJson(puzzleOf(player))}}; }

json::object loadPuzzle(Player& player) {
  json::object answer = tellPuzzle(player);
  answer["Data"] = toJson(player.state<PuzzleGame>().board);
  return answer;
}

struct PuzzleSaveReq {
  int BestScore{}, Score{}, Clean{};
  FusionBoard::Saved Data;  // empty when the game is over
  FusionMoves Moves;        // since the last save, or the deal
  FIELDS(BestScore, Score, Clean, Data, Moves)
};
bool canBePlayed(const PuzzleSaveReq& save) {
  const FusionBoard board(save.Data);
  const size_t pieces = FusionBoard::spots().size();
  const bool isWhole = save.Data.size() == pieces && board.saved().size() == pieces && board.score() == save.Score;
  const int mostCharges = kFusionBaseTable->cleanBase + int(kFusionBaseTable->cleanScore.size());
  return (save.Data.empty() || isWhole) && save.Score >= 0 && save.BestScore >= save.Score &&
         save.BestScore <= int(pieces) * mxFusionTable.records.back().score && save.Clean >= 0 &&
         save.Clean <= mostCharges;
}
// The luck with which the game goes on, if the moves lead from that board to what is saved.
std::optional<int> luckAfter(const PuzzleSaveReq& save, const FusionBoard::Saved& from, FusionScores scores) {
  FusionBoard board(from);
  const bool isExplained = save.Moves.playOn(board, scores) && (save.Data.empty() || board.saved() == save.Data) &&
                           board.score() == save.Score && save.BestScore <= scores.BestScore &&
                           save.Clean <= scores.Clean;
  return isExplained ? std::optional(scores.Luck) : std::nullopt;
}

json::object savePuzzle(Player& player, const PuzzleSaveReq& save) {
  FusionScores& scores = puzzleOf(player).FusionBase;
  refuseIf(!canBePlayed(save), ERefusal::IllegalRequest);
  PuzzleGame& game = player.state<PuzzleGame>();
  FusionScores ofNewGame;
  ofNewGame.Clean = kFusionBaseTable->cleanBase;
  ofNewGame.Luck = scores.Luck;
  std::optional<int> luck = luckAfter(save, {}, ofNewGame);
  if (luck) game.isDoubtful = false;
  if (!luck && !game.board.empty()) luck = luckAfter(save, game.board, scores);
  if (!luck) game.isDoubtful = true;
  scores.Luck = luck.value_or(scores.Luck);
  game.board = FusionBoard(save.Data).saved();
  scores.BestScore = save.BestScore;
  scores.Score = save.Score;
  scores.Clean = save.Clean;
  if (game.isDoubtful) return tellPuzzle(player);
  scores.HistoryScore = std::max(scores.HistoryScore, save.BestScore);
  if (game.counts) scores.ActScore = std::max(scores.ActScore, save.BestScore);
  reachTargets(scores.TargetList, scores.ActScore);
  return tellPuzzle(player);
}

struct PuzzleAwardReq {
  double Target{};
  FIELDS(Target)
};
json::object takePuzzleAward(Player& player, const PuzzleAwardReq& request) {
  std::vector<TargetEntry>& targets = puzzleOf(player).FusionBase.TargetList;
  const auto target = findIn(targets, request.Target, &TargetEntry::Target);
  refuseIf(!target, ERefusal::IllegalRequest);
  claimTarget(player, *target);
  return tellPuzzle(player);
}

BoardScore puzzleRecordOf(const Player& who) {
  if (!who.isFellow()) return who.data.OperateInfo->FusionInfo->FusionBase.HistoryScore;
  const int skill = fellowLuck(who.id(), "puzzle").range(12, 150);
  return 10 * skill * skill;
}
json::object rankPuzzleFriends(World& world, Player& player) {
  std::vector<const Player*> company{&player};
  for (const long long id : friendIdsOf(player)) company.push_back(&world.get(id));
  return {{"RankList", toJson(Leaderboard(company, puzzleRecordOf).top(company.size()))}};
}
}  // namespace

extern const Feature puzzleFeature{.rules = {{"GS_Operate_FusionData_Req", rule(loadPuzzle)},
                                             {"GS_Operate_FusionUpdate_Req", rule(savePuzzle)},
                                             {"GS_Operate_FusionAward_Req", rule(takePuzzleAward)},
                                             {"GS_Operate_FusionFriendsRank_Req", rule(rankPuzzleFriends)}},
                                   .passTime = keepPuzzle};
