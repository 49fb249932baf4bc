/*
 * Sends the Pata requests and stores what a purchase of fights brings.
 */
#include "gamelogic/messages/msg_pata.h"

#include "gamecore/feature/pata_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

// goonFight isn't sent. It is left on the handler before the request goes out, and the next call
// overwrites it.
void GS_Pata_Forward_Req(bool goonFight) {
  g_Self->kPataHandler->goonFight = goonFight;
  send("GS_Pata_Forward_Req");
}
void GS_Pata_Data_Req() { send("GS_Pata_Data_Req"); }
void GS_Pata_BuyCombat_Req(int count) { send("GS_Pata_BuyCombat_Req", {{"Count", count}}); }

extern const Answers pataAnswers{
    {"GS_Pata_BuyCombat_Ack", {store("PataInfo"), change, post(Event_GS_Pata_BuyCombat_Ack)}},
};
