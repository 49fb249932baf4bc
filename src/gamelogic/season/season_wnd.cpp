// The season: its heroes, the tasks of its month, and its shop.
#include "engine/list_view.h"
#include "gamebase/scenery.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/common/task_row.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/season/countdown.h"
#include "gamelogic/season/msg_season.h"
#include "gamelogic/season/screens.h"
#include "gamelogic/season/shop_page.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/vip/screens.h"

// The three pages share one window, and `refreshPage()` draws what the current tab needs.
// Selecting a tab may also send a request; events just redraw. Hero and task pages are filled
// here, the shop by `shop_`.
class qnSeasonWnd : public Wnd<qnSeasonWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "season", .full = true};

  qnSeasonWnd() {
    initTab({"tabHero", "tabTask", "tabShop"}, {"pageHero", "pageTask", "pageShop"}, 0);
    button("btnHelp", [] { showVipRuleWnd(1); });
    button("btnTavern", [] { showBarWnd(EBarTab::Season); });
    // Leads to `refreshPage()` and not to `doSelectTab()`: the latter asks for the tasks, whose
    // answer posts `Event_Season_TaskAck`, and so the two would go round without end.
    whileShown({Event_Update_VipShopInfo, Event_Update_Season, Event_Season_TaskAck, Event_Update_Data},
               [this] { refreshPage(); });
    // Goes the whole way of selecting the tab, so on the task page the tasks are asked for again.
    whileShown({Event_RestoreRender}, [this] { doSelectTab(); });
  }

  // 0 stands for no tab given and becomes the heroes.
  void refresh(int tab) { selectTab(tab ? tab : ESeasonTab::Hero); }

  void onSecond() override {
    // Both pages get the time, whichever is open, so neither shows an old one when its tab is
    // chosen.
    for (const char* page : {"pageHero", "pageTask"}) at(page).at<Label>("lbTime").setText(seasonCountdown());
  }

 private:
  static const mxSeasonHandler& season() { return *g_Self->kSeasonHandler; }
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Season, NEWTAG_STATE_OPENED); }

  // Draws first with the data at hand; the answer to the request then redraws the page with the
  // new tasks.
  void doSelectTab() override {
    refreshPage();
    if (currTab() == ESeasonTab::Task) GS_MonthTask_Data_Req();
  }

  void refreshPage() {
    // Runs on the other tabs too, as `seasonId_` must be set before the stage's visibility is
    // decided below. The cost is small: the same season returns early.
    refreshStage();
    if (currTab() == ESeasonTab::Task) refreshTasks();
    if (currTab() == ESeasonTab::Shop) shop_.refresh();
    at("stage").visible = currTab() == ESeasonTab::Hero && seasonId_ != 0;
    at("btnHelp").visible = currTab() == ESeasonTab::Shop;
    at("tabHero/point").visible = season().hasDrawNotify();
    at("tabTask/point").visible = season().hasTaskNotify();
    at("tabShop/point").visible = season().hasSeasonShopNotify();
    onSecond();
  }

  // ---- The heroes ----
  void refreshStage() {
    const SeasonDraw* const draw = season().getSeasonHeroDrawInfo();
    const SeasonHeroRow* const row = draw ? mxSeasonHeroListTable.getRecord(draw->Id) : nullptr;
    // `exchange` stores the new id and gives back the old, so the stage is built once for each
    // season: from 0 to 7 it builds, from 7 to 7 it returns. Without a row the test stops before
    // the exchange, and the former stage and id remain.
    if (!row || std::exchange(seasonId_, row->id) == row->id) return;
    at<Scenery>("scenery").show(mxSeasonHeroListTable.getSeasonBgPath(row->id));
    showHero(at("hero1"), row->mainHero, row->posMainHero);
    showHero(at("hero2"), row->otherHero1, row->posOtherHero1);
    showHero(at("hero3"), row->otherHero2, row->posOtherHero2);
    showHero(at("hero4"), row->otherHero3, row->posOtherHero3);
    // `showHero()` has only changed the places' coordinates; the stage has to be laid out again
    // for them to count.
    at<Box>("stage").rearrange();
  }

  static void showHero(Node& place, int heroTid, const std::vector<int>& position) {
    const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
    // Needs a known hero and both coordinates. A season with fewer heroes leaves the spare places
    // hidden, and nothing below reads a missing row.
    place.visible = hero && position.size() >= 2;
    if (!place.visible) return;
    place.place().middleX = float(position[0]);
    place.place().middleY = float(position[1]);
    auto& figure = place.at<mxUIAnimation>("figure");
    figure.refreshHeroTemplateId(heroTid);
    figure.setAnimation("idle", true);
    // Keeps the figures, which loop the same animation, from moving in step.
    figure.setRandomStartTime();
    auto& plate = place.at<Button>("btnPlate");
    plate.setTitle(hero->name);
    plate.at<Sprite>("rarity").swapPicture(getRarityIconPath(hero->rarity));
    plate.onTap([heroTid] { showHeroIntroduceWnd(heroTid); });
  }

  // ---- The tasks of the month ----
  static bool isTaken(int active) {
    // Chests are told apart by the points they ask for, and the record of taken ones is searched
    // by that number.
    return isTaskTargetGetted(g_GameData->MonthTaskInfo->TaskTarget.AwardRecord, active);
  }

  void refreshTasks() {
    std::vector<TaskLine> lines;
    for (const TaskEntry& task : g_GameData->MonthTaskInfo->TaskList) {
      // A task missing from the table still gets its line, with description and points empty;
      // claiming needs just its type.
      const MonthTaskRow* const row = mxMonthTaskTable.getRecord(task.TaskType, task.TaskId);
      lines.push_back({.task = task,
                       .order = task.TaskType,
                       .desc = row ? mxTaskTypeTable.getTaskDesc(row->type, row->targetN, row->targetM) : "",
                       .points = row ? "+" + numText(row->active) : "",
                       .claim = [type = task.TaskType] { GS_MonthTask_Award_Req(type); }});
    }
    showTasks(at<ListView>("listMonth"), std::move(lines));

    std::vector<TrackTarget> chests;
    for (const MonthTaskTargetRow& row : mxMonthTaskTargetTable.records) {
      // The last two digits of `RaceYm` choose the awards: 202405 gives 5.
      const auto awards = mxMonthTaskTargetTable.getAwardList(row.active, g_GameData->SeasonInfo->RaceYm % 100);
      chests.push_back({row.active, {awards.begin(), awards.end()}, isTaken(row.active)});
    }
    showTrack(at("track"), g_GameData->MonthTaskInfo->TaskTarget.Active, chests, [](int active) {
      // Whether the chest is taken is asked at the tap, not when the track is drawn, so a claim
      // answered meanwhile counts.
      attempt({need(!isTaken(active), 10265)}, [active] { GS_MonthTask_TargetAward_Req(active); });
    });
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::SeasonHeroScore, EMoneyType::SeasonHeroJade}};
  mxSeasonWnd_Shop shop_{at("pageShop")};
  // 0 until the first season is found, which also keeps the stage hidden.
  int seasonId_ = 0;  // whose heroes stand on the stage
};

void showSeasonWnd(int tab) { openWnd<qnSeasonWnd>(tab); }
