/*
 * Sends the mirage's requests and says what happens when the server answers. The requests return
 * at once and change nothing locally; mirageAnswers maps each answer's name to steps that store
 * the new state in the handler and then open a window or post an event. The screens therefore read
 * from the handler and learn of changes through events, not from the calls that they made.
 */
#include "gamelogic/mirage/msg_mirage.h"

#include "gamecore/combat/combat_define.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/paid_answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/mirage/screens.h"

// The open mark is handed over apart from the message's own fields. The answer's openOr step
// chooses between opening the window and posting the update event; refreshMirage sends the same
// message without the mark.
void GS_Mirage_Data_Req() { send("GS_Mirage_Data_Req", {}, {{"open", true}}); }
void refreshMirage() { send("GS_Mirage_Data_Req"); }
void GS_Mirage_ChooseHero_Req(const FormationSlots& team) {
  // The slots go out in their order, empty places included, so a hero's position in the array is
  // his place.
  send("GS_Mirage_ChooseHero_Req", {{"Layout", json::array(team.begin(), team.end())}});
}
void GS_Mirage_Revive_Req() { send("GS_Mirage_Revive_Req"); }
void GS_Mirage_LayerAward_Req(int layer) { send("GS_Mirage_LayerAward_Req", {{"Layer", layer}}); }

// All three values come from the pouch window and the tapped cell, and are sent once the hero has
// arrived there.
void GS_Mirage_EventBuff_Req(int cell, int buffIndex, int heroTid) {
  send("GS_Mirage_EventBuff_Req", {{"Index", cell}, {"BuffIndex", buffIndex}, {"HeroTid", heroTid}});
}
void GS_Mirage_RefreshBuff_Req(int cell) { send("GS_Mirage_RefreshBuff_Req", {{"Index", cell}}); }
void GS_Mirage_EventBox_Req(int cell) { send("GS_Mirage_EventBox_Req", {{"Index", cell}}); }
void GS_Mirage_EventPortal_Req(int cell) { send("GS_Mirage_EventPortal_Req", {{"Index", cell}}); }
void GS_Mirage_EventSpring_Req(int cell) { send("GS_Mirage_EventSpring_Req", {{"Index", cell}}); }
void GS_Mirage_EventAltar_Req(int cell) { send("GS_Mirage_EventAltar_Req", {{"Index", cell}}); }
void GS_Mirage_EventBarrack_Req(int cell) { send("GS_Mirage_EventBarrack_Req", {{"Index", cell}}); }
// The second half of a barrack's visit: the first request brings the list of heroes, this one
// names the hero chosen from it.
void GS_Mirage_ChooseBarrackHero_Req(int cell, int heroTid) {
  send("GS_Mirage_ChooseBarrackHero_Req", {{"Index", cell}, {"HeroTid", heroTid}});
}
// Starts no fight. Its answer brings both teams and opens the setup window, which also sends this
// to recover after a save that came to nothing.
void GS_Mirage_FightPreview_Req(int cell) { send("GS_Mirage_FightPreview_Req", {{"Index", cell}}); }
void GS_Mirage_FightStart_Req(int cell) { send("GS_Mirage_FightStart_Req", {{"Index", cell}}); }

namespace {
// Takes the heroes out of the named team's HeroList; it serves the player's own side and the
// enemy's alike.
std::vector<MirageHero> mirageTeamIn(const Answer& answer, std::string_view team) {
  return fromJson<std::vector<MirageHero>>(at(answer[team].value, "HeroList"));
}

void storeMirageMap(const Answer& answer) { g_Self->kMirageHandler->updateMirageInfoData(answer["MirageInfo"].value); }
void storeMirageHeroes(const Answer& answer) { g_Self->kMirageHandler->updateMirageHeroList(answer["MirageHeroList"]); }
// Shared by the answers to a saved layout and to a preview, so both leave the handler with the
// team as the server has it.
void storeMirageTeam(const Answer& answer) {
  g_Self->kMirageHandler->updateServerFormation(mirageTeamIn(answer, "SelfTeam"));
}
bool startMirageFight(const Answer& answer) { return runSteps(startFight(COMBAT_TYPE_MIRAGE), answer); }
}  // namespace

// Storing comes before opening or posting, because the windows read the handler as soon as they
// are told. After RefreshBuff the map is stored first, and the pouch window then finds the new
// offer in it. The portal posts its own event in place of Event_Update_MirageInfo, which would
// redraw the map before the clouds cover it. The preview stores both teams before it opens the
// setup window, whose refresh uses them.
extern const Answers mirageAnswers{
    {"GS_Mirage_Data_Ack", {storeMirageMap, storeMirageHeroes, openOr(OPEN(showMirageWnd), Event_Update_MirageInfo)}},
    {"GS_Mirage_ChooseHero_Ack", {storeMirageHeroes}},
    {"GS_Mirage_Revive_Ack", {storeMirageHeroes, change}},
    {"GS_Mirage_LayerAward_Ack", {change, storeMirageMap, post(Event_Update_MirageInfo)}},

    {"GS_Mirage_EventBuff_Ack", {storeMirageMap, storeMirageHeroes}},
    {"GS_Mirage_RefreshBuff_Ack", {changeOrAsk, storeMirageMap, post(Event_MirageRefreshBuff_Ack)}},
    {"GS_Mirage_EventBox_Ack", {change, storeMirageMap, post(Event_Update_MirageInfo)}},
    {"GS_Mirage_EventPortal_Ack", {storeMirageMap, post(Event_MirageEventPortal_Ack)}},
    {"GS_Mirage_EventSpring_Ack", {storeMirageMap, storeMirageHeroes}},
    {"GS_Mirage_EventAltar_Ack", {storeMirageMap, storeMirageHeroes, OPEN(showMirageAltarWnd, answer["RecoverHero"])}},
    {"GS_Mirage_EventBarrack_Ack", {OPEN(showMirageBarrackWnd, answer["Index"], answer["BarrackHeroList"])}},
    {"GS_Mirage_ChooseBarrackHero_Ack", {storeMirageMap, storeMirageHeroes}},

    {"GS_Mirage_SetLayout_Ack", {storeMirageTeam}},
    {"GS_Mirage_FightPreview_Ack",
     {storeMirageTeam, store("EnemyTeam"),
      OPEN(showMirageEmbattleWnd, answer["Index"], mirageTeamIn(answer, "EnemyTeam"))}},
    {"GS_Mirage_FightStart_Ack", {unlessFighting, change, startMirageFight}},
    {"GS_Mirage_FightResult_Ack", endFight({storeMirageMap, change}, Event_MirageFightResult_Ack)},
};
