// The tasks of a new player's first and second week: a tab for each day, chests for their score, a hero as the prize.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/resource_view.h"
#include "gamebase/tab_row.h"
#include "gamebase/time_text.h"
#include "gamecore/goals/novice_task_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/prize_hero.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/common/task_row.h"
#include "gamelogic/novice/msg_novice_task.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/sources/screens.h"

namespace {
// What sets the two weeks apart. The shared window below draws and claims through one of these,
// which each derived window gives from program(). `week` is a reference, so the week must outlive
// the program, a static local that lasts until exit. `wasSeen` points to a member, not to a flag
// of one handler: redraw() applies it to the player's own handler.
struct NoviceProgram {
  const NoviceWeek& week;
  int hero;
  ENewTagType tag;
  GameEvent updated;
  bool mxNoviceTaskHandler::*wasSeen;
  void (*claimTask)(int taskId), (*claimChest)(int score);
};

// Draws a week that it knows only through program(). The selected day lives in `days_`, and the
// lists are built anew from week() at each redraw, so nothing drawn is kept as state. A derived
// window may replace refreshDay() to put more on the page than the list of tasks.
class NoviceWeekWnd : public mxBaseWnd {
 public:
  // redraw() calls this too, so the time is right at once and not just from the next second on.
  void onSecond() override { at<Label>("lbTime").setText(getPassTime1(week().leftTime())); }

 protected:
  using mxBaseWnd::mxBaseWnd;
  virtual const NoviceProgram& program() const = 0;
  virtual bool isCompleteByDay(int day) const = 0;
  virtual void refreshDay() { refreshTasks(0); }

  const NoviceWeek& week() const { return program().week; }
  int day() const { return days_.current(); }

  // To be called from the constructor of the derived window, not from one of this class: it asks
  // program(), which is still pure virtual while the base is being built.
  void begin() {
    // With today() at 3, days 1 to 4 pass and day 5 is refused with text 11628. At 0 or less the
    // bound stays at 1, so the first day can still be opened.
    days_.mayOpen = [this](int day) { return attempt({need(isWithinSight(day), text(11628, day))}); };
    whileShown({program().updated}, [this] {
      hero_.cheer();
      redraw();
    });
    // He has turned diamonds into gold above it, which some of the tasks count.
    whileShown({Event_RestoreRender}, [this] { onRestoreRender(); });
    // A new day comes with the whole state.
    whileShown({Event_Update_Data}, [this] {
      // redraw() shows a bubble for a week that is over, and without this check the bubble would
      // come again with each update of the data.
      if (week().isOpen()) redraw();
    });
  }

  // The hero and the time are drawn even for a closed week. Then it ends with a bubble, the
  // chests, tabs and tasks stay as they were, and the week is not marked as seen.
  void redraw() {
    hero_.show(program().hero);
    onSecond();
    if (!week().isOpen()) return g_Bubble.bubbleInfo(text(10240));
    refreshChests();
    refreshDayTabs();
    refreshDay();
    (*g_Self->kNoviceTaskHandler).*program().wasSeen = true;
  }

  // Of the selected day; group 0 stands for all.
  void refreshTasks(int group) {
    // Tasks without a row in the table are left out, as are those of other days. With today() at 3
    // and day 4 selected, the lines carry isTomorrow. Each claim holds copies of the function and
    // the id, because it is called when this method has long returned.
    std::vector<TaskLine> lines;
    for (const TaskEntry& task : week().info().TaskList) {
      const NoviceTaskRow* const row = week().tasks.getRecord(task.TaskId);
      if (!row || row->day != day() || (group != 0 && row->showtype != group)) continue;
      lines.push_back({.task = task,
                       .order = row->id,
                       .desc = mxTaskTypeTable.getTaskDesc(row->type, row->targetN, row->targetM, true),
                       .awards = row->awardList,
                       .points = "+" + numText(row->score),
                       .isTomorrow = row->day > week().today(),
                       .wholePercent = true,
                       .claim = [claim = program().claimTask, id = row->id] { claim(id); }});
    }
    showTasks(list_, std::move(lines));
  }

  // Also true for a day that has no tasks in the list, so it proves nothing alone:
  // isCompleteByDay() compares the day with today() as well. Tasks without a row do not count,
  // just as refreshTasks() does not list them.
  bool areTasksClaimed(int day) const {
    return std::ranges::all_of(week().info().TaskList, [&](const TaskEntry& task) {
      const NoviceTaskRow* const row = week().tasks.getRecord(task.TaskId);
      return !row || row->day != day || isClaimed(task);
    });
  }

  // For a change of page by the player. Updates from the server call redraw() alone, so they do
  // not send him back to the top of the list.
  void turnPage() {
    redraw();
    list_.scrollToCell(0);
  }

 private:
  // The next day can be looked at.
  bool isWithinSight(int day) const { return day <= std::max(week().today() + 1, 1); }

  void onShow() override {
    g_Self->kNewTagHandler->setStateValue(program().tag, NEWTAG_STATE_OPENED);
    // Before the first day this picks day 1, and after the last one day kDays, so that the number
    // is a tab that exists.
    days_.select(std::clamp(week().today(), 1, NoviceWeek::kDays));
  }

  // The score that a chest asks for is also its identity: ScoreRecord, the claim and the search in
  // onTouchBox() go by it, so no two chests of a week may share one.
  void refreshChests() {
    const NoviceTaskScore& earned = week().info().TaskTarget;
    std::vector<TrackTarget> chests;
    for (const NoviceTargetRow& row : week().targets.records)
      chests.push_back({row.score, row.awardList, isTaskTargetGetted(earned.ScoreRecord, row.score)});
    showTrack(at("track"), earned.Score, chests, [this](int score) { onTouchBox(score); });
  }

  // What has changed since the chest was drawn is not asked for: he is shown what it holds.
  void onTouchBox(int score) const {
    // Read again at the touch. With 40 earned, an untaken chest of 30 is claimed, while one of 50,
    // or one of 30 already taken, just shows its awards.
    const NoviceTaskScore& earned = week().info().TaskTarget;
    if (earned.Score >= score && !isTaskTargetGetted(earned.ScoreRecord, score)) return program().claimChest(score);
    // The search needs a match, as its result is used at once. The score comes from a chest that
    // refreshChests() made from these same records.
    showOnlineAwardWnd(std::ranges::find(week().targets.records, score, &NoviceTargetRow::score)->awardList);
  }

  void refreshDayTabs() {
    for (int number = 1; number <= days_.count(); ++number) {
      Button& tab = days_.tab(number);
      tab.setTitle(number == day() ? text(11444, getNumberBig(number)) : numText(number));
      // The selected tab has the longer title and takes 1.9 shares of the row against 1 for each
      // other tab.
      tab.place().grow = number == day() ? 1.9f : 1;
      tab.at("locked").visible = !isWithinSight(number);
      tab.at("done").visible = isCompleteByDay(number);
      days_.showPoint(number, week().hasTaskListNotify(number));
    }
    // After the loop, so that the row is laid out once, from the new weights of all the tabs.
    at<Box>("days").rearrange();
  }

  ListView& list_ = at<ListView>("listTasks");
  TabRow days_{at("days"), [this](int) { turnPage(); }};
  PrizeHero hero_{at("prizeHero")};
  mxMoneyItem diamonds_{at("money"), EMoneyType::Diamond};
};
}  // namespace

// The days of the first week have two groups of tasks, and a pack at a discount.
class qnNoviceTask7Wnd : public Wnd<qnNoviceTask7Wnd, NoviceWeekWnd> {
 public:
  static constexpr WndTraits traits{.layout = "novicetask7", .full = true};

  qnNoviceTask7Wnd() {
    begin();
    // Selecting may call the callback of `groups_`, which draws only in a shown window, so the
    // constructor draws nothing here.
    groups_.select(1);
    button("btnDiscount", [this] { onBuy(); });
  }

  // The discount group shows a pack and no task list, so coming back to it sends no request.
  void onRestoreRender() override {
    if (groups_.current() != kDiscount) GS_NoviceTask7_Data_Req(false);
  }
  void onSecond() override {
    NoviceWeekWnd::onSecond();
    // Once the week is over, redraw() stops before refreshDay(), which would otherwise set this
    // button. So it is switched off here, at each second, even if the week ends while the window
    // is open.
    if (!week().isOpen()) at<Button>("btnDiscount").setEnabled(false);
  }

 private:
  // The number of the last group tab. Those before it, 1 and 2, are at the same time the
  // `showtype` of the tasks that they list.
  static constexpr int kDiscount = 3;

  const NoviceProgram& program() const override {
    static const NoviceProgram first{kNoviceWeek1,
                                     4009,
                                     ENewTagType::NoviceTask7,
                                     Event_Update_NoviceTask7Info,
                                     &mxNoviceTaskHandler::firstNoviceTask7,
                                     GS_NoviceTask7_Award_Req,
                                     GS_NoviceTask7_TargetAward_Req};
    return first;
  }
  bool isDiscountBought(int day) const { return contains(week().info().Discount, day); }
  bool isCompleteByDay(int day) const override {
    return day <= week().today() && areTasksClaimed(day) && isDiscountBought(day);
  }

  // The list and the pack share one place, and only one of them is visible. An empty award list
  // hides the pack, because showDiscount() takes the first award without a check.
  void refreshDay() override {
    const bool isDiscount = groups_.current() == kDiscount;
    const NoviceDiscountRow* const pack = mxNoviceDiscount7Table.getRecord(day());
    at("listTasks").visible = !isDiscount;
    at("discount").visible = isDiscount && pack && !pack->awardList.empty();
    if (at("discount").visible) showDiscount(*pack);
    if (!isDiscount) refreshTasks(groups_.current());
    // Cleared by the first look at the discount group, on whatever day, and not set again by this
    // window. It comes before the points are drawn, so the point goes out in the same pass.
    firstTouchDiscount_ = firstTouchDiscount_ && !isDiscount;
    for (int group = 1; group < kDiscount; ++group) groups_.showPoint(group, week().hasTaskListNotify(day(), group));
    groups_.showPoint(kDiscount, firstTouchDiscount_ && day() <= week().today() && !isDiscountBought(day()));
  }

  void showDiscount(const NoviceDiscountRow& pack) {
    const bool isBought = isDiscountBought(day());
    const Award& goods = pack.awardList.front();
    qnItem item(at("discount/award"));
    item.refreshAward(goods);
    item.setGray(isBought);
    if (!isBought) item.showShine();
    at<Label>("lbGoods").setText(resourceView(goods.type, goods.id).name);
    at("soldOut").visible = isBought;
    at<Label>("lbOldPrice").setText(formatMoney(pack.showDiamond));
    markPrice(at<Button>("btnDiscount"), diamonds(pack.saleDiamond), !isBought);
    at<Button>("btnDiscount").setEnabled(!isBought);
  }

  void onBuy() {
    // The price is that of the selected day at the moment of the press, and knownRow() expects the
    // table to have a pack for it.
    const Award price = diamonds(knownRow(mxNoviceDiscount7Table.getRecord(day())).saleDiamond);
    const auto showSources = [&] { showGetWayWnd(price.type, price.id); };
    // The next day can be looked at but not bought: with today() at 3, the pack of day 4 is
    // refused with text 10237. A lack of diamonds leads to the ways of getting them.
    attempt({need(day() <= week().today(), 10237), need(afford({price}).holds, showSources)},
            [this] { GS_NoviceTask7_Discount_Req(day()); });
  }

  TabRow groups_{at("groups"), [this](int) {
                   if (isShow()) turnPage();
                 }};
  bool firstTouchDiscount_ = true;
};

// Has no groups, so the base's refreshDay() lists all the tasks of the day at once.
class qnNoviceTask14Wnd : public Wnd<qnNoviceTask14Wnd, NoviceWeekWnd> {
 public:
  static constexpr WndTraits traits{.layout = "novicetask14", .full = true};

  qnNoviceTask14Wnd() { begin(); }
  void onRestoreRender() override { GS_NoviceTask14_Data_Req(false); }

 private:
  const NoviceProgram& program() const override {
    static const NoviceProgram second{kNoviceWeek2,
                                      4010,
                                      ENewTagType::NoviceTask14,
                                      Event_Update_NoviceTask14Info,
                                      &mxNoviceTaskHandler::firstNoviceTask14,
                                      GS_NoviceTask14_Award_Req,
                                      GS_NoviceTask14_TargetAward_Req};
    return second;
  }
  // Today is never marked here, unlike in the first week: with today() at 3 and everything
  // claimed, the marks stand on days 1 and 2 only.
  bool isCompleteByDay(int day) const override { return day < week().today() && areTasksClaimed(day); }
};

void showNoviceTask7Wnd() { openWnd<qnNoviceTask7Wnd>(); }
void showNoviceTask14Wnd() { openWnd<qnNoviceTask14Wnd>(); }
