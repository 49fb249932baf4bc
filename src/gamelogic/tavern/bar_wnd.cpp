// The tavern. Its pools share one page; a tab for each.
#include <algorithm>

#include "engine/progress_bar.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/tab_row.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_scene.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/rule_types.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/tavern/msg_bar.h"
#include "gamelogic/tavern/parts.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/tavern/season_page.h"
#include "gamelogic/tavern/time_page.h"
#include "gamelogic/tips/screens.h"

// One page serves every pool: the open tab gives type(), and refreshPage redraws the page from the
// handlers' data for that type. It runs on a change of tab, on the listed events and on every
// onSecond, so it has to be cheap and repeatable; showStage and setBarTabMoney therefore skip what
// has not changed. Draws go out through onBar, and their awards come back by way of the draw
// events to onDrawn.
class qnBarWnd : public Wnd<qnBarWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bar", .full = true};

  qnBarWnd() {
    button("btnOne", [this] { onBar(type(), 1); });
    button("btnTen", [this] { onBar(type(), 10); });
    button("btnPool", [this] { onPool(); });
    button("btnMiji", [] { execLink("miji"); });
    button("btnRule", [] { showRuleWnd(RuleType_BarHope); });
    button("btnCountry", [] { showBarCountryWnd(); });
    // targetPercent() stops at 99, so the test is against 99 and not 100.
    button("btnTarget",
           [this] { attempt({need(targetPercent() >= 99, 10792)}, [this] { GS_Bar_TargetAward_Req(type()); }); });
    mxUIEffect::createRotationAction(at("glow"), 5);
    bindSeasonPage(*this);
    tabs_.mayOpen = bopen;
    whileShown(
        {Event_BarTarget_Ack, Event_SetCountry_Ack, Event_SetHopeHero_Ack, Event_Exchange_Money_Ack, Event_Update_Money,
         Event_Update_Season, Event_Update_Operate, Event_LimitTimeHeroDraw_Ack, Event_Update_Data},
        [this] { refreshPage(); });
    // The event carries only the pool's type. The awards are read from the handler, where takeDraw
    // puts them before it sends the event.
    registerEvent(Event_BarDraw_Ack, [this](const EventParams& pool) { onDrawn(int(pool.param1), bar().AwardList); });
    registerEvent(Event_Season_HeroDraw_Ack, [this] { onDrawn(kSeasonBar, g_Self->kSeasonHandler->AwardList); });
  }

  void refresh(int tab) {
    needReq_ = true;
    tabs_.select(tab);
    // The wanted tab may be refused by bopen, for instance a country tab without its pool. If that
    // leaves no tab selected, the normal pool, which bopen does not refuse, is opened.
    if (tabs_.current() == 0) tabs_.select(EBarTab::Normal);
    refreshPage();
    bar().isAgain = false;
  }

  void onSecond() override {
    // onBar refuses draws while this is above 0. The count goes down here, so the wait set by a
    // draw runs out only as this is called.
    bar().barTmCool = std::max(0, bar().barTmCool - 1);
    if (at("hope").visible) askForResetWishes();
    // A new day brings its free draw and its country without an answer of the tavern's.
    refreshPage();
  }
  void onRestoreRender() override { refreshNotify(); }

 private:
  static mxBarHandler& bar() { return *g_Self->kBarHandler; }
  static const SeasonDraw* seasonDraw() { return g_Self->kSeasonHandler->getSeasonHeroDrawInfo(); }
  // The season needs its function unlocked, the time tab at least one hero on offer, and the
  // country tab its pool in the player's data. The other tabs are open at all times.
  static bool bopen(int tab) {
    if (tab == EBarTab::Season) return !mxFunHelper.isLockNoTip(EFuncType::MonthSeason);
    if (tab == EBarTab::Time) return g_Self->kOperateHandler->getTimeHeroCount() > 0;
    return tab != EBarTab::Country || g_GameData->BarInfo->Country;
  }
  int type() const { return barTypeOf(tabs_.current()); }
  bool isSeason() const { return type() == kSeasonBar; }
  bool isTime() const { return tabs_.current() == EBarTab::Time; }
  BarPool pool() const {
    // The season's draws are not kept in BarInfo, so a pool is made up for them with only RareHit
    // filled in, or 0 without a season draw. Its target and country keep their defaults, which is
    // what the shared refresh steps then read.
    if (!isSeason()) return *g_GameData->BarInfo->pool(type());
    BarPool counted;
    counted.RareHit = seasonDraw() ? seasonDraw()->RareHit : 0;
    return counted;
  }
  bool isNovice() const { return type() == EBarType::Normal && bar().isXinShouBar(); }

  // Broadcasts stop scrolling while the tavern is shown. onHide has to undo this, since the flag
  // belongs to the global g_Broadcast.
  void onShow() override { g_Broadcast.stopScrolling = true; }
  void onHide() override { g_Broadcast.stopScrolling = false; }

  void doSelectTab() {
    if (type() == EBarType::Country) g_Self->kNewTagHandler->setStateValue(ENewTagType::Bar, NEWTAG_STATE_OPENED);
    // isTime() is tested first, so the flag is used up only on the time tab. The request thus goes
    // out once for each opening, however often the player returns to the tab.
    if (isTime() && std::exchange(needReq_, false)) GS_Operate_Data_Req();
    refreshPage();
  }

  void onPool() {
    // Other pools always open their window; the season's needs its draws open and a season draw to
    // show.
    if (!isSeason() || (areSeasonDrawsOpen() && seasonDraw())) showBarPoolWnd(tabs_.current());
  }

  void onDrawn(int barType, const std::vector<Award>& awards) {
    refreshPage();
    // The awards are split into two copies: heroes and fragments known to the hero table, and
    // money. One hero with some money opens the single window, two or more the window of ten, and
    // a draw without heroes opens none.
    std::vector<Award> drawn = awards, money = awards;
    std::erase_if(drawn, [](const Award& award) {
      return (award.type != EResourceType::Hero && award.type != EResourceType::HeroFrag) ||
             !mxHeroTable.getRecord(award.id);
    });
    std::erase_if(money, [](const Award& award) { return award.type != EResourceType::Money; });
    if (drawn.size() == 1) showBarGetItemWnd(barType, drawn.front(), money);
    if (drawn.size() > 1) showBarGetTenWnd(barType, drawn, money);
  }

  void refreshPage() {
    refreshNotify();
    at("time").visible = isTime();
    for (const char* ofPools : {"toPool", "sure", "pools"}) at(ofPools).visible = !isTime();
    at("season").visible = at("toSeason").visible = isSeason();
    at("novice").visible = isNovice();
    // The time tab has a page of its own, so the steps for pools are skipped.
    if (isTime()) return refreshTimePage();
    refreshStage();
    refreshDrawButtons();
    refreshTarget();
    refreshHopeHero();
    refreshCountry();
    if (isSeason()) refreshSeasonPage(*this);
  }

  void refreshTimePage() {
    timePage_.refresh();
    // The scenery follows the hero's country: country 2 gives row 102. The zeros leave the first
    // two places empty, so the hero stands in the third, the middle one. Without a hero the former
    // stage stays.
    if (const int hero = timePage_.hero()) showStage(sceneryOf(100 + mxHeroTable.getHeroCountry(hero)), {0, 0, hero});
  }

  void refreshNotify() {
    const bool isNew = g_Self->kNewTagHandler->isNewTag(ENewTagType::Bar);
    tabs_.tab(EBarTab::Normal).setTitle(text(bar().isXinShouBar() ? 11671 : 11670));
    tabs_.tab(EBarTab::Country).at("new").visible = isNew;
    for (int tab = 1; tab <= tabs_.count(); ++tab) {
      tabs_.tab(tab).visible = bopen(tab);
      const bool hasGift =
          tab == EBarTab::Time ? g_Self->kOperateHandler->hasLimitTimeHeroGift() : bar().hasGift(barTypeOf(tab));
      // While the country tab is marked as new, that mark stands in for the point, so the two do
      // not show together.
      tabs_.showPoint(tab, hasGift && !(tab == EBarTab::Country && isNew));
    }
    at("btnMiji/point").visible = g_Self->kTaskHandler->hasMijiNotify();
    setBarTabMoney();
  }

  void setBarTabMoney() {
    using enum EMoneyTypeMembers::EMoneyType;
    // Each list has four entries, one for each place of the money bar, and 0 leaves a place
    // without money. The last place of the ordinary pools is filled only while the country tab is
    // open.
    const std::vector<int> moneys =
        isSeason() ? std::vector<int>{Diamond, SeasonHeroScore, SeasonHeroJade, 0}
        : isTime() ? std::vector<int>{Diamond, LimitTimeHero, 0, 0}
                   : std::vector<int>{Diamond, BarSoldier, Friendly, bopen(EBarTab::Country) ? int(BarGeneral) : 0};
    // Places count from 1. An item that already shows the right money is left alone.
    for (int place = 1; const int money : moneys)
      if (mxMoneyItem& item = money_.item(place++); item.moneyType() != money) item.refreshMoneyItem(money);
  }

  // With a season draw the picture comes from the season table. Otherwise the row is worked out
  // from the pool's type: the country pool with country 2 gives 130 + 2 = 132, and the normal pool
  // gives 130 for a novice and 129 after that.
  SceneRow scenery() const {
    if (isSeason() && seasonDraw()) return {.bg = mxSeasonHeroListTable.getBarBgPath(seasonDraw()->Id)};
    return sceneryOf(isSeason()                    ? 138
                     : type() == EBarType::Country ? 130 + pool().Country
                     : type() == EBarType::Friend  ? 128
                     : isNovice()                  ? 130
                                                   : 129);
  }

  // The greatest heroes of the pool stand in its scene.
  void refreshStage() {
    // A novice's count starts kNoviceDraws lower, so the number shown is RareHit less that amount.
    at<Label>("lbTimes").setText(numText(pool().RareHit - (isNovice() ? kNoviceDraws : 0)));
    // The swap below turns season heroes A, B, C into C, B, A, which puts the first of the list in
    // the middle. With fewer than three they stay in order.
    std::vector<int> guests = isSeason() ? seasonHeroes() : poolHeroes(barTabOf(type()), ERarityType::SSR);
    // The third place is the one in the middle.
    if (isSeason() && guests.size() >= 3) std::swap(guests[0], guests[2]);
    if (type() == EBarType::Friend) std::ranges::reverse(guests);
    showStage(scenery(), guests);
  }

  // A guest of 0 leaves his place empty.
  void showStage(const SceneRow& scene, const std::vector<int>& guests) {
    const std::pair stage{scene, guests};
    // The new stage is stored and compared in one step. Without this early return the refresh of
    // every second would set up the figures and start their idle animation anew.
    if (std::exchange(stage_, stage) == stage) return;
    auto& layers = at<Scenery>("layerScene");
    layers.show(scene);
    layers.hide("front");
    fillSlots(at("guests"), guests, [](Node& place, int hero) {
      auto& figure = static_cast<mxUIAnimation&>(place);
      figure.visible = hero != 0;
      if (hero == 0) return;
      figure.refreshHeroTemplateId(hero);
      figure.setAnimation("idle", true);
      // Keeps the guests from moving in step.
      figure.setRandomStartTime();
    });
  }

  void refreshDrawButtons() {
    // Only the single draw is asked about here. When it is free, its price gives way to the free
    // label and the point.
    const bool isFree = bar().isFreeDraw(type(), 1);
    showPrice(at("priceOne"), barDrawCost(type(), 1));
    showPrice(at("priceTen"), barDrawCost(type(), 10));
    at("priceOne").visible = !isFree;
    at("free").visible = at("btnOne/point").visible = isFree;
    at("btnTen/point").visible = afford({barDrawCost(type(), 10)}).holds;
    // The time left is shown only for the normal pool, and only once its free draw is used.
    const bool waitsForFree = type() == EBarType::Normal && !isFree;
    at<Label>("lbRefresh").setText(waitsForFree ? text(10068, g_Self->kTimeHandler->getRefreshLeftTime().text) : "");
  }

  float targetPercent() const {
    const BarTarget target = pool().TargetAward;
    // Without a target this is 0, which avoids a division by zero. Otherwise 30 of 60 gives 50,
    // and 60 of 60 gives 100, cut to 99.
    return target.Target > 0 ? std::clamp(100.f * float(target.Count) / float(target.Target), 0.f, 99.f) : 0;
  }

  void refreshTarget() {
    const BarTarget target = pool().TargetAward;
    at("target").visible = !target.AwardList.empty();
    // The whole block is hidden without an award, and front() below relies on the list not being
    // empty.
    if (target.AwardList.empty()) return;
    at<ProgressBar>("barTarget").setPercentage(targetPercent());
    at<Label>("lbTarget").setText(outOf(target.Count, target.Target));
    at("glow").visible = target.isReached();
    at<Button>("btnTarget").setGray(targetPercent() < 99);
    qnItem award(at("award"));
    award.refreshAward(target.AwardList.front());
    if (target.isReached()) award.onTap([this] { GS_Bar_TargetAward_Req(type()); });
  }

  void refreshHopeHero() {
    Node& block = at("hope");
    // onSecond reads this visibility to decide whether to ask for new wishes, so it has to be set
    // before the early return.
    block.visible = type() == EBarType::Normal && !mxFunHelper.isLockNoTip(EFuncType::BarHope);
    if (!block.visible) return;
    block.at<Label>("lbReset").setText(countDownWishes());
    for (int slot = 1; slot <= kHopeSlots; ++slot) {
      const HopeHero* const hope = bar().getBarHopeHero(slot);
      const int hero = hope ? hope->TemplateId : 0;
      // The tap holds its own copy of the hero. An empty wish opens the window for choosing, a
      // filled one the tip of that hero's fragments.
      showWish(block.at("wish" + numText(slot)), hero, hope && hope->isObtained()).onTap([hero] {
        if (hero == 0) return showBarHopeHeroWnd();
        showAwardTip(EResourceType::HeroFrag, hero);
      });
    }
  }

  void refreshCountry() {
    at("countries").visible = type() == EBarType::Country;
    for (int country = ECountryType::Wei; country <= ECountryType::Qun; ++country) {
      Node& place = at("countries/country" + numText(country));
      const bool isCurrent = country == pool().Country;
      const double left = countryTimeLeft();
      place.at("badge").gray = !isCurrent;
      place.at("pick").visible = isCurrent;
      place.at<Label>("lbTime").setText(isCurrent && left > 0 ? SprintfHHMMSSNo24(left) : "");
    }
  }

  TabRow tabs_{at("layerTab"), [this](int) { doSelectTab(); }};  // by EBarTab
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::BarSoldier, EMoneyType::Friendly, 0}};
  qnBarWnd_Time timePage_{at("time")};
  std::pair<SceneRow, std::vector<int>> stage_;  // the scenery and the guests that are shown
  bool needReq_ = true;                          // the events have not been asked for since the opening
};

void showBarWnd(int tab) { openWnd<qnBarWnd>(tab); }
