/*
 * Sends the tower's requests and says, for each answer, which steps store it and which event tells
 * the window. Storing stands ahead of the event in the lists, because the window reads the handler
 * and PataInfo when it is told. Two things outlast an answer: `goonFight`, which says whether a
 * fight follows the step to the next floor, and the chest's award, which waits for the walk.
 */
#include "gamelogic/trials/msg_pata.h"

#include "gamecore/combat/combat_define.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/trials/screens.h"

void GS_Pata_Data_Req() { send("GS_Pata_Data_Req"); }
void GS_Pata_PlayerList_Req() { send("GS_Pata_PlayerList_Req"); }
void GS_Pata_FightPreview_Req() { send("GS_Pata_FightPreview_Req"); }
void GS_Pata_FightStart_Req() { send("GS_Pata_FightStart_Req"); }
void GS_Pata_SaoDang_Req() { send("GS_Pata_SaoDang_Req"); }
void GS_Pata_BuyCombat_Req(int count) { send("GS_Pata_BuyCombat_Req", {{"Count", count}}); }
void GS_Pata_AwardLevel_Req() {
  g_Self->kPataHandler->goonFight = true;
  send("GS_Pata_AwardLevel_Req");
}
void GS_Pata_Forward_Req(bool goonFight) {
  // Returning here leaves `goonFight` as it was, so a second call can't change what the first one
  // has asked for.
  if (isInFlight("GS_Pata_Forward_Req")) return;
  g_Self->kPataHandler->goonFight = goonFight;
  send("GS_Pata_Forward_Req");
}

namespace {
// Floor and guard are taken together from the same answer. Sweeps and bought attempts store
// PataInfo alone and leave the guard as he is.
void storeTower(const Answer& answer) {
  store("PataInfo")(answer);
  answer["NpcInfo"].into(g_Self->kPataHandler->NpcInfo);
}
void keepClimbers(const Answer& answer) { answer["PlayerList"].into(g_Self->kPataHandler->PlayerList); }

// The window shows what was in it when the player has walked there.
void keepTowerChest(const Answer& answer) {
  mxPataHandler& tower = *g_Self->kPataHandler;
  // An award still waiting from an earlier chest is taken first, as the next line overwrites it.
  tower.takeChestAward();
  tower.awardData = answer.record;
  if (!g_Effects->isShown("qnPataWnd")) tower.takeChestAward();
}
}  // namespace

extern const Answers pataAnswers{
    {"GS_Pata_Data_Ack",
     {storeTower, change, OPEN(showPataWnd), post(Event_Update_Pata), post(Event_Update_PataGuide)}},
    {"GS_Pata_PlayerList_Ack", {keepClimbers, post(Event_Update_PataPlay)}},
    {"GS_Pata_FightPreview_Ack", {store("EnemyTeam"), post(Event_GS_Pata_FightPreview_Ack, "Level")}},
    {"GS_Pata_FightStart_Ack", startFight(COMBAT_TYPE_PATA)},
    {"GS_Pata_FightResult_Ack", endFight({storeTower, change}, Event_GS_Pata_FightResult_Ack)},
    {"GS_Pata_Forward_Ack", {storeTower, change, post(Event_GS_Pata_Forward_Ack)}},
    {"GS_Pata_AwardLevel_Ack", {storeTower, keepTowerChest, post(Event_GS_Pata_AwardLevel_Req)}},
    {"GS_Pata_SaoDang_Ack", {store("PataInfo"), change, post(Event_Update_Pata)}},
    {"GS_Pata_BuyCombat_Ack", {store("PataInfo"), change, post(Event_GS_Pata_BuyCombat_Ack)}},
};
