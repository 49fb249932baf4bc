/*
 * Sends the requests of the campaign, its elite stages and the idle mode, and says what happens
 * when the answers come. The request functions only pack their arguments and return at once;
 * results arrive later through the table at the end. For each answer it lists the steps in order:
 * they update the handlers on g_Self, hand out awards, open screens and post events to the
 * windows. Some steps read state that a later step overwrites, so their order is part of the
 * logic.
 */
#include "gamelogic/campaign/msg_force.h"

#include <algorithm>

#include "gamecore/combat/combat_define.h"
#include "gamecore/combat_system.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/trials/screens.h"

namespace {
void sendLevel(std::string_view message, int levelId) { send(message, {{"LevelId", levelId}}); }
}  // namespace

void GS_Force_Data_Req() { send("GS_Force_Data_Req"); }
void GS_Force_FightPreview_Req(int levelId) { sendLevel("GS_Force_FightPreview_Req", levelId); }
void GS_Force_FightStart_Req(int levelId) { sendLevel("GS_Force_FightStart_Req", levelId); }
void GS_Force_SaoDang_Req(int levelId, int count, bool fromGetWay) {
  // The second list is not part of the message's own arguments: it is what takeSweep later reads
  // back through asked, to know the stage and where the sweep was requested.
  send("GS_Force_SaoDang_Req", {{"LevelId", levelId}, {"Count", count}},
       {{"LevelId", levelId}, {"fromGetWay", fromGetWay}});
}
void GS_Force_StarAward_Req(int chapter) { send("GS_Force_StarAward_Req", {{"ForceId", chapter}}); }
void GS_Force_TargetAward_Req() { send("GS_Force_TargetAward_Req"); }

void GS_ForceElite_Data_Req() { send("GS_ForceElite_Data_Req"); }
void GS_ForceElite_FightPreview_Req(int levelId, long long playerId) {
  send("GS_ForceElite_FightPreview_Req", {{"LevelId", levelId}, {"PlayerId", std::int64_t(playerId)}});
}
void GS_ForceElite_FightStart_Req(int levelId, const std::vector<long long>& players) {
  send("GS_ForceElite_FightStart_Req", {{"LevelId", levelId}, {"FightList", toJson(players)}});
}
void GS_ForceElite_SaoDang_Req(int levelId, int count) {
  // The stage is given twice, once for the message and once so that the answer can tell the sweep
  // window which stage it was.
  send("GS_ForceElite_SaoDang_Req", {{"LevelId", levelId}, {"Count", count}}, {{"LevelId", levelId}});
}
void GS_ForceElite_LevelAward_Req(int chapter, int index) {
  send("GS_ForceElite_LevelAward_Req", {{"ForceId", chapter}, {"Index", index}});
}

void GS_Idle_Data_Req() { send("GS_Idle_Data_Req"); }
void GS_Idle_PlayerList_Req() { send("GS_Idle_PlayerList_Req"); }
void GS_Idle_GetGain_Req() { send("GS_Idle_GetGain_Req"); }
void GS_Idle_PassChapterAward_Req(int chapter) { send("GS_Idle_PassChapterAward_Req", {{"ChapterId", chapter}}); }
void GS_Idle_FightPreview_Req() { send("GS_Idle_FightPreview_Req"); }
void GS_Idle_FightStart_Req() { send("GS_Idle_FightStart_Req"); }
void GS_Idle_FastGain_Req() { send("GS_Idle_FastGain_Req"); }

namespace {
void updateForce(const Answer& answer) { g_Self->kForceHandler->updateForceInfoData(answer["ForceInfo"].value); }
void updateElite(const Answer& answer) {
  g_Self->kForceEliteHandler->updateForceEliteInfoData(answer["ForceEliteInfo"].value);
}

void openTeam(const Answer& answer) { SHOW(showEmbattleNormal, COMBAT_TYPE_FORCE, int(answer["LevelId"])); }
// Has to run before updateForce, while the handler still holds the chapter from before the fight.
// The campaign page compares the two after a win to see whether a new chapter has begun.
void rememberChapter() { g_Self->kForceHandler->lastChapterId = g_Self->kForceHandler->getCurForceLevelId().chapter; }
// Where the source of an item is shown, the awards come up as of anything bought there.
void takeSweep(const Answer& answer) {
  // Sweeps asked for from the source of an item end here and open no sweep window; all others take
  // their awards quietly, since that window shows them.
  if (answer.asked("fromGetWay")) return change(answer);
  changeQuietly(answer);
  SHOW(showLevelSweepWnd, answer.asked("LevelId"), answer["SaoDangList"]);
}
void lookForTargetHero(const Answer& answer) {
  const std::vector<Award> awards = answer["AwardList"];
  // Set afresh with each target award, and true only if the hero himself is among the awards: the
  // type is tested too, so another kind of award with the same id doesn't count.
  g_Self->kForceHandler->targetAwardSun = std::ranges::any_of(
      awards, [](const Award& award) { return award.type == EResourceType::Hero && award.id == FORCE_TARGET_HERO; });
}

void openEliteTeam(const Answer& answer) { SHOW(showEmbattleNormal, COMBAT_TYPE_FORCEELITE, int(answer["LevelId"])); }
void judgeElite(const Answer& answer) {
  mxForceEliteHandler& elite = *g_Self->kForceEliteHandler;
  const int result = fromJson<int>(at(answer["ResultInfo"].value, "Result"));
  // True only for a win on the stage that was the current one when the fight began. It must run
  // before updateElite, which may move the current stage on and make the comparison fail.
  elite.resultNewLevel = result > 0 && g_CombatSystem->combatData.stage() == elite.getCurForceEliteLevelId();
}
void keepPlayers(const Answer& answer) { answer["PlayerList"].into(g_Self->kIdleHandler->PlayerList); }
// The old state stands until the team has made its charge.
void chargeForGains(const Answer& answer) {
  // The new idle state is handed to the screen and not stored here, which is why this answer has
  // no store step for IdleInfo, unlike the other idle gains.
  SHOW(showIdleSweep, fromJson<IdleInfo>(answer["IdleInfo"].value),
       fromJson<std::vector<Award>>(answer["AwardList"].value));
}
void openIdleTeam(const Answer& answer) { SHOW(showEmbattleNormal, COMBAT_TYPE_IDLE, int(answer["LevelId"])); }
}  // namespace

// Steps run from left to right. The previews store the enemy team before the team screen opens,
// and events come after the updates, so that a window which redraws on them reads the new state.
// In the campaign's fight result, rememberChapter comes before updateForce for the reason given
// there, and judgeElite likewise precedes updateElite. The fast idle gain is the exception: it
// posts its event first, then opens the charge, and only then takes the awards quietly.
extern const Answers forceAnswers{
    {"GS_Force_Data_Ack", {updateForce}},
    {"GS_Force_FightPreview_Ack", {store("EnemyTeam"), openTeam, post(Event_GS_Force_FightPreview_Ack, "LevelId")}},
    {"GS_Force_FightStart_Ack", startFight(COMBAT_TYPE_FORCE)},
    {"GS_Force_FightResult_Ack", endFight({call(rememberChapter), updateForce, change}, Event_Force_FightResult_Ack)},
    {"GS_Force_SaoDang_Ack", {takeSweep, post(Event_Force_SaoDang_Ack)}},
    {"GS_Force_StarAward_Ack", {updateForce, change, post(Event_StarAward_Ack)}},
    {"GS_Force_TargetAward_Ack", {lookForTargetHero, updateForce, change, post(Event_Update_TargetAward)}},

    {"GS_ForceElite_Data_Ack", {updateElite}},
    {"GS_ForceElite_FightPreview_Ack", {store("EnemyTeam"), openEliteTeam, post(Event_GS_ForceElite_FightPreview_Ack)}},
    {"GS_ForceElite_FightStart_Ack", startFight(COMBAT_TYPE_FORCEELITE)},
    {"GS_ForceElite_FightResult_Ack",
     endFight({judgeElite, updateElite, changeQuietly}, Event_ForceElite_FightResult_Ack)},
    {"GS_ForceElite_SaoDang_Ack",
     {changeQuietly, OPEN(showEliteSweepWnd, answer.asked("LevelId"), answer["SaoDangList"]),
      post(Event_ForceEliteSaoDangAck)}},
    {"GS_ForceElite_LevelAward_Ack", {updateElite, change}},

    {"GS_Idle_Data_Ack", {store("IdleInfo"), OPEN(showIdleAwardWnd), post(Event_Update_Idle)}},
    {"GS_Idle_PlayerList_Ack", {keepPlayers, post(Event_Update_IdlePlay)}},
    {"GS_Idle_GetGain_Ack", {change, store("IdleInfo"), post(Event_Update_IdleGetGain)}},
    {"GS_Idle_PassChapterAward_Ack", {store("IdleInfo"), change, post(Event_Update_Idle)}},
    {"GS_Idle_FightPreview_Ack", {store("EnemyTeam"), openIdleTeam, post(Event_FightPreview_Ack)}},
    {"GS_Idle_FightStart_Ack", startFight(COMBAT_TYPE_IDLE)},
    {"GS_Idle_FightResult_Ack", endFight({store("IdleInfo"), change}, Event_Idle_FightResult_Ack)},
    {"GS_Idle_FastGain_Ack", {post(Event_GS_Idle_FastGain_Ack), chargeForGains, changeQuietly}},
};
