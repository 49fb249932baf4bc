/*
 * Sends the requests of the trials and of their bosses, and keeps TrialInfo and TrialBossInfo up
 * to date from the answers. The data answers open a window only if the request kept open.
 */
#include "gamelogic/messages/msg_trial.h"

#include "gamecore/feature/trial_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/trials/screens.h"

void GS_Trial_FightPreview_Req(int trialType) { send("GS_Trial_FightPreview_Req", {{"TrialType", trialType}}); }
void GS_Trial_Data_Req(bool open) { send("GS_Trial_Data_Req", {}, {{"open", open}}); }
void GS_Trial_BuyCombat_Req(int trialType, int count) {
  send("GS_Trial_BuyCombat_Req", {{"TrialType", trialType}, {"Count", count}});
}
void GS_TrialBoss_Data_Req(bool open) { send("GS_TrialBoss_Data_Req", {}, {{"open", open}}); }
// Boss and level are remembered on the handler as soon as the sweep is requested, whether or not
// it succeeds.
void GS_TrialBoss_SaoDang_Req(int bossId, int level, int count) {
  g_Self->kTrialBossHandler->lastBossId = bossId;
  g_Self->kTrialBossHandler->lastLevel = level;
  send("GS_TrialBoss_SaoDang_Req", {{"BossId", bossId}, {"Level", level}, {"Count", count}});
}

// A sweep applies its change and updates TrialBossInfo before the window with SaoDangList opens
// over them. A purchase for a trial updates the same TrialInfo as the data answer, but opens
// nothing.
extern const Answers trialAnswers{
    {"GS_Trial_Data_Ack", {update("TrialInfo", Event_Update_TrialInfo), ifKept("open", {OPEN(showTrialWnd)})}},
    {"GS_Trial_BuyCombat_Ack", {update("TrialInfo", Event_Update_TrialInfo), change}},
    {"GS_TrialBoss_Data_Ack",
     {update("TrialBossInfo", Event_Update_TrialBossInfo), ifKept("open", {OPEN(showTrialBossWnd)})}},
    {"GS_TrialBoss_SaoDang_Ack",
     {change, update("TrialBossInfo", Event_Update_TrialBossInfo),
      OPEN(showEliteSweepWnd, answer["SaoDangList"].value, true)}},
};
