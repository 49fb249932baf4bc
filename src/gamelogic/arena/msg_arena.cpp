/*
 * Sends the requests of the arena and lists the steps for its answers. The keep functions hand the
 * usable parts of an answer to the arena handler. In the table they stand before the steps that
 * open a window or post an event, because those rely on what was kept. A fight goes from preview
 * through start to result, with an answer for each.
 */
#include "gamelogic/arena/msg_arena.h"

#include "engine/log.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/combat/result_info.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/screens.h"

void GS_Arena_Data_Req(bool open) { send("GS_Arena_Data_Req", {}, {{"open", open}}); }
void GS_Arena_CombatList_Req() { send("GS_Arena_CombatList_Req"); }
// The cast names the 64-bit type outright: long long and std::int64_t can be different types of
// the same size, depending on the platform.
void GS_Arena_FightPreview_Req(long long playerId, int rank) {
  send("GS_Arena_FightPreview_Req", {{"PlayerId", std::int64_t(playerId)}, {"Rank", rank}});
}
void GS_Arena_FightStart_Req(long long playerId, int rank) {
  send("GS_Arena_FightStart_Req", {{"PlayerId", std::int64_t(playerId)}, {"Rank", rank}});
}
void GS_Arena_SaoDang_Req() { send("GS_Arena_SaoDang_Req"); }
void GS_Arena_BuyCombat_Req(int count) { send("GS_Arena_BuyCombat_Req", {{"Count", count}}); }
void GS_Arena_RecordList_Req() { send("GS_Arena_RecordList_Req"); }
void GS_Arena_BattleResult_Req(const Json& uuid) { send("GS_Arena_BattleResult_Req", {{"UUID", uuid}}); }

namespace {
// A part that is missing leaves the one that is known.
bool arenaAnswerHas(const Answer& answer, std::string_view part) {
  // Structured means an object or an array. An empty array passes too, while null or a number is
  // logged and refused.
  const bool has = answer[part].value.is_structured();
  if (!has) warn("invalid " + std::string(part));
  return has;
}

void keepArena(const Answer& answer) {
  if (arenaAnswerHas(answer, "ArenaInfo")) g_Self->kArenaHandler->updateArenaInfo(answer["ArenaInfo"]);
}
void keepArenaFight(const Answer& answer) {
  if (arenaAnswerHas(answer, "ArenaInfo")) g_Self->kArenaHandler->updateArenaInfo(answer["ArenaInfo"], true);
  // Kept even where ArenaInfo was refused; qnArenaWnd hands these awards to the window for a new
  // best rank.
  answer["AwardList"].into(g_Self->kArenaHandler->AwardList);
}
void keepArenaOpponents(const Answer& answer) {
  if (arenaAnswerHas(answer, "PlayerList")) g_Self->kArenaHandler->updateArenaPlayerList(answer["PlayerList"]);
}
void keepArenaRecords(const Answer& answer) {
  g_Self->kArenaHandler->recordNotify = true;
  if (arenaAnswerHas(answer, "RecordList")) g_Self->kArenaHandler->updateRecordListData(answer["RecordList"]);
}
}  // namespace

// ArenaInfo is kept before showArenaWnd runs, since that window reads it as soon as it is filled.
// In the same way the preview stores EnemyTeam before showEmbattleNormal.
extern const Answers arenaAnswers{
    {"GS_Arena_Data_Ack", {keepArena, ifAskedToOpen({OPEN(showArenaWnd), post(Event_Update_ArenaInfoGuide)})}},
    {"GS_Arena_CombatList_Ack", {keepArena, keepArenaOpponents}},
    {"GS_Arena_FightPreview_Ack",
     {store("EnemyTeam"), OPEN(showEmbattleNormal, COMBAT_TYPE_ARENA, answer["PlayerId"], answer["Rank"]),
      post(Event_GS_Arena_FightPreview_Ack, "PlayerId", "Rank")}},
    {"GS_Arena_FightStart_Ack", startFight(COMBAT_TYPE_ARENA)},
    {"GS_Arena_FightResult_Ack", endFight({keepArenaFight, changeQuietly}, Event_Arena_FightResult_Ack)},
    {"GS_Arena_BuyCombat_Ack", {keepArena, change}},
    {"GS_Arena_SaoDang_Ack", {keepArena, change}},
    {"GS_Arena_RecordList_Ack", {keepArenaRecords, post(Event_GS_Arena_RecordList_Ack)}},
    {"GS_Arena_BattleResult_Ack", {OPEN(showComBalanceDataWnd, answer["ResultInfo"])}},
};
