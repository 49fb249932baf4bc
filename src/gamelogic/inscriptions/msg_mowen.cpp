/*
 * Sends three requests about one inscription and pairs each answer with the steps it runs: all
 * three run change, and only the level and lock answers add a toast.
 */
#include "gamelogic/inscriptions/msg_mowen.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Mowen_LevelUpgrade_Req(const GearSlot& mowen) {
  send("GS_Mowen_LevelUpgrade_Req", {{"SrcSlot", slotOf(mowen, "MowenId")}});
}
// locked is the state wanted, not the present one.
void GS_Mowen_Collect_Req(const GearSlot& mowen, bool locked) {
  send("GS_Mowen_Collect_Req", {{"SrcSlot", slotOf(mowen, "MowenId")}, {"Collected", locked}});
}
void GS_Mowen_RemoveNew_Req(const std::string& mowenId) { send("GS_Mowen_RemoveNew_Req", {{"MowenId", mowenId}}); }

extern const Answers mowenAnswers{
    {"GS_Mowen_LevelUpgrade_Ack", {change, toast(10676)}},
    {"GS_Mowen_Collect_Ack", {change, toast(11333)}},
    {"GS_Mowen_RemoveNew_Ack", {change}},
};
