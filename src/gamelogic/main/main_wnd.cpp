// The hub of the running game: five tabs with their pages, who the player is, and what waits for him where.
#include <array>

#include "engine/progress_bar.h"
#include "engine/settings.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/text.h"
#include "gamecore/feature/force_handler.h"
#include "gamecore/feature/player_levels.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/red_point_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/login/login.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/messages/msg_login_server.h"

namespace {
constexpr int kTabs = 5;
constexpr int kFourthStage = 10004, kSecondChapter = 20001;
constexpr int kListsEvery = 300;  // seconds between two looks at the ranking and the notices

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
constexpr ENewTagType cityTags[] = {ENewTagType::Bar,          ENewTagType::Arena,       ENewTagType::Grade,
                                    ENewTagType::Shop,         ENewTagType::Shop2,       ENewTagType::Shop3,
                                    ENewTagType::Shop4,        ENewTagType::BagBox,      ENewTagType::Upgrade,
                                    ENewTagType::ArtVote,      ENewTagType::Rank,        ENewTagType::Friend,
                                    ENewTagType::HeroSoul,     ENewTagType::Tech,        ENewTagType::NoviceTask7,
                                    ENewTagType::NoviceTask14, ENewTagType::HeroFashion, ENewTagType::Artifact};

template <size_t Count>
bool isAnyNew(const ENewTagType (&tags)[Count]) {
  return std::ranges::any_of(tags, [](ENewTagType tag) { return g_Self->kNewTagHandler->isNewTag(tag); });
}

int nextStage() { return g_Self->kForceHandler->getCurForceLevelId().level; }
}  // namespace

class qnMainWnd : public Wnd<qnMainWnd> {
 public:
  static constexpr WndTraits traits{.layout = "main", .modal = false, .full = true};

  qnMainWnd() {
    Node& container = at("pages");
    for (const auto& page : pages_) container.addChild(page);
    for (int tab = 1; tab <= kTabs; ++tab) {
      auto& made = tabNode(tab).at<Button>("button");
      made.soundTag = SOUNDTAG_OPEN;
      made.onTap([this, tab] { onTabs(tab); });
    }
    button("btnSet", [] { g_MainScene->showSetWnd(); });
    registerEvent(Event_Update_BaseInfo, [this] { refreshBase(); });
  }

  void onTabs(int tab) {
    if (tab == EMainTab::City) {
      page(tab).closeList();
      if (!g_Windows.isShown("qnSubjectWnd")) testExecGuide();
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
    }
    const bool knowsHisWay = nextStage() >= kSecondChapter;
    at("nodeSet").visible = at("btnSet").visible = knowsHisWay && tab == EMainTab::City;
    at("moneyPanel").visible = knowsHisWay && (tab == EMainTab::City || tab == EMainTab::Task);
  }

  void onFrameUpdate(float dt) override { page(curTab_).onFrameUpdate(dt); }
  void onSecond() override {
    updateNotify();
    if (++sinceLists_ <= kListsEvery) return;
    sinceLists_ = 0;
    AS_Notice_List_Req(false);
  }
  void onRestoreRender() override { page(curTab_).onRestoreRender(); }
  void onBackspace() override {}

 private:
  void onShow() override {
    refreshBase();
    onTabs(EMainTab::City);
    updateNotify();
  }

  void refreshBase() {
    const RoleBaseInfo& role = *g_GameData->RoleBaseInfo;
    const HeadFrameRow* const frame = mxHeadFrameTable.getRecord(role.HeadFrameId);
    at("head").at<Sprite>("icon").swapPicture(getPlayerHeadIconPath(role.HeadId));
    if (frame && !frame->icon.empty()) at("head").at<Sprite>("frame").swapPicture(frame->icon);
    at<Label>("lbLevel").setText(text(10014, role.Level));
    at<Label>("lbName").setText(role.RoleName);
    at<Label>("lbFight").setText(foramatCurrency(role.FV));
    // Never quite full: there is always more to come.
    const int need = mxPlayerUpgradeTable.getExpNeed(role.Level);
    const bool top = role.Level >= MAX_ROLE_LEVEL || need <= 0;
    const float percent = top ? 100.f : 100.f * float(g_GameData->RoleCommonInfo->RoleExp) / float(need);
    at<ProgressBar>("barExp").setPercentage(std::min(percent, 99.99f));

    const bool isBeginner = nextStage() < kFourthStage;
    setTabGray(EMainTab::City, isBeginner);
    setTabGray(EMainTab::Hero, isBeginner);
    setTabGray(EMainTab::World, mxFunHelper.isLockNoTip(EFuncType::Idle));
    setTabGray(EMainTab::Task, mxFunHelper.isLockNoTip(EFuncType::Peerage));
  }

  void updateNotify() {
    const mxNewTagHandler& news = *g_Self->kNewTagHandler;
    constexpr int newsFrom = 5;  // the level at which the city begins to have any
    const bool newWorld = isAnyNew(worldTags);
    const bool newCity =
        g_Self->getLevel() >= newsFrom && (isAnyNew(cityTags) || news.hasDecomposeNewTag() || news.hasActNewTag() ||
                                           news.hasBloodyNewTag() || g_Login->hasNoticeNewTag());
    tabNode(EMainTab::World).at("new").visible = newWorld;
    tabNode(EMainTab::City).at("new").visible = newCity;
    for (const auto& [tab, point] : badges) {
      const bool isNew = (tab == EMainTab::World && newWorld) || (tab == EMainTab::City && newCity);
      tabNode(tab).at("point").visible = !isNew && g_Self->kRedPointHandler->hasRedPoint(point);
    }
    at("notifyHead").visible = g_Self->kRedPointHandler->hasRedPoint(ERedPointType::HeadFrame);
  }

  // The modes that the player enters for the first time explain themselves.
  void testExecGuide() {
    if (nextStage() < kSecondChapter) return;
    for (const int func : {EFuncType::ForceElite, EFuncType::Arena, EFuncType::Bgz, EFuncType::TrialRoundKill,
                           EFuncType::Pata, EFuncType::Idle}) {
      const std::string key = numText(g_Self->getPlayerId()) + "_guide_" + numText(func);
      if (!mxFunHelper.isLockNoTip(func) && toInt(getConfigValue(key)) != 1 && g_Guide->execFirstEntry(func)) return;
    }
    g_Guide->stopCurGuideStep();
  }

  Node& tabNode(int tab) { return at("tab" + numText(tab)); }
  MainPage& page(int tab) { return *pages_[size_t(tab) - 1]; }
  void setTabGray(int tab, bool gray) { tabNode(tab).at<Button>("button").setGray(gray); }

  const std::array<Ref<MainPage>, kTabs> pages_{createCityWnd(), createWorldWnd(), createForceWnd(), createHeroWnd(),
                                                createTaskWnd()};
  mxMoneyItem diamond_{at("diamond"), EMoneyType::Diamond}, tili_{at("tili"), EMoneyType::Tili};
  int curTab_ = EMainTab::City, turns_ = 0, sinceLists_ = kListsEvery - 1;
};

void mxMainScene::showMain(int tab) {
  auto& wnd = showWnd<qnMainWnd>();
  if (tab != EMainTab::City) wnd.onTabs(tab);
}
