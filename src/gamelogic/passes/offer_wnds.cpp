// The paid awards of the two passes, for real money.
#include "engine/list_view.h"
#include "gamebase/count_text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/passes/offer_wnd.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/vip/screens.h"

// offer() is still pure virtual here, so the constructor must not call it. The button asks for it
// at the press, when the derived window is complete.
PassOfferWnd::PassOfferWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
  button("btnRule", [] { showVipRuleWnd(1); });
  button("btnBuy", [this] {
    // Read once, so that the goods paid for are the same that passed both checks.
    const Offer now = offer();
    attempt({need(now.goodsId != 0, 10454), need(!now.isBought, 10194)}, [&] { onPay(now.goodsId); });
  });
}

// Derived windows call this whenever the offer may have changed. With goods id 0 the button is
// hidden and keeps its old title, as there are no goods to look up a price for.
void PassOfferWnd::showOffer() {
  const auto [goodsId, isBought] = offer();
  at("btnBuy").visible = at("sale").visible = goodsId != 0 && !isBought;
  if (goodsId != 0) at<Button>("btnBuy").setTitle(priceLabel(goodsId, g_Self->kVipHandler->getGoodsPrice(goodsId)));
}

// The prize goes to the front, which makes it index 0, the one cell that shines.
void PassOfferWnd::showPaidAwards(const Award& prize, std::vector<Award> others) {
  others.insert(others.begin(), prize);
  at<ListView>("listAwards").fill(std::move(others), [](Node& cell, const Award& award, int index) {
    qnItem item(cell);
    item.refreshAward(award);
    if (index == 0) item.showShine();
  });
}

// Updates redraw the offer alone. The award list is filled in refresh(), with the hero of the pass
// at that time.
class qnOverlordActiveWnd : public Wnd<qnOverlordActiveWnd, PassOfferWnd> {
 public:
  static constexpr WndTraits traits{.layout = "overlord_active", .keep = ERetainLevel::Lv2, .popIn = true};

  qnOverlordActiveWnd() {
    whileShown({Event_Update_Overlord, Event_Update_Data}, [this] { showOffer(); });
  }

  void refresh() {
    showOffer();
    showPaidAwards({EResourceType::HeroFrag, g_Self->kOverlordHandler->getThemeHeroId(),
                    double(mxOverlordLevelAwardTable.getAllHeroFragCount())},
                   mxOverlordLevelAwardTable.getAllHighAwardList());
  }

 private:
  Offer offer() const override {
    const mxOverlordHandler& pass = *g_Self->kOverlordHandler;
    // That of a new month is for sale when its hero has been chosen.
    const bool isOnSale = pass.getThemeHeroId() != 0 && pass.getOverlordLeftTime() > 0;
    // Goods id 0 stands for "not on sale": the base hides the button, and a press that still comes
    // is answered with text 10454.
    return {isOnSale ? g_GameData->OverlordInfo->BaseInfo->GoodsId : 0, pass.isOverlordActive()};
  }
};

// Here an update redoes everything, because the title also depends on whether the pass is bought.
class qnUpgradeActiveWnd : public Wnd<qnUpgradeActiveWnd, PassOfferWnd> {
 public:
  static constexpr WndTraits traits{.layout = "upgrade_active", .keep = ERetainLevel::Lv2, .popIn = true};

  qnUpgradeActiveWnd() {
    whileShown({Event_Activity_Ack, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    showOffer();
    at<Label>("lbTitle").setText(text(offer().isBought ? 11582 : 11581));
    at<Label>("lbDiamonds").setText(foramatCurrency(mxZhlLevelTable.getAllHighAwardCount()));
  }

 private:
  // Unlike the overlord pass, this one has no condition of its own: what the server sent as
  // GoodsId is on sale, and 0 hides the button.
  Offer offer() const override {
    const Zhanling& pass = *g_GameData->ActivityInfo->Zhanling;
    return {pass.GoodsId, pass.Active != 0};
  }
};

void showOverlordActiveWnd() { openWnd<qnOverlordActiveWnd>(); }
void showUpgradeActiveWnd() { openWnd<qnUpgradeActiveWnd>(); }
