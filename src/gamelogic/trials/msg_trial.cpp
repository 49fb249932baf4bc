/*
 * Sends the requests of the trials and the trial bosses, and lists the steps that follow each
 * answer. A request can carry a second set of fields that its answer gives back through `asked`;
 * this is how an answer knows whether to open a window, and for which trial or layer. Previews
 * store the enemy's team before they open anything, and results store the new state as part of
 * ending the fight.
 */
#include "gamelogic/trials/msg_trial.h"

#include "gamecore/combat/combat_define.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/trials/screens.h"

void GS_Trial_FightPreview_Req(int trialType) { send("GS_Trial_FightPreview_Req", {{"TrialType", trialType}}); }
void GS_Trial_FightStart_Req(int trialType) { send("GS_Trial_FightStart_Req", {{"TrialType", trialType}}); }
void GS_Trial_Data_Req(bool open, int trialType) {
  // The message itself is empty. Both values are for the answer's steps, which open the window on
  // that trial if `open` was set.
  send("GS_Trial_Data_Req", {}, {{"open", open}, {"trialType", trialType}});
}
void GS_Trial_SaoDang_Req(int trialType) { send("GS_Trial_SaoDang_Req", {{"TrialType", trialType}}); }
void GS_Trial_BuyCombat_Req(int trialType, int count) {
  send("GS_Trial_BuyCombat_Req", {{"TrialType", trialType}, {"Count", count}});
}
void GS_TrialBoss_Data_Req(bool open) { send("GS_TrialBoss_Data_Req", {}, {{"open", open}}); }
void GS_TrialBoss_FightPreview_Req(int bossId, int level) {
  send("GS_TrialBoss_FightPreview_Req", {{"BossId", bossId}, {"Level", level}});
}
void GS_TrialBoss_FightStart_Req(int bossId, int level) {
  send("GS_TrialBoss_FightStart_Req", {{"BossId", bossId}, {"Level", level}});
}
void GS_TrialBoss_SaoDang_Req(int bossId, int level, int count) {
  // Boss and layer stand in both sets: the message needs them, and the answer's steps read them
  // back to open the window of the sweep.
  send("GS_TrialBoss_SaoDang_Req", {{"BossId", bossId}, {"Level", level}, {"Count", count}},
       {{"BossId", bossId}, {"Level", level}});
}

namespace {
const Step storeTrials = update("TrialInfo", Event_Update_TrialInfo),
           storeTrialBosses = update("TrialBossInfo", Event_Update_TrialBossInfo);

// Each trial and each boss is a type of combat of its own: `field` numbers them from 1.
Step startNumberedFight(int firstType, std::string_view field) {
  // The type is known only once the answer has come, so the steps are built and run on the spot.
  // With `firstType` COMBAT_TYPE_TRIAL1, a field of 1 gives that type itself and a field of 3
  // gives the type two further on.
  return [=](const Answer& answer) { return runSteps(startFight(firstType + int(answer[field]) - 1), answer); };
}

void openTrialBossTeam(const Answer& answer) {
  // Numbered from 1 as above: boss 2 fights as COMBAT_TYPE_TRIALBOSS1 + 1.
  const int boss = answer["BossId"];
  SHOW(showEmbattleNormal, COMBAT_TYPE_TRIALBOSS1 + boss - 1, boss, int(answer["Level"]));
}
}  // namespace

// The order within a list counts. The choice of layer is hidden before the team is opened over it,
// and a boss sweep stores its gains and the new layers before the window that shows them comes up.
extern const Answers trialAnswers{
    {"GS_Trial_Data_Ack", {storeTrials, ifAskedToOpen({OPEN(showTrialWnd, answer.asked("trialType"))})}},
    {"GS_Trial_FightPreview_Ack", {store("EnemyTeam"), OPEN(showTrialDetailWnd, answer["TrialType"])}},
    {"GS_Trial_FightStart_Ack", {startNumberedFight(COMBAT_TYPE_TRIAL1, "TrialType")}},
    {"GS_Trial_FightResult_Ack", endFight({storeTrials, change}, Event_Trial_FightResult_Ack)},
    {"GS_Trial_BuyCombat_Ack", {storeTrials, change}},
    {"GS_Trial_SaoDang_Ack", {storeTrials, change}},

    {"GS_TrialBoss_Data_Ack", {storeTrialBosses, ifAskedToOpen({OPEN(showTrialBossWnd)})}},
    {"GS_TrialBoss_FightPreview_Ack", {store("EnemyTeam"), hide({"qnTrialBossLevelWnd"}), openTrialBossTeam}},
    {"GS_TrialBoss_FightStart_Ack", {startNumberedFight(COMBAT_TYPE_TRIALBOSS1, "BossId")}},
    {"GS_TrialBoss_FightResult_Ack", endFight({change, storeTrialBosses}, Event_Trial_FightResult_Ack)},
    {"GS_TrialBoss_SaoDang_Ack",
     {changeQuietly, storeTrialBosses,
      OPEN(showTrialBossSweepWnd, answer.asked("BossId"), answer.asked("Level"), answer["SaoDangList"])}},
};
