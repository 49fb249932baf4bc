/*
 * Sends the requests of the live events and handles their answers. A request is a name with its
 * fields; some also pass values that the answer's steps read back through answer.asked. The table
 * at the end maps each answer to steps, which typically store the changed part of OperateInfo and
 * then post the event that open windows listen to. Draws with an animation are the exception:
 * their records go to holders in kOperateHandler. The fusion puzzle also keeps its board there,
 * apart from OperateInfo, and the two must belong to the same event.
 */
#include "gamelogic/events/msg_operate.h"

#include "engine/lists.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/games/fusion_board.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/holiday/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/minigames/screens.h"

// The answer replaces the whole of OperateInfo, so pointers to event records do not outlive it.
void GS_Operate_Data_Req() { send("GS_Operate_Data_Req"); }
// The caller names the request, so the kinds whose claims differ only in name can share this one
// function.
void claimEventTarget(std::string_view request, const std::string& uuid, int index) {
  send(request, {{"UUID", uuid}, {"Index", index}});
}
void GS_Operate_DailyActive_Req(const std::string& uuid) { send("GS_Operate_DailyActive_Req", {{"UUID", uuid}}); }

// ---- Shops and exchanges ----
void GS_Operate_LimitTimeShop_Req(const std::string& uuid, int index, int count) {
  // Index picks the offer within the event, and Count says how many times to take it. The answer
  // brings LimitTimeShopList anew.
  send("GS_Operate_LimitTimeShop_Req", {{"UUID", uuid}, {"Index", index}, {"Count", count}});
}
void GS_Operate_PropsExchange_Req(const std::string& uuid, int index, int count) {
  send("GS_Operate_PropsExchange_Req", {{"UUID", uuid}, {"Index", index}, {"Count", count}});
}
// Has the same fields as the other exchanges but its own list, JiZiList, in the answer.
void GS_Operate_JiZi_Req(const std::string& uuid, int index, int count) {
  send("GS_Operate_JiZi_Req", {{"UUID", uuid}, {"Index", index}, {"Count", count}});
}
void GS_Operate_ResourceExchange_Req(const std::string& uuid, int index, int count) {
  send("GS_Operate_ResourceExchange_Req", {{"UUID", uuid}, {"Index", index}, {"Count", count}});
}
// Claims a target of the exchange event. Its answer updates PropsExchangeList, the same list as an
// exchange does.
void GS_Operate_PropsExchangeTarget_Req(const std::string& uuid, int index) {
  send("GS_Operate_PropsExchangeTarget_Req", {{"UUID", uuid}, {"Index", index}});
}
// Names only the event. The fashion is found in the awards of the answer, where presentFashion
// looks for it.
void GS_Operate_LimitTimeFashion_Req(const std::string& uuid) {
  send("GS_Operate_LimitTimeFashion_Req", {{"UUID", uuid}});
}
// Names the fashion by its own id, while presentFashion later finds it by the id of the item
// awarded.
void GS_Operate_FashionShop_Req(const std::string& uuid, int fashionId) {
  send("GS_Operate_FashionShop_Req", {{"UUID", uuid}, {"FashionId", fashionId}});
}

// ---- Draws ----
void GS_Operate_LimitTimeHeroDraw_Req(const std::string& uuid, int count) {
  send("GS_Operate_LimitTimeHeroDraw_Req", {{"UUID", uuid}, {"Count", count}});
}
void GS_Operate_LimitTimeHeroScore_Req(const std::string& uuid, int index) {
  send("GS_Operate_LimitTimeHeroScore_Req", {{"UUID", uuid}, {"Index", index}});
}
void GS_Operate_LimitVipHeroAward_Req(const std::string& uuid, int index) {
  send("GS_Operate_LimitVipHeroAward_Req", {{"UUID", uuid}, {"Index", index}});
}
// The answer does not store the lanterns at once; holdLanternDraw keeps them back until the light
// has run.
void GS_Operate_PrayLanternDraw_Req(const std::string& uuid, int count) {
  send("GS_Operate_PrayLanternDraw_Req", {{"UUID", uuid}, {"Count", count}});
}
void GS_Operate_PrayLanternTarget_Req(const std::string& uuid, int floor) {
  send("GS_Operate_PrayLanternTarget_Req", {{"UUID", uuid}, {"Floor", floor}});
}
// The answer posts both the general update and Event_PrayLanternSelect_Ack, after a toast.
void GS_Operate_PrayLanternSelect_Req(const std::string& uuid, int index) {
  send("GS_Operate_PrayLanternSelect_Req", {{"UUID", uuid}, {"Index", index}});
}
void GS_Operate_PrayLanternUltimate_Req(const std::string& uuid) {
  send("GS_Operate_PrayLanternUltimate_Req", {{"UUID", uuid}});
}
void GS_Operate_LimitVipHeroDraw_Req(const std::string& uuid, int count) {
  // The count is given twice: "Count" is a field of the request, and "count" is what
  // holdVipHeroDraw reads back when the answer comes.
  send("GS_Operate_LimitVipHeroDraw_Req", {{"UUID", uuid}, {"Count", count}}, {{"count", count}});
}

// ---- Games ----
void GS_Operate_ScratchCard_Req(const std::string& uuid, int index) {
  send("GS_Operate_ScratchCard_Req", {{"UUID", uuid}, {"Index", index}});
}
void GS_Operate_ScratchCardTarget_Req(const std::string& uuid, int index) {
  send("GS_Operate_ScratchCardTarget_Req", {{"UUID", uuid}, {"Index", index}});
}
// Like the other two scratch requests, it gets ScratchCardList back, so one redraw serves all
// three.
void GS_Operate_ScratchCardReset_Req(const std::string& uuid) {
  send("GS_Operate_ScratchCardReset_Req", {{"UUID", uuid}});
}
void GS_Operate_CipherBox_Req(const std::string& uuid, const std::string& cipher) {
  // The code is given again as "cipher" because tellWrongCipher needs to know what was tried. Both
  // spellings of the key must stay as they are.
  send("GS_Operate_CipherBox_Req", {{"UUID", uuid}, {"Cipher", cipher}}, {{"cipher", cipher}});
}
void GS_Operate_BarrageCmd_Req(const std::string& uuid, int lang) {
  send("GS_Operate_BarrageCmd_Req", {{"UUID", uuid}, {"Lang", lang}});
}
void GS_Operate_LimitTimeCatcherCoin_Req(const std::string& uuid, int count) {
  send("GS_Operate_LimitTimeCatcherCoin_Req", {{"UUID", uuid}, {"Count", count}});
}
// The answer is handed to wawajiDataChange by holdGrab before the list is stored.
void GS_Operate_LimitTimeCatcherGrab_Req(const std::string& uuid, int heroTid) {
  send("GS_Operate_LimitTimeCatcherGrab_Req", {{"UUID", uuid}, {"HeroTid", heroTid}});
}
void GS_Operate_LimitTimeCatcherAward_Req(const std::string& uuid) {
  send("GS_Operate_LimitTimeCatcherAward_Req", {{"UUID", uuid}});
}
// The fusion requests carry no event id, since OperateInfo holds a single FusionInfo and not a
// list.
void GS_Operate_FusionData_Req() { send("GS_Operate_FusionData_Req"); }
void GS_Operate_FusionAward_Req(int target) { send("GS_Operate_FusionAward_Req", {{"Target", target}}); }
void GS_Operate_FusionFriendsRank_Req() { send("GS_Operate_FusionFriendsRank_Req"); }
// The caller passes only the moves. Scores come from FusionInfo and the board from fusionData, so
// both must already be up to date when this is called, or the server saves an older state.
void GS_Operate_FusionUpdate_Req(const FusionMoves& moves) {
  const FusionScores& scores = operateInfo().FusionInfo->FusionBase;
  sendQuietly("GS_Operate_FusionUpdate_Req", {{"BestScore", scores.BestScore},
                                              {"Score", scores.Score},
                                              {"Clean", scores.Clean},
                                              {"Data", toJson(g_Self->kOperateHandler->fusionData)},
                                              {"Moves", toJson(moves)}});
}

// ---- The holiday ----
void GS_Operate_HolidayTaskLevelAward_Req(const std::string& uuid, int level) {
  send("GS_Operate_HolidayTaskLevelAward_Req", {{"UUID", uuid}, {"Level", level}});
}
void GS_Operate_HolidayTaskScoreAward_Req(const std::string& uuid, int index, int count) {
  send("GS_Operate_HolidayTaskScoreAward_Req", {{"UUID", uuid}, {"Index", index}, {"Count", count}});
}
void GS_Operate_HolidayTaskBuyLevel_Req(const std::string& uuid, int count) {
  send("GS_Operate_HolidayTaskBuyLevel_Req", {{"UUID", uuid}, {"Count", count}});
}
// "open" is not among the fields but is kept for the answer: openOrRefreshHoliday reads it to
// choose between opening the window and refreshing it.
void GS_Operate_HolidayTaskData_Req(bool open) { send("GS_Operate_HolidayTaskData_Req", {}, {{"open", open}}); }
// exp is not among the fields either; tellHolidayExp reads it back to tell the player what the
// task brought.
void GS_Operate_HolidayTaskTaskAward_Req(const std::string& uuid, int taskId, int exp) {
  send("GS_Operate_HolidayTaskTaskAward_Req", {{"UUID", uuid}, {"TaskId", taskId}}, {{"lastExp", exp}});
}

namespace {
// The usual steps for an answer that changes one list. The list is stored before the event is
// posted, because listeners read OperateInfo as soon as they are told.
Steps eventsChanged(std::string_view list, GameEvent event = Event_Update_Operate) {
  return {change, store(list), post(event)};
}
// Only a right code is no secret any more.
void tellWrongCipher(const Answer& answer) {
  // Runs after CipherBoxList is stored, so it searches the list that the answer brought. If the
  // code tried is among the targets of a box, it was right and nothing is said; otherwise the
  // bubble tells the player.
  const std::string tried = answer.asked("cipher");
  for (const CipherBox& box : operateInfo().CipherBoxList)
    if (contains(box.TargetList, tried, &CipherTarget::Cipher)) return;
  g_Bubble.bubbleInfo(text(13040));
}
// Comes last among the steps for all events, when the new OperateInfo is in place to compare the
// tags with.
void forgetEndedEvents() { g_Self->kNewTagHandler->checkActListTag(); }

// Both values must be set before Event_VipHero_Ack is posted, as the table does, since its
// listeners may read them at once.
void holdVipHeroDraw(const Answer& answer) {
  g_Self->kOperateHandler->vipHeroAckData.hold(answer.record);
  g_Self->kOperateHandler->vipHeroCount = answer.asked("count");
}
void holdGrab(const Answer& answer) { g_Self->kOperateHandler->wawajiDataChange.hold(answer.record); }
// The lanterns are lit only when the light has run.
void holdLanternDraw(const Answer& answer) {
  // The lanterns are parsed now and copied into the closure, which therefore does not depend on
  // the answer still being there. When it runs, it replaces PrayLanternList alone, so other
  // changes made to OperateInfo in the meantime survive.
  g_Self->kOperateHandler->prayLanternData.hold(
      answer.record, [lit = fromJson<std::vector<PrayLantern>>(at(answer.record, "PrayLanternList"))] {
        g_GameData.edit().OperateInfo.edit().PrayLanternList = lit;
      });
}

// A game under way on this device counts for more than the server's last save, unless its event is over.
void takeFusion(const Answer& answer) {
  auto& board = g_Self->kOperateHandler->fusionData;
  auto saved = fromJson<Part<FusionInfo>>(at(answer.record, "FusionInfo"));
  // With a board of puzzle A on the device, a save of A is dropped whole, info and board alike. A
  // save of B replaces both, and so does any save when the board is empty. Taking just one of the
  // two would pair scores with a foreign board.
  if (!board.empty() && saved->BaseInfo.UUID == operateInfo().FusionInfo->BaseInfo.UUID) return;
  g_GameData.edit().OperateInfo.edit().FusionInfo = std::move(saved);
  answer["Data"].into(board);
}
void takeAllEvents(const Answer& answer) {
  // The id is copied, not referenced, because the store below overwrites the record it comes from.
  const std::string puzzle = operateInfo().FusionInfo->BaseInfo.UUID;
  store("OperateInfo")(answer);
  // A new puzzle makes the old board worthless. Once it is cleared, takeFusion accepts the next
  // save from the server.
  if (puzzle != operateInfo().FusionInfo->BaseInfo.UUID) g_Self->kOperateHandler->fusionData.clear();
}

void openOrRefreshHoliday(const Answer& answer) {
  const std::vector<HolidayTask>& holidays = operateInfo().HolidayTaskList;
  // An open request with no holiday running falls through to the event, so no window opens on an
  // empty list. With several holidays the first one is shown.
  if (answer.asked("open") && !holidays.empty())
    SHOW(showHolidayTaskWnd, holidays.front().BaseInfo.UUID);
  else
    post(Event_HolidayTask_Ack)(answer);
}
void tellHolidayExp(const Answer& answer) {
  // A task that brings 0 gives no toast.
  if (const int exp = answer.asked("lastExp"); exp > 0) g_Effects->toast(text(11496, exp));
}

void presentFashion(const Answer& answer) {
  for (const Award& award : fromJson<std::vector<Award>>(at(answer.record, "AwardList"))) {
    // Ids are unique only within a resource type, so the props table is asked for awards of type
    // Props alone.
    const auto* const props = award.type == EResourceType::Props ? mxPropsTable.getRecord(award.id) : nullptr;
    if (!props || props->type != EPropsType::Fashion) continue;
    // The first award with a fashion row is shown and ends the search. A fashion item without a
    // row is passed over, and the loop goes on.
    if (const HeroFashionRow* fashion = mxHeroFashionTable.getRecordByItem(award.id))
      return SHOW(showShowFashionWnd, *fashion);
  }
}
}  // namespace

// A const at namespace level is local to its file, so extern is needed for other files to link to
// it. Steps are listed in the order they depend on: stores and holds stand before the post that
// announces them, and presentFashion follows the update so that its window opens over refreshed
// data. An answer with its own event, such as Event_VipHeroBox_Ack, needs a listener for that
// event; posting the general one in its place would leave that listener waiting.
extern const Answers operateAnswers{
    {"GS_Operate_Data_Ack", {takeAllEvents, post(Event_Update_Operate), call(forgetEndedEvents)}},
    {"GS_Operate_RechargeDaily_Ack", eventsChanged("OperateInfo.RechargeDailyList")},
    {"GS_Operate_RechargeDailySingle_Ack", eventsChanged("OperateInfo.RechargeDailySingleList")},
    {"GS_Operate_RechargeDailySum_Ack", eventsChanged("OperateInfo.RechargeDailySumList")},
    {"GS_Operate_RechargeSingle_Ack", eventsChanged("OperateInfo.RechargeSingleList")},
    {"GS_Operate_RechargeSum_Ack", eventsChanged("OperateInfo.RechargeSumList")},
    {"GS_Operate_ConsumDailySum_Ack", eventsChanged("OperateInfo.ConsumDailySumList")},
    {"GS_Operate_ConsumSum_Ack", eventsChanged("OperateInfo.ConsumSumList")},
    {"GS_Operate_LoginSum_Ack", eventsChanged("OperateInfo.LoginSumList")},
    {"GS_Operate_CollectHero_Ack", eventsChanged("OperateInfo.CollectHeroList")},
    {"GS_Operate_BarDraw_Ack", eventsChanged("OperateInfo.BarDrawList")},
    {"GS_Operate_DailyActive_Ack", eventsChanged("OperateInfo.DailyActiveList")},
    {"GS_Operate_LimitTimeShop_Ack", eventsChanged("OperateInfo.LimitTimeShopList")},
    {"GS_Operate_PropsExchange_Ack", eventsChanged("OperateInfo.PropsExchangeList")},
    {"GS_Operate_PropsExchangeTarget_Ack", eventsChanged("OperateInfo.PropsExchangeList")},
    {"GS_Operate_JiZi_Ack", eventsChanged("OperateInfo.JiZiList")},
    {"GS_Operate_ResourceExchange_Ack", eventsChanged("OperateInfo.ResourceExchangeList")},
    {"GS_Operate_LimitTimeHeroScore_Ack", eventsChanged("OperateInfo.LimitTimeHeroList")},
    {"GS_Operate_ScratchCard_Ack", eventsChanged("OperateInfo.ScratchCardList")},
    {"GS_Operate_ScratchCardTarget_Ack", eventsChanged("OperateInfo.ScratchCardList")},
    {"GS_Operate_ScratchCardReset_Ack", eventsChanged("OperateInfo.ScratchCardList")},
    {"GS_Operate_CipherBox_Ack",
     {change, store("OperateInfo.CipherBoxList"), tellWrongCipher, post(Event_Update_Operate)}},
    {"GS_Operate_BarrageCmd_Ack", eventsChanged("OperateInfo.BarrageCmdList")},
    {"GS_Operate_PrayLanternTarget_Ack", eventsChanged("OperateInfo.PrayLanternList")},
    {"GS_Operate_PrayLanternUltimate_Ack", eventsChanged("OperateInfo.PrayLanternList")},
    {"GS_Operate_LimitTimeFashion_Ack",
     {change, store("OperateInfo.LimitTimeFashionList"), post(Event_Update_Operate), presentFashion}},
    {"GS_Operate_FashionShop_Ack",
     {change, store("OperateInfo.FashionShopList"), post(Event_Update_Operate), presentFashion}},

    {"GS_Operate_LimitTimeHeroDraw_Ack", eventsChanged("OperateInfo.LimitTimeHeroList", Event_LimitTimeHeroDraw_Ack)},
    {"GS_Operate_LimitVipHeroDraw_Ack",
     {store("OperateInfo.LimitVipHeroList"), holdVipHeroDraw, post(Event_VipHero_Ack), post(Event_VipHeroHide_Ack)}},
    {"GS_Operate_LimitVipHeroAward_Ack", eventsChanged("OperateInfo.LimitVipHeroList", Event_VipHeroBox_Ack)},
    {"GS_Operate_PrayLanternDraw_Ack", {holdLanternDraw, post(Event_PrayLanternDraw_Ack)}},
    {"GS_Operate_PrayLanternSelect_Ack",
     {toast(11518), change, store("OperateInfo.PrayLanternList"), post(Event_Update_Operate),
      post(Event_PrayLanternSelect_Ack)}},

    {"GS_Operate_LimitTimeCatcherCoin_Ack",
     {change, sound("audio/sound/ui_toubi.mp3"), store("OperateInfo.LimitTimeCatcherList"),
      post(Event_GmLimitTimeCatcher_CoinAck)}},
    {"GS_Operate_LimitTimeCatcherGrab_Ack",
     {holdGrab, store("OperateInfo.LimitTimeCatcherList"), post(Event_GmLimitTimeCatcher_GrabAck)}},
    {"GS_Operate_LimitTimeCatcherAward_Ack",
     eventsChanged("OperateInfo.LimitTimeCatcherList", Event_GmLimitTimeCatcher_Ack)},

    {"GS_Operate_FusionData_Ack", {takeFusion, OPEN(showFusionEnterWnd)}},
    {"GS_Operate_FusionUpdate_Ack", {store("OperateInfo.FusionInfo"), post(Event_Update_FusionAwardList)}},
    {"GS_Operate_FusionAward_Ack", {store("OperateInfo.FusionInfo"), change, post(Event_Update_FusionAwardList)}},
    {"GS_Operate_FusionFriendsRank_Ack",
     {OPEN(showFusionRankWnd, fromJson<std::vector<RankDetail>>(at(answer.record, "RankList")))}},

    {"GS_Operate_HolidayTaskData_Ack", {store("OperateInfo.HolidayTaskList"), openOrRefreshHoliday}},
    {"GS_Operate_HolidayTaskTaskAward_Ack",
     {change, store("OperateInfo.HolidayTaskList"), post(Event_HolidayTask_Ack), tellHolidayExp}},
    {"GS_Operate_HolidayTaskLevelAward_Ack", eventsChanged("OperateInfo.HolidayTaskList", Event_HolidayTask_Ack)},
    {"GS_Operate_HolidayTaskScoreAward_Ack", eventsChanged("OperateInfo.HolidayTaskList", Event_HolidayTask_Ack)},
    {"GS_Operate_HolidayTaskBuyLevel_Ack", eventsChanged("OperateInfo.HolidayTaskList", Event_HolidayTask_Ack)},
};
