/*
 * Sends guild requests and handles two of their answers: one opens the member window with the
 * LegionTipsInfo received, the other applies a purchase, stores LegionInfo and posts the boss
 * event.
 */
#include "gamelogic/messages/msg_legion.h"

#include "gamelogic/guild/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

// The record stays empty; open is only kept for the answer.
void GS_Legion_Data_Req(bool open) { send("GS_Legion_Data_Req", {}, {{"open", open}}); }
void GS_Legion_TipsInfo_Req(long long legionId) {
  send("GS_Legion_TipsInfo_Req", {{"LegionId", std::int64_t(legionId)}});
}
void GS_LegionBoss_BuyCombat_Req(int count) { send("GS_LegionBoss_BuyCombat_Req", {{"Count", count}}); }

extern const Answers legionAnswers{
    {"GS_Legion_TipsInfo_Ack", {OPEN(showLegionMemberWnd, answer["LegionTipsInfo"].value)}},
    {"GS_LegionBoss_BuyCombat_Ack", {change, store("LegionInfo"), post(Event_LegionBossAck)}},
};
