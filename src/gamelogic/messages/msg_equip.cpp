/*
 * Sends requests to compose equipment and to take out a gem, and applies the changes their answers
 * bring.
 */
#include "gamelogic/messages/msg_equip.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Equip_Compose_Req(int equipTid) { send("GS_Equip_Compose_Req", {{"TemplateId", equipTid}}); }
// The piece is named by its slot, the gem by its hole.
void GS_Equip_GemRemove_Req(const GearSlot& equip, int holeIndex) {
  send("GS_Equip_GemRemove_Req", {{"SrcSlot", slotOf(equip, "EquipId")}, {"Index", holeIndex}});
}

extern const Answers equipAnswers{
    {"GS_Equip_Compose_Ack", {change, post(Event_WS_Equip_Compose_Ack)}},
    {"GS_Equip_GemRemove_Ack", {change}},
};
