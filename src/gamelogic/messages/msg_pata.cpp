#include "gamelogic/messages/msg_pata.h"

#include "gamecore/feature/pata_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/send.h"

void GS_Pata_Forward_Req(bool goonFight) {
  g_Self->kPataHandler->goonFight = goonFight;
  send("GS_Pata_Forward_Req");
}
