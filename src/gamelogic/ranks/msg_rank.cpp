/*
 * Sends the requests of the rankings and takes in their answers. Top players and boards go into
 * `kRankHandler` first; then a window opens that reads them from there, or an event tells the open
 * ones to redraw. The list of reach awards isn't kept but handed straight to its window.
 */
#include "gamelogic/ranks/msg_rank.h"

#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/ranks/screens.h"

void GS_Rank_Top_Req(bool open) {
  if (open)
    send("GS_Rank_Top_Req", {}, {{"open", true}});
  else
    sendQuietly("GS_Rank_Top_Req");
}
void GS_Rank_List_Req(int rankType, bool open) { send("GS_Rank_List_Req", {{"RankType", rankType}}, {{"open", open}}); }
void GS_Rank_ReachAward_Req(int rankType) { send("GS_Rank_ReachAward_Req", {{"RankType", rankType}}); }
void GS_Rank_Award_Req(int rankType, int awardId) {
  send("GS_Rank_Award_Req", {{"RankType", rankType}, {"AwardId", awardId}});
}

namespace {
void takeTops(const Answer& answer) { answer["RankTopList"].into(g_Self->kRankHandler->RankTopList); }

// The kind is checked before the handler sees the board: kinds run from 1 to `MaxNum`, and a board
// outside them is logged and dropped with false.
bool takeRankBoard(const Answer& answer) {
  const auto board = fromJson<RankBoard>(answer.record);
  if (board.RankType < 1 || board.RankType > ERankType::MaxNum) return warn("invalid rankData"), false;
  g_Self->kRankHandler->updateRankList(board);
  return true;
}
}  // namespace

// Steps run in the order written, so the data is in place before a window opens or an event goes
// out.
extern const Answers rankAnswers{
    {"GS_Rank_Top_Ack", {takeTops, openOr(OPEN(showRankWnd), Event_Update_Rank)}},
    {"GS_Rank_List_Ack", {takeRankBoard, ifAskedToOpen({OPEN(showRankListWnd, answer["RankType"])})}},
    {"GS_Rank_ReachAward_Ack", {OPEN(showRankAwardWnd, answer["RankType"], answer["RankAwardList"])}},
    {"GS_Rank_Award_Ack", {store("RankAwardInfo"), change, post(Event_RankAward_Ack)}},
};
