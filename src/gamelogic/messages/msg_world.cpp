/*
 * Sends the two WorldBoss requests; the answer to a purchase stores WorldBossInfo, applies the
 * change and then posts the update.
 */
#include "gamelogic/messages/msg_world.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_WorldBoss_Data_Req(bool open) { send("GS_WorldBoss_Data_Req", {}, {{"open", open}}); }
void GS_WorldBoss_BuyCombat_Req(int count) { send("GS_WorldBoss_BuyCombat_Req", {{"Count", count}}); }

extern const Answers worldAnswers{
    {"GS_WorldBoss_BuyCombat_Ack", {store("WorldBossInfo"), change, post(Event_Update_WorldBoss)}},
};
