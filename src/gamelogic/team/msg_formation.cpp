/*
 * Sends the requests about formations and teams, and lists what happens when each answer comes. A
 * request changes no team by itself: the answer's row stores the new data, and then takes over the
 * battle team or posts the event on which the pages redraw. Values that only the client needs go
 * along in a second list and are read back through asked().
 */
#include "gamelogic/team/msg_formation.h"

#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/screens.h"

namespace {
// For requests that carry nothing but the formation and keep nothing for their answer.
void sendFormation(std::string_view message, int formationId) { send(message, {{"FormationId", formationId}}); }
}  // namespace

void GS_Formation_Activate_Req(int formationId) {
  // The second list keeps the id for the answer, whose row opens the new formation's window with
  // it.
  send("GS_Formation_Activate_Req", {{"FormationId", formationId}}, {{"FormationId", formationId}});
}
void GS_Formation_LevelUpgrade_Req(int formationId, int count) {
  send("GS_Formation_LevelUpgrade_Req", {{"FormationId", formationId}, {"Count", count}});
}
void GS_Formation_GradeUpgrade_Req(int formationId) { sendFormation("GS_Formation_GradeUpgrade_Req", formationId); }
void GS_Formation_ActSkillLevel_Req(int formationId) {
  mxFormationHandler& formations = *g_Self->kFormation;
  // The formation and its skill level are noted before the request, since the answer will replace
  // the stored data. Without a skill, lastLevel keeps its former value.
  formations.lastFormationId = formationId;
  if (const ActSkillInfo* skill = formations.getFormationActSkill(formationId)) formations.lastLevel = skill->Level;
  sendFormation("GS_Formation_ActSkillLevel_Req", formationId);
}
void GS_Formation_SetFormation_Req(int formationId) { sendFormation("GS_Formation_SetFormation_Req", formationId); }
void GS_Formation_TipsInfo_Req(long long playerId, int tipType, int param) {
  // The server is told only the player; what the card should offer waits here for showCard().
  send("GS_Formation_TipsInfo_Req", {{"PlayerId", std::int64_t(playerId)}}, {{"tipType", tipType}, {"param", param}});
}

void GS_Layout_Set_Req(int index, const std::string& name, const std::vector<int>& heroes, int formationId) {
  send("GS_Layout_Set_Req", {{"Index", index},
                             {"Name", name},
                             {"Layout", json::array(heroes.begin(), heroes.end())},
                             {"FormationId", formationId}});
}
void GS_Layout_SortTop_Req(int index) { send("GS_Layout_SortTop_Req", {{"Index", index}}); }
void GS_Layout_Remove_Req(int index) { send("GS_Layout_Remove_Req", {{"Index", index}}); }
void GS_Layout_SetBattle_Req(int formationId, const std::vector<int>& heroes) {
  // Spreads the five positions over the grid, as this request carries the slots. GS_Layout_Set_Req
  // sends its list as it was given.
  const auto team = FormationSlots::ofPositions(heroes);
  send("GS_Layout_SetBattle_Req", {{"FormationId", formationId}, {"Layout", json::array(team.begin(), team.end())}});
}

namespace {
// Reads BattleLayout from the game data, so it must come after the step that stores it.
void takeTeam() { g_Self->kFormation->updateServerFormation(*g_GameData->BattleLayout); }
void teamAnswered() { g_Self->kFormation->onLayoutAnswered(); }
void raiseTech() { g_TechUpgradeFlag = true; }
void raiseFormation() { g_FormationFlag = true; }
void showCard(const Answer& answer) {
  SHOW(showTipPlayerWnd, answer["TipsInfo"].value, answer.asked("tipType"), answer.asked("param"));
}
}  // namespace

// The order within a row matters: data is stored before takeTeam reads it, and the event is posted
// last, so that listeners find the new data and the raised flags. The answer to
// GS_Formation_SetLayout shows no toast, unlike those to a chosen formation or saved team. Without
// extern, a const here would be invisible to other files.
extern const Answers formationAnswers{
    {"GS_Formation_Activate_Ack",
     {store("FormationInfo"), change, OPEN(showNewTechWnd, answer.asked("FormationId")), post(Event_Update_Formation)}},
    {"GS_Formation_LevelUpgrade_Ack", {call(raiseTech), change, store("FormationInfo"), post(Event_Update_Formation)}},
    {"GS_Formation_GradeUpgrade_Ack", {call(raiseTech), change, store("FormationInfo"), post(Event_Update_Formation)}},
    {"GS_Formation_ActSkillLevel_Ack",
     {change, store("FormationInfo"), call(raiseFormation), post(Event_Update_Formation)}},
    {"GS_Formation_SetFormation_Ack", {store("BattleLayout"), change, call(takeTeam), toast(11333)}},
    {"GS_Formation_SetLayout_Ack", {call(teamAnswered), store("BattleLayout"), change, call(takeTeam)}},
    {"GS_Formation_TipsInfo_Ack", {showCard}},
    {"GS_Layout_SetBattle_Ack", {store("BattleLayout"), change, call(takeTeam), toast(11333)}},
    {"GS_Layout_Set_Ack", {store("LayoutInfo"), post(Event_SetMultLayout)}},
    {"GS_Layout_SortTop_Ack", {store("LayoutInfo"), post(Event_SetMultLayout)}},
    {"GS_Layout_Remove_Ack", {store("LayoutInfo"), post(Event_SetMultLayout)}},
};
