/*
 * Fills the three tabs of the holiday's window from the event's data: the tasks by day, the levels
 * with their awards, and the goods for score. The tasks tab keeps the selected day and so is a
 * class; the other two are plain functions that set up their whole layer on each call. Taps send
 * requests or open another window and do not change the event here, so a new state shows only when
 * the tabs are filled again. Callbacks that outlive a call hold copies of the uuid and the
 * entries, not references into the event.
 */
#include "gamelogic/holiday/tabs.h"

#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/pass_row.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/common/task_row.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/holiday/screens.h"

// ---- Tasks ----
namespace {
int holidayToday(const HolidayTask& event) { return event.getHolidayTaskToday(serverTime()); }

// Tasks without a row or of another day do not stand in the way, so a day without any task counts
// as done.
bool isHolidayDayDone(const HolidayTask& event, int day) {
  return std::ranges::all_of(event.TaskList, [day](const TaskEntry& task) {
    const HolidayTaskRow* const row = mxHolidayTaskTaskTable.getRecord(task.TaskId);
    return !row || row->day != day || task.State == ECommonState::END;
  });
}
}  // namespace

// Selecting a day fills the list and returns it to its first task. The callback dereferences the
// event, so a day may be selected only while there is one; mayOpen and showToday both check that.
qnHolidayTaskWnd_Task::qnHolidayTaskWnd_Task(Node& layer, std::function<const HolidayTask*()> event)
    : layer_(layer), event_(std::move(event)), days_(layer.at("days"), [this](int) {
        refresh(*event_());
        layer_.at<ListView>("listTasks").scrollToCell(0);
      }) {
  // Days up to tomorrow may be opened: on day 3 the player can look at day 4, while day 5 is
  // refused with a text that names it.
  days_.mayOpen = [this](int day) {
    return event_() && attempt({need(day <= holidayToday(*event_()) + 1, text(11628, day))});
  };
}

void qnHolidayTaskWnd_Task::showToday() {
  if (event_()) days_.select(holidayToday(*event_()));
}

// Updates the row of days, then lists the tasks of the selected day. It reads days_.current() and
// does not change it, so a redraw keeps the player on the day he has chosen.
void qnHolidayTaskWnd_Task::refresh(const HolidayTask& event) {
  refreshDays(event);
  std::vector<TaskLine> lines;
  for (const TaskEntry& task : event.TaskList) {
    const HolidayTaskRow* const row = mxHolidayTaskTaskTable.getRecord(task.TaskId);
    // Left out are tasks without a row, those of other days, and those whose row has `show` set to
    // 0.
    if (!row || row->day != days_.current() || row->show == 0) continue;
    // The claim is called after this function has returned. It therefore copies the uuid, and
    // holds the row, which belongs to the table and not to the event.
    lines.push_back(
        {.task = task,
         .order = row->id,
         .desc = mxTaskTypeTable.getTaskDesc(row->type, row->targetN, row->targetM),
         .points = "+" + numText(row->exp),
         .isTomorrow = row->day > holidayToday(event),
         .wholePercent = true,
         .claim = [uuid = event.BaseInfo.UUID, row] { GS_Operate_HolidayTaskTaskAward_Req(uuid, row->id, row->exp); }});
  }
  showTasks(layer_.at<ListView>("listTasks"), std::move(lines));
}

void qnHolidayTaskWnd_Task::refreshDays(const HolidayTask& event) {
  const int today = holidayToday(event);
  for (int day = 1; day <= days_.count(); ++day) {
    Button& tab = days_.tab(day);
    const bool isDone = isHolidayDayDone(event, day);
    const bool hasGift = event.hasTaskGiftByDay(day, serverTime());
    // The selected day has the longer title and so gets 1.7 times the share of the row that the
    // others have.
    tab.setTitle(day == days_.current() ? text(11444, getNumberBig(day)) : numText(day));
    tab.place().grow = day == days_.current() ? 1.7f : 1;
    // On day 3, day 5 and later are locked and day 4 bears no mark. An open day shows its point if
    // a gift waits; without one it is either done or still to do.
    tab.at("locked").visible = day > today + 1;
    tab.at("done").visible = day <= today && isDone;
    tab.at("go").visible = day <= today && !isDone && !hasGift;
    days_.showPoint(day, hasGift);
  }
  // The shares have changed above, and the row takes them over only when it is laid out again.
  layer_.at<Box>("days").rearrange();
}

// ---- Levels ----
void showHolidayLevels(Node& layer, const HolidayTask& event, bool toNext) {
  const std::string& uuid = event.BaseInfo.UUID;
  // Shared by the button for all levels and by the rows of the list. It copies the uuid, since the
  // buttons keep it beyond this call.
  const auto claim = [uuid](int level) { GS_Operate_HolidayTaskLevelAward_Req(uuid, level); };
  auto &claimAll = layer.at<Button>("btnClaimAll"), &activate = layer.at<Button>("btnActive");
  claimAll.setEnabled(event.hasLevelGift());
  claimAll.at("point").visible = event.hasLevelGift();
  // One request with the level reached stands for all awards up to it; the level is the one at the
  // time of drawing.
  claimAll.onTap([claim, level = event.Level] { claim(level); });
  activate.visible = event.ActiveState == 0;
  activate.onTap([uuid] { showHolidayTaskActiveWnd(uuid); });

  std::vector<PassLevel> levels;
  for (const HolidayTaskLevelRow& row : mxHolidayTaskLevelTable.records)
    levels.push_back({row.level, row.awardLow, row.paidAwards(event.HeroId)});
  auto& list = layer.at<ListView>("listLevels");
  showPassLevels(list, std::move(levels),
                 {.reach = event.Level,
                  .freeTaken = event.LowAwardLevel,
                  .paidTaken = event.HighAwardLevel,
                  .bought = event.ActiveState == 1,
                  .claim = claim});
  constexpr int kInView = 8;
  // Cells count from 0 and levels from 1, so cell 8 is level 9, the one after level 8. Below 8 the
  // next level is among the first eight rows and needs no scrolling. On the last level the index
  // stops at the last cell.
  if (toNext && event.Level >= kInView) list.scrollToCell(std::min(event.Level, list.count() - 1));
}

// ---- Score ----
namespace {
// Takes the first award as the goods on show, so the list must not be empty; showHolidayScore
// hides such cards before it gets here.
void showHolidayGoods(Node& card, const HolidayExchange& entry) {
  const Award& goods = entry.AwardList.front();
  const OfferLimit limit{entry.LimitCount, entry.ExchangeCount};
  card.at<Box>("card").setGround(rowGround(limit.isUsedUp()));
  qnItem(card.at("award")).refreshAward(goods);
  card.at<Label>("lbName").setText(resourceView(goods.type, goods.id).name);
  // A limit of 0 means that there is none, and the label stays empty.
  card.at<Label>("lbLeft").setText(limit.most != 0 ? text(11466) + limit.text() : "");
}

void showHolidayExchange(Node& card, const HolidayTask& event, const HolidayExchange& entry) {
  // How many he can afford at the time of drawing. The tap uses this number too, so the answer
  // agrees with the gray button on view.
  const int allNum = event.affordable(entry);
  auto& exchange = card.at<Button>("btnExchange");
  exchange.visible = event.isExchangeOpen();
  card.at("locked").visible = !exchange.visible;
  card.at<Label>("lbUnlock").setText(text(11465, mxHolidayTaskLevelTable.maxLevel()));
  exchange.setTitle(text(10066, entry.ScoreCost));
  exchange.setGray(allNum < 1);
  exchange.at("point").visible = hasScoreExchangeGiftByIndex(event, entry.Index);
  exchange.onTap([=, uuid = event.BaseInfo.UUID] {
    // Used-up goods are reported before a lack of score, as more score would not help with them.
    attempt({need(!OfferLimit{entry.LimitCount, entry.ExchangeCount}.isUsedUp(), 10441), need(allNum > 0, 10467)}, [&] {
      // The batch window asks for this later, so the event is looked up again by its uuid. The
      // most he can buy then follows his present score, and is 0 once the event is over.
      const auto most = [uuid, entry] {
        const HolidayTask* const running = findEvent(&OperateInfo::HolidayTaskList, uuid);
        return running ? running->affordable(entry) : 0;
      };
      showItemBatchWnd(EBatchType::E_HolidayTaskScore, {uuid, entry.Index, entry.AwardList, most});
    });
  });
}
}  // namespace

void showHolidayScore(Node& layer, const HolidayTask& event, const std::function<void()>& reminded) {
  layer.at<Label>("lbScore").setText(text(11572) + foramatCurrency(event.scoreLeft()));
  for (int index = 1; const auto& card : layer.at("offers").children()) {
    // Cards are matched by the entry's Index, counted from 1, and not by its place in the list.
    // The index moves on in this line, ahead of the `continue`, so a hidden card does not shift
    // those after it.
    const auto entry = findIn(event.ExchangeList, index++, &HolidayExchange::Index);
    card->visible = entry && !entry->AwardList.empty();
    if (!card->visible) continue;
    showHolidayGoods(*card, *entry);
    showHolidayExchange(*card, event, *entry);
    card->at<CheckBox>("remind").set(g_Self->kSetHandler->HolidayTaskScore.isOn(entry->Index));
    // The setting is stored first, then `reminded` lets the window redraw, so that the points
    // already follow the new choice. The index is copied, as the entry is not held beyond this
    // call.
    card->at<CheckBox>("remind").onChange([reminded, index = entry->Index](bool on) {
      g_Self->kSetHandler->HolidayTaskScore.set(on, index);
      reminded();
    });
  }
}
