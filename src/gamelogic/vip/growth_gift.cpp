/*
 * Draws a growth gift on a node and runs the window that shows such gifts one by one. The free
 * functions draw on whatever banner they are given, and the window passes itself as that banner.
 * In the window the arrows, the update events and showGiftById() all lead to turnTo(), which
 * fetches the list anew, settles the index, copies the gift and then draws it. That copy serves
 * onSecond() until the next turn.
 */
#include "gamelogic/vip/growth_gift.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/item.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/vip/offer.h"
#include "gamelogic/vip/screens.h"

namespace {
struct GrowthLook {
  const char *background, *effect;
  bool hasTip;
};
// Picks the look by goods id: 503001 gets background 9 with the tip, 506001 gets background 10
// without it, and an id named in neither case falls back to background 8 with the tip.
GrowthLook growthLookOf(int goodsId) {
  constexpr int ninth[] = {503001, 507001, 507002, 508001, 509001};
  if (contains(ninth, goodsId)) return {"image/qn_vip/vip_bg9.png", "effect/spine/ui_tankuang9/ui_tankuang9", true};
  if (goodsId == 506001) return {"image/qn_vip/vip_bg10.png", "effect/spine/ui_tankuang8/ui_tankuang8", false};
  return {"image/qn_vip/vip_bg8.png", "effect/spine/ui_tankuang7/ui_tankuang7", true};
}

// The hero whose fragments it holds stands beside it.
void showGiftHero(Node& banner, const std::vector<Award>& awards) {
  const auto fragments = findIn(awards, EResourceType::HeroFrag, &Award::type);
  auto& hero = banner.at<mxUIAnimation>("hero");
  // Hero and parcel take turns: without hero fragments among the awards the pointer is null, which
  // hides the hero and shows the parcel.
  hero.visible = fragments;
  banner.at("parcel").visible = !hero.visible;
  if (hero.visible && hero.refreshHeroTemplateId(fragments->id)) hero.setAnimation("idle", true);
}
}  // namespace

void showGrowthGift(Node& banner, const GrowthGift& gift) {
  g_Self->kNewTagHandler->setGrowthStateValue(gift.GoodsId, NEWTAG_STATE_OPENED);
  const std::vector<Award> awards = goodsAwards(gift.GoodsId);
  banner.at<Sprite>("background").swapPicture(growthLookOf(gift.GoodsId).background);
  banner.at<Label>("lbName").setText(goodsTitle(gift.GoodsId));
  showGiftHero(banner, awards);
  showAwards(banner.at("awards"), awards, {.shine = true});
  banner.at<Button>("btnBuy").setTitle(priceLabel(gift.GoodsId, gift.Price));
  // The id is copied into the tap, since the gift is only a reference and may be gone when the
  // player taps.
  banner.at<Button>("btnBuy").onTap([goodsId = gift.GoodsId] { onPay(goodsId); });
  showGrowthGiftTime(banner, gift);
}

void showGrowthGiftTime(Node& banner, const GrowthGift& gift) {
  const double left = timeUntil(gift.ExpireTm);
  banner.at("clock").visible = left > 0;
  banner.at<Label>("lbTime").setText(left > 0 ? getPassTime1(left) : "");
  banner.at<Button>("btnBuy").setEnabled(left > 0);
}

void showPageDots(Node& dots, int count, int current) {
  // With five dots, a count of 3 and current 1, the first three show and the second is lit. A
  // current of 5 or more leaves the pictures as they are.
  const bool hasDot = current < std::ssize(dots.children());
  for (int index = 0; const auto& dot : dots.children()) {
    dot->visible = index < count;
    if (hasDot) static_cast<Sprite&>(*dot).swapPicture(index == current ? "parts/page_dot_on" : "parts/page_dot_off");
    ++index;
  }
}

// The gifts that are offered for a while, one at a time.
class qnGrowthGiftWnd : public Wnd<qnGrowthGiftWnd> {
 public:
  static constexpr WndTraits traits{.layout = "growthgift", .keep = ERetainLevel::Lv2, .popIn = true};

  qnGrowthGiftWnd() {
    button("btnLeft", [this] { turnTo(curIdx_ - 1); });
    button("btnRight", [this] { turnTo(curIdx_ + 1); });
    button("btnRule", [] { showVipRuleWnd(1); });
    whileShown({Event_Update_VipShopInfo, Event_Update_Data}, [this] { turnTo(curIdx_); });
  }

  void showGiftById(int goodsId) {
    const std::vector<GrowthGift> gifts = g_Self->kVipHandler->getGrowthGiftList();
    const auto wanted = std::ranges::find(gifts, goodsId, &GrowthGift::GoodsId);
    // A gift that is not in the list leaves the index as it was; turnTo() still brings it into
    // range.
    turnTo(wanted == gifts.end() ? curIdx_ : int(wanted - gifts.begin()));
  }

  void onSecond() override { showGrowthGiftTime(*this, curData_); }

 private:
  void turnTo(int index) {
    const std::vector<GrowthGift> gifts = g_Self->kVipHandler->getGrowthGiftList();
    const int count = int(gifts.size());
    if (count == 0) return hide();
    // The ends join: among three gifts, right from index 2 asks for 3 and gets 0, left from 0 asks
    // for -1 and gets 2. A list that has shrunk below the index also goes to its first gift.
    curIdx_ = index >= count ? 0 : index < 0 ? count - 1 : index;
    curData_ = gifts[size_t(curIdx_)];
    showPageDots(at("dots"), count, curIdx_);
    at("btnLeft").visible = at("btnRight").visible = count > 1;
    refreshInfo();
  }

  void refreshInfo() {
    const GrowthLook look = growthLookOf(curData_.GoodsId);
    showGrowthGift(*this, curData_);
    if (auto& effect = at<mxUIAnimation>("effect"); effect.refreshBone(look.effect))
      effect.setAnimation("animation", true);
    at("lbTip").visible = look.hasTip;
    // Asked after showGrowthGift(), which has just marked this gift as opened.
    at("btnRight/new").visible = g_Self->kNewTagHandler->isAllGrowthNewTag();
  }

  int curIdx_ = 0;
  GrowthGift curData_;
};

void showGrowthGiftWnd(int goodsId) {
  auto& wnd = showWnd<qnGrowthGiftWnd>();
  if (goodsId != 0) stage().announce(Arrival::Unasked);  // it has just opened, and comes by itself
  wnd.showGiftById(goodsId);
}
