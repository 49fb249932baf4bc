/*
 * Each function puts its arguments into a record and sends it with the message of the same name;
 * nothing is checked or returned here.
 */
#include "gamelogic/messages/fight_starts.h"

#include "gamelogic/messages/send.h"

void GS_Arena_FightStart_Req(long long playerId, int rank) {
  // The cast gives the JSON a fixed 64-bit integer; an id cut down to int could name another
  // player.
  send("GS_Arena_FightStart_Req", {{"PlayerId", std::int64_t(playerId)}, {"Rank", rank}});
}
void GS_Bgz_FightStart_Req(int road) { send("GS_Bgz_FightStart_Req", {{"Road", road}}); }
void GS_Friends_FightStart_Req(long long playerId) {
  send("GS_Friends_FightStart_Req", {{"PlayerId", std::int64_t(playerId)}});
}
void GS_Pata_FightStart_Req() { send("GS_Pata_FightStart_Req"); }
void GS_Trial_FightStart_Req(int trialType) { send("GS_Trial_FightStart_Req", {{"TrialType", trialType}}); }
void GS_TrialBoss_FightStart_Req(int bossId, int level) {
  send("GS_TrialBoss_FightStart_Req", {{"BossId", bossId}, {"Level", level}});
}
void GS_WorldBoss_FightStart_Req(long long bid) {
  send("GS_WorldBoss_FightStart_Req", {{"Bid", std::int64_t(bid)}, {"Check", 1}});
}
