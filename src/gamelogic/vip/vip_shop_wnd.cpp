// The VIP shop: the player's level above, and four pages of what real money buys.
#include <array>

#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamebase/native.h"
#include "gamebase/tab_wnd.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/gift_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/login/login.h"
#include "gamelogic/vip/screens.h"
#include "gamelogic/vip/vip_page.h"

// Chooses the wording of the tab's title, of three labels on the subscription page and of its
// rules.
bool isSubscriptionACard() {
  return g_Login->channel == EChannelType::onestore || getTargetPlatform() == TARGET_PLATFORM_IOS;
}

// The frame around the pages. It keeps the level bar, the tabs and their points itself, and passes
// frames, seconds and updates on to the page in front. A page behind gets none of these from it,
// and catches up through doSelectTab() when it is selected.
class qnVipShopWnd : public Wnd<qnVipShopWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "vipshop", .full = true};

  qnVipShopWnd() {
    initTab({"tabVip", "tabSubscribe", "tabCards", "tabGifts"}, {"page1", "page2", "page3", "page4"}, EVipTab::Gift);
    if (isSubscriptionACard()) tabButton(EVipTab::Subscribe).setTitle(text(11733));
    at("moneybar/btnAdd").visible = false;  // it would lead here
    button("btnHelp", [] { showVipRuleWnd(1); });
    button("btnFirstRecharge", [] { showGiftFirstRechargeWnd(); });
    button("btnClose", [this] {
      hide();
      g_Self->kVipHandler->setLocalRechargeGiftUUID();
    });
    // A new day comes with the player's whole state.
    whileShown({Event_Update_Money, Event_Update_VipShopInfo, Event_Update_VipActivity, Event_Vip_DailyAward_Ack,
                Event_Update_Operate, Event_Update_Data},
               [this] { onDataUpdateAck(); });
  }

  void refresh(int tab, int subTab) {
    // The tab comes first: page() goes by the current tab, so a sub-tab chosen earlier would reach
    // the wrong page.
    if (tab != currTab()) selectTab(tab);
    if (subTab != 0) page().doSelectTab(subTab);
    onDataUpdateAck();
  }

  void onFrameUpdate(float dt) override { page().onFrameUpdate(dt); }
  void onSecond() override {
    page().onSecond();
    refreshNotify();
  }

 private:
  void doSelectTab() override { page().refresh(); }

  VipPage& page() {
    static constexpr std::array makers{createVipShop_Vip, createVipShop_Subscribe, createVipShop_TwoCard,
                                       createVipShop_Gift};
    // Tabs count from 1 and the arrays from 0: EVipTab::Gift is 4, so index 3 picks
    // createVipShop_Gift, which works on "page4". The makers have to keep the order of EVipTab,
    // and currTab() has to be within 1 to 4.
    const size_t index = size_t(currTab()) - 1;
    if (!module_[index]) module_[index] = makers[index](at("page" + numText(currTab())));
    return *module_[index];
  }

  void onDataUpdateAck() {
    refreshVipInfo();
    page().refresh();
    refreshNotify();
  }

  void refreshVipInfo() {
    const int level = g_Self->getVipLevel();
    const bool isTop = level >= mxViptequandescTable.MaxVipLevel();
    const auto exp = double(g_GameData->VipExpInfo->VipExp), next = double(g_GameData->VipExpInfo->NextExp);
    at<Label>("lbVipLevel").setText("VIP" + numText(level));
    at("barExp").visible = at("lbVipDesc").visible = isTop || g_GameData->VipExpInfo;
    // With 300 of 400 the bar stands at 75. When nothing more is needed, next is 0 and the
    // division is left out; that case and a full bar both come to 100 and are held at 99.99.
    at<ProgressBar>("barExp").setPercentage(float(std::min(next > 0 ? exp / next * 100 : 100, 99.99)));
    at<Label>("lbExp").setText(isTop ? text(10298) : outOf(foramatCurrency(exp), foramatCurrency(next)));
    // At level 3 with 300 of 400, the text gets the missing 100 and level 4.
    at<Label>("lbVipDesc").setText(isTop ? text(10298) : text(11474, foramatCurrency(next - exp), level + 1));
  }

  void refreshNotify() {
    const mxVipHandler& vip = *g_Self->kVipHandler;
    const bool isNew = vip.bRechargeGiftUUID_NEqualS() || g_Self->kNewTagHandler->isAllGrowthNewTag();
    const bool hasGift = vip.hasDailyCardGift() || vip.hasRechargeGift();
    at("tabVip/point").visible = vip.hasDailyAwardNotify();
    at("tabSubscribe/point").visible = vip.hasSubscribeNotify();
    at("tabCards/point").visible = vip.hasTwoCardNotify();
    at("tabGifts/new").visible = isNew;
    // The "new" mark goes before the point, so the tab does not show both.
    at("tabGifts/point").visible = !isNew && hasGift;

    const mxGiftHandler& first = *g_Self->kGiftHandler;
    // The button goes away once the first recharge is over, and also while there is no data about
    // it.
    at("btnFirstRecharge").visible = first.getFirstRechargeData() && !first.isFirstRechargeOver();
    at("btnFirstRecharge/point").visible = first.hasFirstBuyGift();
  }

  // Filled by page() on first use and kept from then on; a null entry is a page that has not been
  // opened yet.
  std::array<std::unique_ptr<VipPage>, 4> module_;
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showVipWnd(int tab, int subTab) { openWnd<qnVipShopWnd>(tab, subTab); }
