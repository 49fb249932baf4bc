// The hub: a banner for each tab of gamecore/events/event_hub.h, and where a touch on it leads.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/scroll_notify.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/events/event_hub.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/activities/msg_activity.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/events/event_head.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/festivals/screens.h"
#include "gamelogic/holiday/screens.h"
#include "gamelogic/mine/msg_endless_mine.h"
#include "gamelogic/minigames/screens.h"
#include "gamelogic/novice/screens.h"

namespace {
// Before the first vote the player is told how long to wait, and no request goes out.
void askForArtVote() {
  constexpr double kFirstVote = 1'698'818'400;
  const double wait = timeUntil(kFirstVote);
  if (wait > 0) return g_Bubble.bubbleInfo(text(10823, TimeMainBtn(wait)));
  GS_Activity_ArtVoteData_Req(true);
}

// The opener is a plain function pointer, which lambdas without captures convert to, so the table
// can be constexpr. Openers that need no event id wrap their call and ignore it.
struct HubPage {
  int kind;
  void (*open)(const std::string& uuid);
};
using Kind = EOperateType;
// Events of all other kinds are targets to be reached.
constexpr HubPage pages[]{
    {Kind::NorviceRecharge, [](const std::string&) { showNoviceRechargeWnd(); }},
    {Kind::LimitTimeHero, showOperateLimitHeroWnd},
    {Kind::LimitTimeShop, showOperateTimeShopWnd},
    {Kind::LimitVipHero, showOperateVipHeroWnd},
    {Kind::DailyActive, showOperateDailyActiveWnd},
    {Kind::DoubleDropForce, showOperateDoubleDropWnd},
    {Kind::DoubleDropElite, showOperateDoubleDropWnd},
    {Kind::DoubleDropTrial, showOperateDoubleDropWnd},
    {Kind::Bloody, [](const std::string&) { execLink("bloody"); }},
    {Kind::PropsExchange, showOperateExchangeWnd},
    {Kind::ScratchCard, showOperateScratchWnd},
    {Kind::JiZi, showOperateJiZiWnd},
    {Kind::CipherBox, showOperateCipherBoxWnd},
    {Kind::SuperCard, showOperateSuperCardWnd},
    {Kind::LimitTimeCatcher, showOperateTimeCatcherWnd},
    {Kind::BarrageCmd, showOperateRedBagWnd},
    {Kind::PrayLantern, showOperatePrayLanternWnd},
    {Kind::ResourceExchange, showOperateResourceExchangeWnd},
    {Kind::HolidayTask, showHolidayTaskWnd},
    {Kind::Fusion, [](const std::string&) { GS_Operate_FusionData_Req(); }},
    {Kind::EndlessMine, [](const std::string&) { GS_EndlessMine_Data_Req(true); }},
    {Kind::LoginAward, [](const std::string&) { showLoginAwardWnd(); }},
    {Kind::LoginAward30, [](const std::string&) { showLoginAwardWnd(); }},
    {Kind::DailySign, [](const std::string&) { showActivitySignWnd(); }},
    {Kind::LuckyDiamond, [](const std::string&) { showActivityLuckyDiamondWnd(); }},
    {Kind::DailyTili, [](const std::string&) { showActivityTiliWnd(); }},
    {Kind::Zhanling, [](const std::string&) { execLink("upgrade"); }},
    {Kind::ArtVote, [](const std::string&) { askForArtVote(); }},
};

void openHubTab(EOperateType kind, const std::string& uuid) {
  // A kind without an entry is no error: it opens the target window, which needs the kind as well
  // as the id because many kinds share it.
  const auto page = findIn(pages, int(kind), &HubPage::kind);
  page ? page->open(uuid) : showOperateTargetWnd(kind, uuid);
}
}  // namespace

// tabs_ is the snapshot that the list shows. rebuild replaces it when data arrives, while
// refreshNotify changes only the marks on it, every second and after each tap.
class qnOperateWnd : public Wnd<qnOperateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "operate", .full = true};

  qnOperateWnd() {
    whileShown({Event_Update_Operate, Event_Activity_ArtVote_Ack, Event_Update_Data}, [this] { rebuild(); });
  }

  void refresh(bool isBack) {
    // Coming back asks for nothing new. Either way the list is built at once from the data at
    // hand, and built again when an answer posts its event.
    if (!isBack) GS_Operate_Data_Req();
    rebuild();
  }

  void onSecond() override { refreshNotify(); }
  void onRestoreRender() override { refreshNotify(); }

 private:
  void rebuild() {
    // Tabs are added, removed or reordered here and nowhere else.
    tabs_ = hubTabs();
    showTabs();
  }

  // No banner moves away under the player's finger: one whose event has ended stays, and says so.
  void refreshNotify() {
    const std::vector<HubTab> now = hubTabs();
    for (HubTab& tab : tabs_) {
      // An event that is gone has no match, so its tab loses both marks but keeps its place. Its
      // time label then shows text 10240.
      const auto same = findIf(now, [&](const HubTab& other) { return tab.isSameEvent(other); });
      tab.isNew = same && same->isNew;
      tab.hasGift = same && same->hasGift;
    }
    showTabs();
  }

  void showTabs() {
    list_.fill(tabs_, [this](Node& cell, const HubTab& tab) { showTab(cell, tab); });
    std::vector<bool> points;
    // One entry per tab, in the order of the rows, since the scroll hints are matched to rows by
    // position. The condition must stay the same as for "point" in showTab, or the hints would
    // announce points that are not there.
    for (const HubTab& tab : tabs_) points.push_back(tab.hasGift && !tab.isNew);
    notifyScroll_.refreshNotifyRows(std::move(points));
  }

  void showTab(Node& cell, const HubTab& tab) {
    cell.name = "tab" + std::string(enumName<EOperateType>(tab.kind));
    showEventHead(cell, tab.kind);
    cell.at<Label>("lbTabTitle").setText(tab.title());
    // This compares enum values, so the order of EOperateType decides which holiday tabs get the
    // sign.
    cell.at("spriteSpecial").visible = tab.isHoliday && tab.kind <= EOperateType::NorviceRecharge;
    cell.at("new").visible = tab.isNew;
    // The new mark wins over the point: a tab that is both new and has a gift shows only "new".
    cell.at("point").visible = tab.hasGift && !tab.isNew;
    cell.at("spriteTime").visible = tab.endTm.has_value();
    // A tab without an end counts as ended at 0, but its "spriteTime" is hidden above.
    const double left = timeUntil(tab.endTm.value_or(0));
    cell.at<Label>("lbTime").setText(left > 0 ? getPassTime1(left) : text(10240));
    // The tab is captured by value, because rebuild may have replaced tabs_ by the time of the
    // tap.
    cell.at<Button>("btnFrame").onTap([this, tab] { onTab(tab); });
  }

  // Taken by value: refreshNotify fills the cells again and may replace the very handler that
  // holds the captured tab.
  void onTab(HubTab tab) {
    const auto isThis = [&](const HubTab& other) { return tab.isSameEvent(other); };
    // Ended tabs stay in the list, so a tap asks hubTabs afresh and refuses one whose event is
    // gone. Tabs without an end time skip this check.
    if (tab.endTm && std::ranges::none_of(hubTabs(), isThis)) return g_Bubble.bubbleInfo(text(10454));
    openHubTab(tab.kind, tab.uuid);
    // Opening a page can change its marks, so they are shown now instead of at the next second.
    refreshNotify();
  }

  std::vector<HubTab> tabs_;
  ListView& list_ = at<ListView>("listTabs");
  // Members are initialised in the order they are declared, so list_ must stay above this line.
  ScrollNotify& notifyScroll_ = ScrollNotify::create(list_);
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showOperateWnd(bool isBack) { openWnd<qnOperateWnd>(isBack); }
