// Six days of tasks raise the holiday's level; levels bring awards, and beyond the last one score to spend.
#include "gamebase/ui_animation.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/pass_progress.h"
#include "gamelogic/common/prize_hero.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/holiday/screens.h"
#include "gamelogic/holiday/tabs.h"
#include "gamelogic/passes/offer_wnd.h"

// Each redraw goes through fill(), which updates the head and the points of all three tabs but
// fills only the layer of the current tab. The others are filled when they are selected, as
// doSelectTab ends in a redraw.
class qnHolidayTaskWnd : public Wnd<qnHolidayTaskWnd, EventWnd<HolidayTask>> {
 public:
  static constexpr WndTraits traits{.layout = "holidaytask", .full = true};

  qnHolidayTaskWnd() {
    // The hero cheers only while the event can still be found; the redraw follows in either case.
    whileShown({Event_HolidayTask_Ack}, [this] {
      if (event()) hero_.cheer();
      redraw();
    });
    // Some tasks count what he has spent above it.
    whileShown({Event_RestoreRender}, [this] { onRestoreRender(); });
  }

  void refresh(const std::string& uuid) {
    // Set back to 0 so that a newly opened window brings the list of levels to the player's place
    // once more.
    levelSeen_ = 0;
    EventWnd::refresh(&OperateInfo::HolidayTaskList, EOperateType::HolidayTask, uuid);
    // Comes after the base has taken the uuid: selecting the tab leads to showToday, which needs
    // the event to find its day.
    tabs_.select(Task);
  }

  // A task may have led him away, and he has done it.
  void onRestoreRender() override {
    if (tabs_.current() == Task) GS_Operate_HolidayTaskData_Req();
  }

 private:
  enum EHolidayTaskTab { Task = 1, Level, Score };

  void doSelectTab(int tab) {
    at("tasks").visible = tab == Task;
    at("levels").visible = tab == Level;
    at("score").visible = tab == Score;
    // The day is chosen before the redraw, since fill() lists the tasks of the day that is
    // selected then.
    if (tab == Task) tasks_.showToday();
    redraw();
  }

  void fill(const HolidayTask& event) override {
    hero_.show(event.HeroId);
    progress_.show(event.Level, text(10014, event.Level), event.Exp, kHolidayTaskBaseTable->levelExp);
    tabs_.showPoint(Task, event.hasTaskGift(serverTime()));
    tabs_.showPoint(Level, event.hasLevelGift());
    tabs_.showPoint(Score, hasScoreExchangeGift(event));
    if (tabs_.current() == Task) tasks_.refresh(event);
    // levelSeen_ takes the new level and gives back the old one. Opened at level 9, 0 < 9 lets the
    // list scroll; the next redraw compares 9 < 9 and leaves it where the player has moved it;
    // level 10 lets it scroll again.
    if (tabs_.current() == Level)
      showHolidayLevels(at("levels"), event, std::exchange(levelSeen_, event.Level) < event.Level);
    if (tabs_.current() == Score) showHolidayScore(at("score"), event, [this] { redraw(); });
  }

  int levelSeen_ = 0;  // in the list of levels, since the window was opened
  PrizeHero hero_{at("prizeHero")};
  PassProgress progress_{at("progress")};
  // The tab gets a function and not a pointer, as the event may be replaced or end while the
  // window stays open.
  qnHolidayTaskWnd_Task tasks_{at("tasks"), [this] { return event(); }};
  TabRow tabs_{at("layerTab"), [this](int tab) { doSelectTab(tab); }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

// The offer of the paid awards. It keeps only the event's uuid and looks the event up on each use,
// so every refresh works with the present data and copes with an event that is gone.
class qnHolidayTaskActiveWnd : public Wnd<qnHolidayTaskActiveWnd, PassOfferWnd> {
 public:
  static constexpr WndTraits traits{
      .layout = "holidaytask_active", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnHolidayTaskActiveWnd() {
    whileShown({Event_HolidayTask_Ack, Event_Update_Data}, [this] { refresh(uuid_); });
  }

  void refresh(const std::string& uuid) {
    uuid_ = uuid;
    // Comes before the check, since offer() has an answer for a missing event too: an empty one.
    // What follows needs the event itself.
    showOffer();
    if (!event()) return;
    // The idle animation is started only when refreshHeroTemplateId returns true; otherwise the
    // figure is left alone.
    if (auto& sponsor = at<mxUIAnimation>("sponsor"); sponsor.refreshHeroTemplateId(event()->HeroId))
      sponsor.setAnimation("idle", true);
    // The fragments of all levels are summed into one award for the event's hero, next to the list
    // of the other paid awards.
    showPaidAwards({EResourceType::HeroFrag, event()->HeroId, double(mxHolidayTaskLevelTable.getAllHeroFragCount())},
                   mxHolidayTaskLevelTable.getAllHighAwardList());
  }

 private:
  const HolidayTask* event() const { return findEvent(&OperateInfo::HolidayTaskList, uuid_); }
  // Counts as bought as soon as ActiveState is anything but 0.
  Offer offer() const override { return event() ? Offer{event()->GoodsId, event()->ActiveState != 0} : Offer{}; }

  std::string uuid_;
};

void showHolidayTaskWnd(const std::string& uuid) { openWnd<qnHolidayTaskWnd>(uuid); }
void showHolidayTaskActiveWnd(const std::string& uuid) { openWnd<qnHolidayTaskActiveWnd>(uuid); }
