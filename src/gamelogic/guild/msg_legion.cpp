/*
 * Sends the guild's requests and turns the answers into stored state, windows and events. Each
 * request function passes its message name and fields to send, some with extra values that stay
 * with the request for the answer to read. The answer's name then picks a row of steps in
 * legionAnswers. These usually update g_GameData or the legion handler first, and only then open
 * windows or post events, because those read the stored state. A step that returns false ends its
 * row.
 */
#include "gamelogic/guild/msg_legion.h"

#include "gamebase/events.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/paid_answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/screens.h"

void GS_Legion_Recommend_Req() { send("GS_Legion_Recommend_Req"); }
void GS_Legion_Search_Req(const std::string& nameOrId) { send("GS_Legion_Search_Req", {{"Content", nameOrId}}); }
void GS_Legion_TipsInfo_Req(long long legionId) { send("GS_Legion_TipsInfo_Req", {{"LegionId", legionId}}); }
// confirm is 1 if newcomers have to ask and 0 if they may walk in, as LegionTerms gives it.
void GS_Legion_Create_Req(int icon, const std::string& name, int joinLevel, int confirm) {
  send("GS_Legion_Create_Req", {{"Icon", icon}, {"LegionName", name}, {"JoinLvl", joinLevel}, {"Confirm", confirm}});
}
void GS_Legion_Apply_Req(long long legionId) {
  // The last argument is not a field of the message. It stays with the request, and
  // noteLegionApplied reads it back as asked("tempLegionId") to know which guild was meant.
  send("GS_Legion_Apply_Req", {{"LegionId", legionId}}, {{"tempLegionId", legionId}});
}
void GS_Legion_JoinQuick_Req() { send("GS_Legion_JoinQuick_Req"); }
void GS_Legion_ClearJoinCD_Req() { send("GS_Legion_ClearJoinCD_Req"); }
void GS_Legion_Quit_Req() { send("GS_Legion_Quit_Req"); }

// Sends no fields. open and func are kept for onLegionData, which uses them to decide whether to
// open the hall, and with which activity.
void GS_Legion_Data_Req(bool open, int func) { send("GS_Legion_Data_Req", {}, {{"open", open}, {"func", func}}); }
void GS_Legion_Members_Req() { send("GS_Legion_Members_Req"); }
void GS_LegionAux_LogList_Req() { send("GS_LegionAux_LogList_Req"); }

void GS_Legion_ApplyList_Req() { send("GS_Legion_ApplyList_Req"); }
// The answers to a single pass or refusal name one player to drop from the list; those to the
// "All" requests bring the list anew.
void GS_Legion_ApplyPass_Req(long long playerId) { send("GS_Legion_ApplyPass_Req", {{"PlayerId", playerId}}); }
void GS_Legion_ApplyPassAll_Req() { send("GS_Legion_ApplyPassAll_Req"); }
void GS_Legion_ApplyRefuse_Req(long long playerId) { send("GS_Legion_ApplyRefuse_Req", {{"PlayerId", playerId}}); }
void GS_Legion_ApplyRefuseAll_Req() { send("GS_Legion_ApplyRefuseAll_Req"); }
void GS_Legion_Kick_Req(long long playerId) { send("GS_Legion_Kick_Req", {{"PlayerId", playerId}}); }
void GS_Legion_NameChange_Req(const std::string& name) { send("GS_Legion_NameChange_Req", {{"LegionName", name}}); }
void GS_Legion_IconChange_Req(int icon) { send("GS_Legion_IconChange_Req", {{"Icon", icon}}); }
void GS_Legion_SignChange_Req(const std::string& notice) { send("GS_Legion_SignChange_Req", {{"LegionSign", notice}}); }
// Takes the same pair of terms as GS_Legion_Create_Req, for a guild that already exists.
void GS_Legion_JoinSet_Req(int joinLevel, int confirm) {
  send("GS_Legion_JoinSet_Req", {{"JoinLvl", joinLevel}, {"Confirm", confirm}});
}
void GS_Legion_OfficialSet_Req(long long playerId, int office) {
  send("GS_Legion_OfficialSet_Req", {{"PlayerId", playerId}, {"Official", office}});
}

void GS_LegionAux_Donate_Req(int moneyType) { send("GS_LegionAux_Donate_Req", {{"Type", moneyType}}); }
void GS_LegionAux_DonateTarget_Req(int target) { send("GS_LegionAux_DonateTarget_Req", {{"Target", target}}); }
void GS_LegionAux_Dinner_Req(int meal, int moneyType) {
  send("GS_LegionAux_Dinner_Req", {{"Index", meal}, {"Type", moneyType}});
}
void GS_LegionAux_Rolling_Req() { send("GS_LegionAux_Rolling_Req"); }
void GS_LegionAux_RollingEnd_Req() { send("GS_LegionAux_RollingEnd_Req"); }

void GS_LegionBoss_FightPreview_Req() { send("GS_LegionBoss_FightPreview_Req"); }
void GS_LegionBoss_FightStart_Req(const std::vector<int>& buffIds) {
  send("GS_LegionBoss_FightStart_Req", {{"BuffList", toJson(buffIds)}, {"Check", 1}});
}
void GS_LegionBoss_SaoDang_Req() { send("GS_LegionBoss_SaoDang_Req"); }
void GS_LegionBoss_PassAward_Req(int bossId) { send("GS_LegionBoss_PassAward_Req", {{"BossId", bossId}}); }
void GS_LegionBoss_BuyCombat_Req(int count) { send("GS_LegionBoss_BuyCombat_Req", {{"Count", count}}); }
void GS_LegionBoss_RankList_Req() { send("GS_LegionBoss_RankList_Req"); }
void GS_LegionBoss_RecordList_Req() { send("GS_LegionBoss_RecordList_Req"); }

namespace {
// The field goes to the handler, if the answer has it.
template <class Field>
Step toLegion(void (mxLegionHandler::*update)(Field), std::string_view field) {
  // Field is deduced from the handler's method, so the JSON is read as exactly the type that it
  // takes. A missing or null field leaves the handler untouched, which lets one step serve answers
  // that carry only some of the data. The step keeps field as a view, so the name has to outlive
  // it, as a string literal does.
  return [update, field](const Answer& answer) {
    if (const Json& value = at(answer.record, field); !value.is_null()) (myLegion().*update)(fromJson<Field>(value));
  };
}
// These steps have to stay above legionAnswers: globals in one source file are built from top to
// bottom, and the table copies them.
const Step keepLegionBase = toLegion(&mxLegionHandler::updateLegionBaseInfo, "LegionBaseInfo");
const Step keepLegionSet = toLegion(&mxLegionHandler::updateLegionSetInfo, "LegionSetInfo");
const Step keepLegionMembers = toLegion(&mxLegionHandler::updateMemberList, "MemberList");
const Step keepLegionApplicants = toLegion(&mxLegionHandler::updateApplyList, "ApplyList");
// Takes a single PlayerId and removes that applicant, where the step above hands over a whole
// list.
const Step dropLegionApplicant = toLegion(&mxLegionHandler::deleteApplyList, "PlayerId");

void keepLegion(const Answer& answer) {
  // Stores LegionInfo, the player's own membership, before the guild's detail. Unlike the toLegion
  // steps, the next line calls the handler even if the answer has no LegionDetail.
  store("LegionInfo")(answer);
  myLegion().updateLegionDetail(fromJson<Part<LegionDetail>>(at(answer.record, "LegionDetail")));
}

void keepLegionBoss(const Answer& answer) {
  // The boss's state lives inside the guild's detail, so without a detail, or without an object in
  // the answer, there is nothing to change.
  if (const Json& boss = at(answer.record, "LegionBossInfo"); myLegion().legionDetail && boss.is_object())
    myLegion().legionDetail.edit().LegionBossInfo = fromJson<LegionBossInfo>(boss);
}

// Windows are named by their class, so a renamed class has to be renamed here as well. These are
// the ones that make no sense without a guild.
const Step hideOwnLegion =
    hide({"qnLegionWnd", "qnLegionRollingWnd", "qnLegionDinnerWnd", "qnLegionBossWnd", "qnLegionDonateWnd",
          "qnLegionMenuWnd", "qnLegionApplyWnd", "qnLegionLimitedWnd", "qnLegionManageWnd", "qnLegionChangeWnd",
          "qnLegionSignChangeWnd", "qnLegionBossBuffWnd", "qnLegionBossRankWnd", "qnLegionBossAwardWnd"});
// The part of the list above that only officers may use. onLegionData closes it for a member who
// holds no office.
const Step hideOffice =
    hide({"qnLegionApplyWnd", "qnLegionLimitedWnd", "qnLegionManageWnd", "qnLegionChangeWnd", "qnLegionSignChangeWnd"});
const Step hideLegionSearch = hide({"qnLegionCreateWnd", "qnLegionMemberWnd", "qnLegionNoWnd"});

// The server also asks for this by itself: when he has been taken in, or removed, or others have come.
void onLegionData(const Answer& answer) {
  // The state before has to be read here, since keepLegion overwrites it. wasMember is stricter
  // than wasInAny: the detail held must also be that of the player's own guild.
  const long long before = myLegion().legionDetail->LegionBaseInfo->LegionId;
  const bool wasInAny = myLegion().isJoinedLegion(), wasMember = wasInAny && before == g_GameData->LegionInfo->LegionId;
  keepLegion(answer);
  // Looking means that a guild's card or the list of guilds is on the screen, where being taken in
  // should lead straight to the hall.
  const bool isLooking = g_Effects->isShown("qnLegionMemberWnd") || g_Effects->isShown("qnLegionNoWnd");
  // The first case that fits wins. Out of any guild: close its windows and leave the boss setup.
  // Just taken in while looking, or the hall was asked for: open it. Just taken in while busy
  // elsewhere: only a message. Otherwise he was a member already, and one without office loses the
  // officers' windows. So an officer who is demoted, with wasMember true and no open asked,
  // reaches the last case.
  if (!myLegion().isJoinedLegion())
    runSteps({toast(10681), hideOwnLegion, OPEN(leaveSetup, COMBAT_TYPE_LEGIONBOSS)}, answer);
  else if ((isLooking && !wasMember) || answer.asked("open"))
    runSteps({hideLegionSearch, OPEN(showLegionSceneWnd, answer.asked("func"))}, answer);
  else if (!wasInAny)
    g_Effects->toast(text(13051, myLegionBase().LegionName));  // he does something else meanwhile
  else if (!myLegion().isOfficer())
    hideOffice(answer);
  // Runs in all cases, and leaves the member list as it is if the answer brings none.
  keepLegionMembers(answer);
}

bool keepFoundLegions(const Answer& answer) {
  answer["SearchList"].into(myLegion().searchList);
  // An empty result gives a message and returns false, so Event_LegionSearchAck is not posted and
  // the window keeps the guilds it was showing.
  if (myLegion().searchList.empty()) toast(10679)(answer);
  return !myLegion().searchList.empty();
}

bool noteLegionApplied(const Answer& answer) {
  // A missing Ret counts as failure, like any code but RET_OK: the guild is not noted, and the
  // message and event that follow in the row are left out.
  if (answer["Ret"].value.is_null() || int(answer["Ret"]) != RET_OK) return false;
  myLegion().appliedIdList.push_back(answer.asked("tempLegionId"));
  return true;
}

// Runs after keepLegion, so isJoinedLegion already tells the outcome. If he was not taken in, he
// gets the same message as after an application, and the hall stays closed.
bool ifLegionTookHim(const Answer& answer) {
  if (!myLegion().isJoinedLegion()) toast(10670)(answer);
  return myLegion().isJoinedLegion();
}

void keepLegionLog(const Answer& answer) { answer["LogList"].into(myLegion().loglist); }

void startLegionFight(const Answer& answer) { runSteps(startFight(COMBAT_TYPE_LEGIONBOSS), answer); }

void tellOfLegionSweep(const Answer& answer) {
  // The awards are stored before the event goes out, so that its listeners find them. The event
  // carries the combat type because the list sits in the world handler and not in the guild's.
  answer["AwardList"].into(g_Self->kWorldHandler->sweepAwardList);
  g_GameEventMgr.sendEvent(Event_Boss_SaoDong_Ack, COMBAT_TYPE_LEGIONBOSS);
}
}  // namespace

// Steps run from left to right, and their order counts. After GS_Legion_Create_Ack the new guild
// is stored first, then the search windows close, and only then does the hall open, with the
// guild's data ready to draw. Rows for a fight likewise keep the boss's state before the fight
// starts or the result is posted. A const at this level would be private to the file; extern lets
// others link to the table.
extern const Answers legionAnswers{
    {"GS_Legion_Recommend_Ack", {toLegion(&mxLegionHandler::updateRecommendList, "RecommendList")}},
    {"GS_Legion_Search_Ack", {keepFoundLegions, post(Event_LegionSearchAck)}},
    {"GS_Legion_TipsInfo_Ack", {OPEN(showLegionMemberWnd, answer["LegionTipsInfo"].value)}},
    {"GS_Legion_Create_Ack", {change, keepLegion, hideLegionSearch, OPEN(showLegionSceneWnd)}},
    {"GS_Legion_Apply_Ack", {noteLegionApplied, toast(10670), post(Event_LegionApplyAck)}},
    {"GS_Legion_JoinQuick_Ack", {keepLegion, ifLegionTookHim, hide({"qnLegionNoWnd"}), OPEN(showLegionSceneWnd)}},
    {"GS_Legion_ClearJoinCD_Ack", {change, store("LegionInfo")}},
    {"GS_Legion_Quit_Ack", {keepLegion, toast(10680), hideOwnLegion}},

    {"GS_Legion_Data_Ack", {onLegionData}},
    {"GS_Legion_Members_Ack", {keepLegionMembers}},
    {"GS_LegionAux_LogList_Ack", {keepLegionLog, post(Event_LegionLogAck)}},

    {"GS_Legion_ApplyList_Ack", {keepLegionApplicants}},
    {"GS_Legion_ApplyPass_Ack", {dropLegionApplicant, keepLegionBase}},
    {"GS_Legion_ApplyPassAll_Ack", {keepLegionApplicants, keepLegionBase}},
    {"GS_Legion_ApplyRefuse_Ack", {dropLegionApplicant}},
    {"GS_Legion_ApplyRefuseAll_Ack", {keepLegionApplicants}},
    {"GS_Legion_Kick_Ack",
     {toast(11330), toLegion(&mxLegionHandler::deleteMemberList, "PlayerId"), keepLegionSet, keepLegionBase}},
    {"GS_Legion_NameChange_Ack", {toast(11333), keepLegionBase, change}},
    {"GS_Legion_IconChange_Ack", {toast(11333), keepLegionBase, change}},
    {"GS_Legion_SignChange_Ack", {keepLegionSet}},
    {"GS_Legion_JoinSet_Ack", {toast(10669), keepLegionBase, post(Event_LegionJoinSetAck)}},
    {"GS_Legion_OfficialSet_Ack", {keepLegionSet, post(Event_LegionMemberAck)}},

    {"GS_LegionAux_Donate_Ack", {change, keepLegion, post(Event_LegionAux_Donate)}},
    {"GS_LegionAux_DonateTarget_Ack", {change, store("LegionInfo"), post(Event_LegionDonateTarget)}},
    {"GS_LegionAux_Dinner_Ack", {change, store("LegionInfo"), post(Event_LegionDinner)}},
    {"GS_LegionAux_Rolling_Ack", {change, store("LegionInfo"), post(Event_LegionRollingOpenAck)}},
    {"GS_LegionAux_RollingEnd_Ack", {change, store("LegionInfo"), post(Event_LegionLuckCatEnd)}},

    {"GS_LegionBoss_FightPreview_Ack", {store("EnemyTeam"), post(Event_GS_LegionBoss_FightPreview_Ack, "BossId")}},
    {"GS_LegionBoss_FightStart_Ack", {changeOrAsk, unlessFighting, keepLegionBoss, startLegionFight}},
    {"GS_LegionBoss_FightResult_Ack",
     endFight({change, store("LegionInfo"), keepLegionBoss}, Event_LegionBossResult_Ack, Event_LegionBossAck)},
    {"GS_LegionBoss_SaoDang_Ack",
     {changeQuietly, store("LegionInfo"), keepLegionBoss, post(Event_LegionBossAck), tellOfLegionSweep}},
    {"GS_LegionBoss_PassAward_Ack", {change, store("LegionInfo"), post(Event_LegionBossAck)}},
    {"GS_LegionBoss_BuyCombat_Ack", {change, store("LegionInfo"), post(Event_LegionBossAck)}},
    {"GS_LegionBoss_RankList_Ack", {OPEN(showLegionBossRank, answer["RankList"].value)}},
    {"GS_LegionBoss_RecordList_Ack", {OPEN(showBossRecordWnd, answer["RecordList"].value)}},
};
