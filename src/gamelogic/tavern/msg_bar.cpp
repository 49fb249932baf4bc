/*
 * Sends the tavern's requests and takes in their answers. Each answer named in barAnswers runs its
 * steps in order: the player's data and the bar handler are brought up to date first, and the
 * event that makes the windows redraw comes last.
 */
#include "gamelogic/tavern/msg_bar.h"

#include "gamebase/events.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Bar_Data_Req() { send("GS_Bar_Data_Req"); }
void GS_Bar_Draw_Req(int barType, int count, bool again) {
  g_Self->kBarHandler->isAgain = again;
  // The last argument keeps the type with the request, for takeDraw to read back through
  // answer.asked.
  send("GS_Bar_Draw_Req", {{"BarType", barType}, {"Count", count}}, {{"BarType", barType}});
}
void GS_Bar_TargetAward_Req(int barType) { send("GS_Bar_TargetAward_Req", {{"BarType", barType}}); }
void GS_Bar_SetCountry_Req(int country) { send("GS_Bar_SetCountry_Req", {{"Country", country}}); }
void GS_Bar_SetHopeHero_Req(const std::vector<int>& hopeIds) {
  send("GS_Bar_SetHopeHero_Req", {{"HopeList", toJson(hopeIds)}});
}

namespace {
Part<BarInfo> tavernOf(const Answer& answer) { return fromJson<Part<BarInfo>>(at(answer.record, "BarInfo")); }
void keepTavern(const Answer& answer) { g_Self->kBarHandler->updateBarInfoAwardList(tavernOf(answer)); }

void takeDraw(const Answer& answer) {
  // Marked before changeQuietly, so that the marks go by what the player had before this draw.
  auto awards = markKnownHeroes(fromJson<std::vector<Award>>(at(answer.record, "AwardList")));
  changeQuietly(answer);
  // Has to precede the event, whose listener in the tavern reads the awards from the handler at
  // once.
  g_Self->kBarHandler->updateBarInfoAwardList(tavernOf(answer), std::move(awards));
  g_GameEventMgr.sendEvent(Event_BarDraw_Ack, int(answer.asked("BarType")));
}
}  // namespace

// A const at namespace scope is private to its source unless declared extern, which lets other
// sources refer to this table.
extern const Answers barAnswers{
    {"GS_Bar_Data_Ack", {store("BarInfo"), post(Event_SetHopeHero_Ack)}},
    {"GS_Bar_Draw_Ack", {takeDraw}},
    {"GS_Bar_TargetAward_Ack", {change, keepTavern, post(Event_BarTarget_Ack)}},
    {"GS_Bar_SetCountry_Ack", {change, keepTavern, post(Event_SetCountry_Ack)}},
    {"GS_Bar_SetHopeHero_Ack", {toast(11505), keepTavern, post(Event_SetHopeHero_Ack)}},
};
