/*
 * Sends the requests of the grade race and lists, for each answer, the steps that deal with it.
 * The keep functions put what came into the grade handler, where the windows read it; the steps
 * after them post events or open windows, so storing has to stand first in a row. Most requests
 * carry no data, and the server's answer brings the new race record. The confirmation of a series
 * goes its own way: its record is held back until its outcome has been dealt with.
 */
#include "gamelogic/grade/msg_grade.h"

#include "gamebase/text.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/grade/screens.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"

void GS_GradeRace_Data_Req() { send("GS_GradeRace_Data_Req"); }
void GS_GradeRace_SeasonInit_Req() { send("GS_GradeRace_SeasonInit_Req"); }
void GS_GradeRace_TargetAward_Req() { send("GS_GradeRace_TargetAward_Req"); }
void GS_GradeRace_HistoryAward_Req() { send("GS_GradeRace_HistoryAward_Req"); }
void GS_GradeRace_LogList_Req() { send("GS_GradeRace_LogList_Req"); }

void GS_GradeRace_RandomFightStart_Req() { send("GS_GradeRace_RandomFightStart_Req"); }
void GS_GradeRace_SelectCombatList_Req() { send("GS_GradeRace_SelectCombatList_Req"); }
void GS_GradeRace_SelectFightStart_Req(long long playerId) {
  send("GS_GradeRace_SelectFightStart_Req", {{"PlayerId", std::int64_t(playerId)}});
}
void GS_GradeRace_SelectBuyCombat_Req(int count) { send("GS_GradeRace_SelectBuyCombat_Req", {{"Count", count}}); }

void GS_GradeRace_UpgradeBuff_Req() { send("GS_GradeRace_UpgradeBuff_Req"); }
void GS_GradeRace_UpgradeFightStart_Req() { send("GS_GradeRace_UpgradeFightStart_Req"); }
// The first test covers the time until the answer is here, the second the time from then on, while
// onSeriesConfirmed has left a record held.
void GS_GradeRace_UpgradeConfirm_Req() {
  if (!isInFlight("GS_GradeRace_UpgradeConfirm_Req") && !g_Self->kGradeHandler->conGradeRaceData)
    send("GS_GradeRace_UpgradeConfirm_Req");
}

namespace {
// An answer without a race record leaves the present one as it is.
void keepRace(const Answer& answer) {
  if (answer["GradeRaceInfo"].value.is_object()) g_Self->kGradeHandler->updateGradeRaceInfo(answer["GradeRaceInfo"]);
}
void keepRaceFight(const Answer& answer) { g_Self->kGradeHandler->resultFightInfo = answer["FightInfo"]; }
// The whole answer is kept, since the match window takes both the battle and the enemy from it.
void keepRaceMatch(const Answer& answer) { g_Self->kGradeHandler->matchFightData = answer.record; }
void keepRaceOpponents(const Answer& answer) { answer["CombatList"].into(g_Self->kGradeHandler->combatList); }

// Runs after keepRace, so it decides by the record that has just come. A closed race only gets a
// toast; a waiting season award goes before the main window.
void enterRace() {
  if (!g_Self->kGradeHandler->isGradeRaceOpen())
    g_Effects->toast(text(11031));
  else if (g_GameData->GradeRaceInfo->SelfInfo.SeasonAward.waits())
    SHOW(showGradeSubjectWnd);
  else
    SHOW(showGradeWnd);
}

// The members bear the names of their types, hence the leading colons. Either may be absent from
// the answer.
struct UpgradeConfirmAck {
  std::optional<::GradeRaceInfo> GradeRaceInfo;
  std::optional<::UpgradeInfo> UpgradeInfo;
  FIELDS(GradeRaceInfo, UpgradeInfo)
};
// Whether the series was lost is read first, from the record that the held one is to replace. If
// the grade changed, say from 5 to 4, the change window opens and the record stays held. If it is
// still 5, the record is applied at once, and after a lost series the lose window shows what it
// cost.
void onSeriesConfirmed(const UpgradeConfirmAck& ack) {
  const bool wasLost = g_GameData->GradeRaceInfo->fight().RaceState == EGradeRaceState::UpgradFail;
  const std::optional<UpgradeInfo>& outcome = ack.UpgradeInfo;
  g_Self->kGradeHandler->conGradeRaceData = ack.GradeRaceInfo;
  if (outcome && outcome->GradeChange.before != outcome->GradeChange.after) return SHOW(showGradeChangeWnd, *outcome);
  g_Self->kGradeHandler->applyHeldRecord();
  if (outcome && wasLost) SHOW(showGradeLose, &*outcome);
}
}  // namespace

// A const at namespace scope is local to its file unless declared extern. The result of a series
// fight stores only the race and no fight info, so the result windows must not look for points
// after one.
extern const Answers gradeAnswers{
    {"GS_GradeRace_Data_Ack", {keepRace, change, call(enterRace)}},
    {"GS_GradeRace_SeasonInit_Ack", {keepRace, change, post(Event_Grade_SeasonInit_Ack)}},
    {"GS_GradeRace_TargetAward_Ack", {keepRace, change}},
    {"GS_GradeRace_HistoryAward_Ack", {keepRace, change}},
    {"GS_GradeRace_LogList_Ack",
     {OPEN(showGradeLogWnd, fromJson<std::vector<GradeLogEntry>>(answer["LogList"].value))}},

    {"GS_GradeRace_RandomFightStart_Ack", {keepRaceMatch, unlessFighting, post(Event_RandomFightStart_Ack)}},
    {"GS_GradeRace_RandomFightResult_Ack", endFight({keepRace, keepRaceFight, change}, Event_RandomFightResult_Ack)},
    {"GS_GradeRace_SelectCombatList_Ack", {keepRaceOpponents, post(Event_SelectCombatList_Ack)}},
    {"GS_GradeRace_SelectFightStart_Ack", startFight(COMBAT_TYPE_GRADERACESELECT)},
    {"GS_GradeRace_SelectFightResult_Ack", endFight({keepRace, keepRaceFight, change}, Event_SelectFightResult_Ack)},
    {"GS_GradeRace_SelectBuyCombat_Ack", {toast(10678), keepRace, change}},

    {"GS_GradeRace_UpgradeBuff_Ack", {keepRace, change, post(Event_UpgradeBuff_Ack)}},
    {"GS_GradeRace_UpgradeFightStart_Ack", {keepRaceMatch, unlessFighting, post(Event_UpgradeFightStart_Ack)}},
    {"GS_GradeRace_UpgradeFightResult_Ack", endFight({keepRace}, Event_UpgradeFightResult_Ack)},
    {"GS_GradeRace_UpgradeConfirm_Ack", {call(onSeriesConfirmed)}},
};
