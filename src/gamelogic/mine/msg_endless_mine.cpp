/*
 * Sends the player's actions in the mine to the server and files the answers in the mine's
 * handler. Each request is a message name with its numbers, and the table at the end names the
 * steps that take each answer. Those steps put a whole mine in place or renew just its base part,
 * and events tell whoever listens. What a tool has brought travels apart from the map, in an
 * answer that can be held back.
 */
#include "gamelogic/mine/msg_endless_mine.h"

#include "gamecore/games/endless_mine_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/mine/screens.h"

void GS_EndlessMine_Data_Req(bool open) { send("GS_EndlessMine_Data_Req", {}, {{"open", open}}); }
void GS_EndlessMine_Dig_Req(int index) { send("GS_EndlessMine_Dig_Req", {{"Index", index}}); }
void GS_EndlessMine_Drill_Req(int index) { send("GS_EndlessMine_Drill_Req", {{"Index", index}}); }
void GS_EndlessMine_Bomb_Req(int index) { send("GS_EndlessMine_Bomb_Req", {{"Index", index}}); }
void GS_EndlessMine_ExchangeAward_Req(int index, int count) {
  send("GS_EndlessMine_ExchangeAward_Req", {{"Index", index}, {"Count", count}});
}
void GS_EndlessMine_TargetAward_Req(int index) { send("GS_EndlessMine_TargetAward_Req", {{"Index", index}}); }
void GS_EndlessMine_PropsBuy_Req(int propsId) { send("GS_EndlessMine_PropsBuy_Req", {{"PropsId", propsId}}); }

namespace {
void keepMine(const Answer& answer) { answer["EndlessMineInfo"].into(g_Self->kEndlessMineHandler->EndlessMineInfo); }

// The board plays what the tool has done before the player gets his finds.
void onEndlessMineProps(const Answer& answer) {
  HeldAnswer& held = g_Self->kEndlessMineHandler->toolAnswer;
  held.hold(answer.record);
  // With the window hidden no board will play the answer, so it is settled at once instead of
  // staying held.
  if (!g_Effects->isShown("qnEndlessMineWnd")) held.settle();
}

void keepMineBase(const Answer& answer) {
  // Base data goes only into a mine that is already there; with none it is dropped.
  if (Part<EndlessMineInfo>& mine = g_Self->kEndlessMineHandler->EndlessMineInfo)
    answer["EndlessMineBaseInfo"].into(mine.edit().EndlessMineBaseInfo);
}
}  // namespace

// Digging, drilling and bombing bring the whole mine, the last three answers only its base part.
// Without extern, a const at this level could not be linked from other files.
extern const Answers endlessMineAnswers{
    {"GS_EndlessMine_Data_Ack", {keepMine, openOr(OPEN(showEndlessMineWnd), Event_EndlessMine_Ack)}},
    {"GS_EndlessMine_Dig_Ack", {onEndlessMineProps, keepMine, post(Event_EndlessMine_Ack)}},
    {"GS_EndlessMine_Drill_Ack", {onEndlessMineProps, keepMine, post(Event_EndlessMine_Ack)}},
    {"GS_EndlessMine_Bomb_Ack", {onEndlessMineProps, keepMine, post(Event_EndlessMine_Ack)}},
    {"GS_EndlessMine_ExchangeAward_Ack", {change, keepMineBase, post(Event_EndlessMineBase_Ack)}},
    {"GS_EndlessMine_TargetAward_Ack", {change, keepMineBase, post(Event_EndlessMineBase_Ack)}},
    {"GS_EndlessMine_PropsBuy_Ack", {change, keepMineBase, post(Event_EndlessMineBase_Ack)}},
};
