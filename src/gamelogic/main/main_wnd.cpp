// The hub of the running game: five tabs with their pages, who the player is, and what waits for him where.
#include <array>

#include "engine/progress_bar.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/text.h"
#include "gamebase/text_style.h"
#include "gamecore/domain/world_map_handler.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goals/novice_task_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/red_point_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/main/first_entry.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/main/new_functions.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/world_map/msg_world_map.h"

namespace {
constexpr int kTabs = 5;
constexpr int kFourthStage = 10004, kSecondChapter = 20001;
constexpr int kListsEvery = 300;  // seconds between two looks at the ranking and the notices
constexpr int kTidyEvery = 20;    // seconds

// While a "new" tag shows, the dot of the same tab does not.
struct TabBadge {
  EMainTab tab;
  ERedPointType point;
};
constexpr TabBadge badges[] = {{EMainTab::City, ERedPointType::City},
                               {EMainTab::World, ERedPointType::World},
                               {EMainTab::Force, ERedPointType::Force},
                               {EMainTab::Hero, ERedPointType::Hero},
                               {EMainTab::Task, ERedPointType::Task}};

constexpr ENewTagType worldTags[] = {
    ENewTagType::Bgz,   ENewTagType::Trial, ENewTagType::Trial2, ENewTagType::Trial3, ENewTagType::Trial4,
    ENewTagType::Mowen, ENewTagType::Idle,  ENewTagType::Elite,  ENewTagType::Pata,   ENewTagType::WorldBoss};
constexpr ENewTagType cityTags[] = {
    ENewTagType::Bar,      ENewTagType::Arena,   ENewTagType::Grade,       ENewTagType::Shop,
    ENewTagType::Shop2,    ENewTagType::Shop3,   ENewTagType::Shop4,       ENewTagType::BagBox,
    ENewTagType::Upgrade,  ENewTagType::ArtVote, ENewTagType::Rank,        ENewTagType::Friend,
    ENewTagType::HeroSoul, ENewTagType::Tech,    ENewTagType::HeroFashion, ENewTagType::Artifact};

template <size_t Count>
bool isAnyNew(const ENewTagType (&tags)[Count]) {
  return std::ranges::any_of(tags, [](ENewTagType tag) { return g_Self->kNewTagHandler->isNewTag(tag); });
}

// Below level 5 the first test fails and none of the handlers is asked. The tags of the two novice
// tasks count only while those tasks are open, so a tag left over from closed ones doesn't light
// up the city.
bool hasCityNews() {
  constexpr int newsFrom = 5;  // the level at which the city begins to have any
  const mxNewTagHandler& news = *g_Self->kNewTagHandler;
  const mxNoviceTaskHandler& novice = *g_Self->kNoviceTaskHandler;
  return g_Self->getLevel() >= newsFrom &&
         (isAnyNew(cityTags) || news.hasDecomposeNewTag() || news.hasActNewTag() || news.hasBloodyNewTag() ||
          (novice.isNoviceTask7Open() && news.isNewTag(ENewTagType::NoviceTask7)) ||
          (novice.isNoviceTask14Open() && news.isNewTag(ENewTagType::NoviceTask14)) ||
          g_Self->kHeroSoulHandler->hasCountry() || g_Login->hasNoticeNewTag());
}

int nextStage() { return g_Self->kForceHandler->getCurForceLevelId().level; }
}  // namespace

// Stage ids compare as plain numbers: with 10012 next the answer is false, from 20001 on it is
// true. Until then onTabs keeps the settings and the money panel hidden.
bool knowsHisWay() { return nextStage() >= kSecondChapter; }

// Pages, buttons and badges share one tab number. The tab changes in onTabs alone; frame updates
// and render restores go to the chosen page, while the work done each second covers the whole
// window.
class qnMainWnd : public Wnd<qnMainWnd> {
 public:
  static constexpr WndTraits traits{.layout = "main", .modal = false, .full = true};

  qnMainWnd() {
    // Beside the window's layout, not in it: each page fits itself to the screen.
    for (const auto& page : pages_) addChild(page, -1);
    // Counted from 1, because tab is the ending of the node's name, as in tab1, and, less one, the
    // index into pages_.
    for (int tab = 1; tab <= kTabs; ++tab) {
      auto& made = tabNode(tab).at<Button>("button");
      made.soundTag = SOUNDTAG_OPEN;
      made.onTap([this, tab] { onTabs(tab); });
    }
    for (const char* way : {"btnSet", "btnHead"}) hud_.at<Button>(way).onTap([] { showSetWnd(); });
    registerEvents({Event_Update_BaseInfo, Event_Update_Force}, [this] { refreshBase(); });
    // This empties the waiting list before filling it, so it has to come before onShow, which may
    // push a function to that list.
    g_NewFunctions.readLocalWaitFunShowList();
  }

  // A locked tab returns before curTab_ changes, so the page that was open stays and goes on
  // getting its frames. A tap on the city closes its lists even when the city is already open. The
  // chosen page is refreshed before the loop shows it and hides the other four.
  void onTabs(int tab) {
    if (tab == EMainTab::City) {
      page(tab).closeList();
      if (!g_Windows.isShown("qnSubjectWnd")) onTestExecGuide();
    }
    if (tab == EMainTab::Task && mxFunHelper.isLockAndTip(EFuncType::Peerage)) return;
    if (tab == EMainTab::World && mxFunHelper.isLockAndTip(EFuncType::Idle)) return;
    curTab_ = tab;
    // What the other pages have drawn is let go of now and then.
    if (++turns_ % 5 == 0) g_MemMgr.testUnusedMem();
    page(tab).refresh(-1);
    for (int other = 1; other <= kTabs; ++other) {
      page(other).visible = other == tab;
      tabNode(other).at<Button>("button").setSelected(other == tab);
      tabNode(other).at<Label>("title").setFill(other == tab ? textStyle("gold").fill : Color{});
    }
    hud_.at("nodeSet").visible = hud_.at("btnSet").visible = knowsHisWay() && tab == EMainTab::City;
    hud_.at("moneyPanel").visible = knowsHisWay() && (tab == EMainTab::City || tab == EMainTab::Task);
  }

  void onFrameUpdate(float dt) override { page(curTab_).onFrameUpdate(dt); }
  void onSecond() override {
    refreshLockedTabs();
    updateNotify();
    checkIdlePlayer();
    // Whoever stays at home has left what the other features have drawn.
    if (++secondsShown_ % kTidyEvery == 0 && g_MainScene->isAtHome()) g_MemMgr.freeUnusedMem();
    // The count starts at 299, so the first second brings it to 300 and returns, and the next one
    // asks for the lists. After the reset to 0 it takes 301 calls to get past 300 again.
    if (++sinceLists_ <= kListsEvery) return;
    sinceLists_ = 0;
    GS_Rank_Top_Req();
    AS_Notice_List_Req(false);
    // Its button tells what lies ready there.
    if (!g_Self->kWorldMapHandler->WorldInfo && !mxFunHelper.isLockNoTip(EFuncType::HeroSoul)) GS_World_Data_Req();
  }
  void onRestoreRender() override { page(curTab_).onRestoreRender(); }
  void onBackspace() override {}

  int curTab() const { return curTab_; }
  // The tab must be 1 to 5: nothing checks the index, and 0 would wrap round to a huge one.
  MainPage& page(int tab) { return *pages_[size_t(tab) - 1]; }

 private:
  // Each showing begins in the city, whatever tab was open before. The idle count is cleared, and
  // lookAgain makes NewFunctions::update take the next frame at home for a return, so that a
  // waiting function gets its turn.
  void onShow() override {
    refreshBase();
    onTabs(EMainTab::City);
    updateNotify();
    g_Self->lastTouchTm = -1;
    g_NewFunctions.lookAgain();
    const FunctionRow* const opened = mxFunctionUnlockTable.getMainLevelFunction();
    if (opened && opened->showTime == EFunShowTime::Home) g_NewFunctions.pushHomeFunShow(*opened);
  }

  // Who stands in his city and does nothing is shown something to do.
  void checkIdlePlayer() {
    constexpr double patience = 10;
    // Here -1 means that no count is running. Away from home the count is dropped, the first
    // second at home starts it, and when ten seconds are over the city page draws attention and
    // the count begins anew, so the hint can come again.
    double& since = g_Self->lastTouchTm;
    if (!g_MainScene->isAtHome()) {
      since = -1;
    } else if (since < 0) {
      since = serverTime();
    } else if (isOlderThan(patience, since)) {
      since = serverTime();
      page(EMainTab::City).drawAttention();
    }
  }

  void refreshBase() {
    const RoleBaseInfo& role = *g_GameData->RoleBaseInfo;
    showPlayerHead(hud_.at("head"), role);
    hud_.at<Label>("lbLevel").setText(text(10014, role.Level));
    hud_.at<Label>("lbName").setText(role.RoleName);
    hud_.at<Label>("lbFight").setText(foramatCurrency(role.FV));
    // Never quite full: there is always more to come.
    const float percent = mxPlayerUpgradeTable.getExpPercent(role.Level, g_GameData->RoleCommonInfo->RoleExp);
    hud_.at<ProgressBar>("barExp").setPercentage(std::min(percent, 99.99f));
    refreshLockedTabs();
  }

  // The city and the heroes are open from the start: they only step back while the tutorial leads elsewhere.
  void refreshLockedTabs() {
    // Both must hold: at stage 10003 without a running guide the two tabs keep their colour.
    // onSecond asks again, so they also get it back soon after the guide ends.
    const bool isBeginner = nextStage() < kFourthStage && g_Guide->isGuiding();
    setTabGray(EMainTab::City, isBeginner);
    setTabGray(EMainTab::Hero, isBeginner);
    setTabGray(EMainTab::World, mxFunHelper.isLockNoTip(EFuncType::Idle));
    setTabGray(EMainTab::Task, mxFunHelper.isLockNoTip(EFuncType::Peerage));
  }

  void updateNotify() {
    const bool newWorld = isAnyNew(worldTags), newCity = hasCityNews();
    tabNode(EMainTab::World).at("new").visible = newWorld;
    tabNode(EMainTab::City).at("new").visible = newCity;
    for (const auto& [tab, point] : badges) {
      // Force, hero and task have no tag here, so isNew stays false for them and their dot follows
      // the red point alone. If the city has both a new tag and a red point, only the tag shows.
      const bool isNew = (tab == EMainTab::World && newWorld) || (tab == EMainTab::City && newCity);
      tabNode(tab).at("point").visible = !isNew && g_Self->kRedPointHandler->hasRedPoint(point);
    }
    hud_.at("doubleForce").visible = g_Self->kOperateHandler->isOperateDoubleDrop(EFuncType::Force);
    hud_.at("notifyHead").visible = g_Self->kRedPointHandler->hasRedPoint(ERedPointType::HeadFrame);
  }

  Node& tabNode(int tab) { return hud_.at("tab" + numText(tab)); }
  void setTabGray(int tab, bool gray) { tabNode(tab).at<Button>("button").setGray(gray); }

  // Must stay above diamond_ and tili_: members are set up in the order of their declaration, and
  // both look up their nodes in hud_.
  Node& hud_ = at("hud");  // its names are its own: the pages may use the same
  // page() uses the tab less one as the index, so this order must follow the tab numbers.
  const std::array<Ref<MainPage>, kTabs> pages_{createCityWnd(), createWorldWnd(), createForceWnd(), createHeroWnd(),
                                                createTaskWnd()};
  mxMoneyItem diamond_{hud_.at("diamond"), EMoneyType::Diamond}, tili_{hud_.at("tili"), EMoneyType::Tili};
  int curTab_ = EMainTab::City, turns_ = 0, sinceLists_ = kListsEvery - 1, secondsShown_ = 0;
};

void showMain(int tab, int subTab) {
  // onShow opens the city, so onTabs is needed here just for another tab. The sub tab comes last,
  // after the page has been refreshed; 0 asks for none.
  auto& wnd = showWnd<qnMainWnd>();
  if (tab != EMainTab::City) wnd.onTabs(tab);
  if (subTab) wnd.page(tab).selectTab(subTab);
}

void leaveFor(int tab, int subTab) {
  g_MainScene->hideAllWnd();
  // Hiding windows can bring up others. They are noted before the main window comes and shown
  // again after it, so that it doesn't cover them. The list is a copy, so the calls to show()
  // can't disturb the loop.
  const std::vector<Ref<mxBaseWnd>> cameUp = g_Windows.shown();
  showMain(tab, subTab);
  for (const auto& wnd : cameUp) wnd->show();
}

// findWnd can return null, so isOnlyMainVisible has to be asked first: the && stops there when the
// main window isn't the one in view.
bool mxMainScene::isAtHome() const { return isOnlyMainVisible() && findWnd<qnMainWnd>()->curTab() == EMainTab::City; }

void mxMainScene::refreshCityHero() {
  if (auto* const wnd = findWnd<qnMainWnd>()) wnd->page(EMainTab::City).refreshCityHero();
}
