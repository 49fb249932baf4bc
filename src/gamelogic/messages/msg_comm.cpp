/*
 * Sends the general requests of the player and lists what their answers set off. A request puts
 * its fields for the server into the record and what only the answer needs into the kept values,
 * which the handlers read back with asked(). Notices of the server come in through the same table:
 * one calls a battle off, another names data to be fetched again, which SyncMsg then does quietly.
 * Most handlers write to g_Self or g_GameData, so the order of effects within an entry matters.
 */
#include "gamelogic/messages/msg_comm.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/settings.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/process_table.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/paid_answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/settings/screens.h"

void GS_Game_Data_Req() { send("GS_Game_Data_Req"); }
void GS_Game_ActCode_Req(const std::string& code) { send("GS_Game_ActCode_Req", {{"Code", code}}); }
void GS_Reset_RoleName_Req(const std::string& name) { send("GS_Reset_RoleName_Req", {{"RoleName", name}}); }
void GS_Reset_HeadId_Req(int headId) { send("GS_Reset_HeadId_Req", {{"HeadId", headId}}); }
void GS_Reset_HeadFrameId_Req(int headFrameId) { send("GS_Reset_HeadFrameId_Req", {{"HeadFrameId", headFrameId}}); }
void GS_Reset_StyleId_Req(int styleId) { send("GS_Reset_StyleId_Req", {{"StyleId", styleId}}); }
// The item is kept as well as sent, because showNewFrame must find the frame that belongs to it
// when the answer comes.
void GS_Bag_HeadFrameActive_Req(int itemId) {
  send("GS_Bag_HeadFrameActive_Req", {{"TemplateId", itemId}}, {{"item", itemId}});
}
// Keeps the item for showNewStyle, as the frame request does for its own handler.
void GS_Bag_PlayerStyleActive_Req(int itemId) {
  send("GS_Bag_PlayerStyleActive_Req", {{"TemplateId", itemId}}, {{"item", itemId}});
}
// quietly is no field of the request. It is kept for takeExchange, which chooses by it how the
// change is applied.
void GS_Exchange_Money_Req(int moneyType, int count, bool quietly) {
  send("GS_Exchange_Money_Req", {{"MoneyType", moneyType}, {"Count", count}}, {{"quietly", quietly}});
}
void GS_Exchange_Discount_Req(int moneyType, int count) {
  send("GS_Exchange_Discount_Req", {{"MoneyType", moneyType}, {"Count", count}});
}
void GS_Func_UnlockAward_Req(int funcType) { send("GS_Func_UnlockAward_Req", {{"FuncType", funcType}}); }
void GS_Game_SkipGuide_Req() { send("GS_Game_SkipGuide_Req"); }

// Progress is remembered in the settings under a key that begins with the player's id, so several
// players on one device don't hold back each other's steps.
void GL_Game_Process_Req(const std::string& name) {
  const std::string key = numText(g_Self->getPlayerId()) + "_ProcessName";
  const ProcessStep *step = mxProcessTable.getRecord(name), *last = mxProcessTable.getRecord(getConfigValue(key));
  // Steps are compared by their index in the table. If the last one has index 5, steps 3 and 5
  // stop here and step 6 goes on. When either name has no record there is nothing to compare, and
  // the step is saved and sent.
  if (step && last && step->index <= last->index) return;
  // Saved before sending, without waiting for the answer, so a second call with the same step
  // already ends above.
  setConfigValue(key, name);
  sendQuietly("GL_Game_Process_Req", {{"Name", name}});
}

// Turns the number into a message name and sends it only if it is in the list; other numbers are
// passed over silently. A new kind of data that the server may call out of date must be added
// here, and its request must work with an empty record. Nothing is kept, so answers that look for
// "open" find none and only refresh.
void SyncMsg(int request) {
  static constexpr std::string_view known[] = {"GS_Game_Data_Req",
                                               "GS_Friends_List_Req",
                                               "GS_Friends_ApplyList_Req",
                                               "GS_Legion_Data_Req",
                                               "GS_Arena_Data_Req",
                                               "GS_Arena_CombatList_Req",
                                               "GS_Pay_SuccessOrder_Req",
                                               "GS_Pay_VipShopInfo_Req",
                                               "GS_Mail_GetList_Req",
                                               "GS_DailyTask_Data_Req",
                                               "GS_MijiTask_Data_Req",
                                               "GS_MonthTask_Data_Req",
                                               "GS_Arena_RecordList_Req",
                                               "GS_Legion_ApplyList_Req",
                                               "GS_Activity_Data_Req",
                                               "GS_Overlord_Data_Req",
                                               "GS_Vip_ActivityData_Req",
                                               "GS_Zhanling_Data_Req",
                                               "GS_Peerage_Data_Req",
                                               "GS_NoviceTask7_Data_Req",
                                               "GS_NoviceTask14_Data_Req",
                                               "GS_Operate_Data_Req",
                                               "GS_VipShop_GrowthGiftActive_Req",
                                               "GS_Season_Data_Req",
                                               "GS_Operate_HolidayTaskData_Req",
                                               "GS_Activity_ArtVoteData_Req"};
  const std::string& name = messageName(request);
  // Nobody who has left the game wants its data.
  if (g_Self && g_GameData && contains(known, name)) sendQuietly(name);
}

namespace {
struct SyncNtf {
  std::vector<int> IdList;
  FIELDS(IdList)
};
// Each number is handled by itself: one that SyncMsg passes over doesn't stop those after it.
void onSync(const SyncNtf& ntf) {
  for (const int request : ntf.IdList) SyncMsg(request);
}

// The server has called the battle off, and says why.
void onFightQuit(const Answer& answer) {
  // The notice can arrive when no battle is on; then it is dropped whole, and no error is shown
  // either.
  if (!g_CombatSystem || !g_CombatSystem->isBattleOn()) return;
  g_CombatSystem->finish();
  const int code = answer["ErrorCode"];
  g_Effects->toastError(getErrorCodeMap(code), code);
}

// A team that is under way stands until its own answer comes.
void onDataReplaced() {
  // Runs after replaceState, so BattleLayout is already the one just received. If a layout request
  // is still open, that state may be older than the team the player has just set, and taking it
  // would undo his choice on the screen.
  if (!isInFlight("GS_Formation_SetLayout_Req")) g_Self->kFormation->updateServerFormation(*g_GameData->BattleLayout);
}
// Shared by the answers for head, head frame and style, which all bring RoleBaseInfo.
void updateBaseInfo(const Answer& answer) { g_Self->updateBaseInfo(answer["RoleBaseInfo"]); }
// Reads the record twice: whole, as the player's MoneyExchange, and then for its ExchangeList,
// which goes into the stored state. Only after that is the change applied, in the quiet way if the
// request was made with quietly.
void takeExchange(const Answer& answer) {
  g_Self->ExchangeMoney = fromJson<MoneyExchange>(answer.record);
  store("ExchangeList")(answer);
  answer.asked("quietly") ? changeQuietly(answer) : change(answer);
}

// The first chapter lies behind him: the campaign turns to the next.
void leaveFirstChapter() {
  afterAwards([] { SHOW(showMain, EMainTab::Force); });
}

// Only what the player did not have before is worth a popup.
void showNewFrame(const Answer& answer) {
  // Must stand before store("HeadFrameList") in its entry: once the new list is stored, the frame
  // would count as unlocked and the popup would never show. An item without a row in the frame
  // table shows nothing.
  const int item = answer.asked("item");
  const HeadFrameRow* frame = mxHeadFrameTable.getRecordByProps(item);
  if (frame && !g_Self->isHeadFrameUnLocker(frame->id)) SHOW(showActiveWnd, item, false);
}
// Same rule as for frames: it has to run before store("PlayerStyleList"). The last argument of
// showActiveWnd is true for a style and false for a frame.
void showNewStyle(const Answer& answer) {
  const int item = answer.asked("item");
  const PlayerStyleRow* style = mxPlayerStyleTable.getRecordByProps(item);
  if (style && !g_Self->isStyleUnLocker(style->id)) SHOW(showActiveWnd, item, true);
}
}  // namespace

// One entry for each message, with its effects in the order they are meant to happen. An answer
// about a head frame that brings no DataChange makes changeOrAsk request the whole state, which
// then arrives through the first entry. The process answer needs no effect but still has its
// entry. A discount posts the money event too, so whoever listens for ordinary exchanges also
// hears of it.
extern const Answers commAnswers{
    {"GS_Game_Data_Ack", {replaceState, call(onDataReplaced), post(Event_Update_Data)}},
    {"GS_Game_SyncMsg_Ntf", {call(onSync)}},
    {"GS_Game_FightQuit_Ntf", {onFightQuit}},
    {"GS_Game_ActCode_Ack", {change, post(Event_Activity_Ack)}},
    {"GS_Game_SkipGuide_Ack", {store("ForceInfo"), change, post(Event_StarAward_Ack), call(leaveFirstChapter)}},
    {"GL_Game_Process_Ack", {}, anytime},
    {"GS_Reset_RoleName_Ack", {change}},
    {"GS_Reset_HeadId_Ack", {updateBaseInfo}},
    // A frame strengthens all heroes.
    {"GS_Reset_HeadFrameId_Ack", {updateBaseInfo, changeOrAsk, hide({"qnActiveWnd"})}},
    {"GS_Reset_StyleId_Ack", {updateBaseInfo, hide({"qnActiveWnd"})}},
    {"GS_Bag_HeadFrameActive_Ack", {showNewFrame, store("HeadFrameList"), change, post(Event_Bag_HeadFrameActive_Ack)}},
    {"GS_Bag_PlayerStyleActive_Ack",
     {showNewStyle, store("PlayerStyleList"), change, post(Event_Bag_PlayerStyleActive_Ack)}},
    {"GS_Exchange_Money_Ack", {takeExchange, post(Event_Exchange_Money_Ack)}},
    {"GS_Exchange_Discount_Ack",
     {store("DiscountList"), change, post(Event_Exchange_Discount_Ack), post(Event_Exchange_Money_Ack)}},
    {"GS_Func_UnlockAward_Ack", {store("FuncAwardInfo"), change, post(Event_GS_Func_UnlockAward_Ack)}},
};
