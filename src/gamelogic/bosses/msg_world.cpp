/*
 * Sends the requests about the world boss and lists the steps that handle each answer. A request
 * returns nothing: what comes back runs through worldAnswers, whose steps store the data in the
 * player's handlers and then post an event or open a window.
 */
#include "gamelogic/bosses/msg_world.h"

#include "gamecore/combat_system.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/paid_answers.h"
#include "gamelogic/messages/send.h"

// The flag travels apart from the message's own fields, which are empty. With false the answer
// renews the data and opens no window.
void GS_WorldBoss_Data_Req(bool open) { send("GS_WorldBoss_Data_Req", {}, {{"open", open}}); }
void GS_WorldBoss_BuyCombat_Req(int count) { send("GS_WorldBoss_BuyCombat_Req", {{"Count", count}}); }
void GS_WorldBoss_FightPreview_Req(const Json& bid) { send("GS_WorldBoss_FightPreview_Req", {{"Bid", bid}}); }
void GS_WorldBoss_FightStart_Req(const Json& bid) { send("GS_WorldBoss_FightStart_Req", {{"Bid", bid}, {"Check", 1}}); }
void GS_WorldBoss_SaoDang_Req(const Json& bid) { send("GS_WorldBoss_SaoDang_Req", {{"Bid", bid}}); }
void GS_WorldBoss_RankList_Req(const Json& bid) { send("GS_WorldBoss_RankList_Req", {{"Bid", bid}}); }
void GS_WorldBoss_RecordList_Req() { send("GS_WorldBoss_RecordList_Req"); }
// Takes the answer that readied the fight: Bid lies at its top, UUID and RandomSeed inside its
// BattleInfo.
void GS_WorldBoss_FightReborn_Req(const Json& fightReadyAckData) {
  const Json& battle = at(fightReadyAckData, "BattleInfo");
  send("GS_WorldBoss_FightReborn_Req", {{"Bid", at(fightReadyAckData, "Bid")},
                                        {"UUID", at(battle, "UUID")},
                                        {"BattleType", int(EFuncType::WorldBoss)},
                                        {"RandomSeed", at(battle, "RandomSeed")}});
}

namespace {
void storeDevil(const Answer& answer) { g_Self->kWorldHandler->updateWorldBossDetail(answer["WorldBossDetail"].value); }

// Renews the player's own data, his rank and the boss. The answer to a fight's start goes through
// storeDevil alone.
void storeWorldBoss(const Answer& answer) {
  store("WorldBossInfo")(answer);
  g_Self->kWorldHandler->updateSelfRankData(answer["SelfRankData"].value);
  storeDevil(answer);
}

bool startDevilFight(const Answer& answer) { return runSteps(startFight(COMBAT_TYPE_WORLDBOSS), answer); }

// One that comes after the offer has closed must not touch the battle, nor the next.
bool takeSecondLife(const Answer& answer) {
  if (!g_Effects->isShown("qnWorldBossRebornWnd")) return false;
  // This must come before the event that the table posts next: that event hides the offer, whose
  // onHide then tells the battle whether it goes on.
  g_CombatSystem->setReborn(answer["UUID"].value, answer["Reborn"]);
  return true;
}

void announceDevilSweep(const Answer& answer) {
  // The awards must be in the handler before the event goes out, because the boss window's strike
  // takes them from there. The combat type in the event lets a listener pass over the sweep of
  // another boss.
  answer["AwardList"].into(g_Self->kWorldHandler->sweepAwardList);
  g_GameEventMgr.sendEvent(Event_Boss_SaoDong_Ack, COMBAT_TYPE_WORLDBOSS);
}

void showDevilRanking(const Answer& answer) {
  const std::vector<RankDetail> ranking = answer["RankList"];
  g_Self->kWorldHandler->updateRankListData(ranking);
  SHOW(showWorldBossRankWnd, ranking);
}
}  // namespace

// Where a row both stores and announces, storing comes first, since the listeners read the stored
// data: Event_Update_WorldBoss makes the boss window draw itself anew from it.
extern const Answers worldAnswers{
    {"GS_WorldBoss_Data_Ack", {storeWorldBoss, ifAskedToOpen({OPEN(showWorldBossWnd)})}},
    {"GS_WorldBoss_FightPreview_Ack", {store("EnemyTeam"), post(Event_GS_WorldBoss_FightPreview_Ack)}},
    {"GS_WorldBoss_FightStart_Ack", {unlessFighting, storeDevil, startDevilFight}},
    {"GS_WorldBoss_FightReborn_Ack", {changeOrAsk, takeSecondLife, post(Event_GS_WorldBoss_FightReborn_Ack)}},
    {"GS_WorldBoss_FightResult_Ack",
     endFight({storeWorldBoss, changeQuietly}, Event_WorldBoss_FightResult_Ack, Event_Update_WorldBoss)},
    {"GS_WorldBoss_SaoDang_Ack", {storeWorldBoss, changeQuietly, announceDevilSweep}},
    {"GS_WorldBoss_BuyCombat_Ack", {store("WorldBossInfo"), change, post(Event_Update_WorldBoss)}},
    {"GS_WorldBoss_RankList_Ack", {showDevilRanking}},
    {"GS_WorldBoss_RecordList_Ack", {OPEN(showBossRecordWnd, answer["RecordList"].value)}},
};
