/*
 * Turns a ring of gift banners, by finger or by itself after a rest. The banner nodes stay around
 * curIndex_, while offset_ tells how far they are slid, in pages from -1 to 1. A touch moves
 * offset_ and release() picks target_. onFrameUpdate() runs there, takes the new index, refills
 * the banners and returns offset_ to 0. Before any frame or second is run, refresh() must have
 * brought at least one gift.
 */
#include "gamelogic/vip/growth_carousel.h"

#include <algorithm>
#include <cmath>

#include "gamebase/layout.h"
#include "gamelogic/login/login.h"
#include "gamelogic/vip/growth_gift.h"

namespace {
constexpr float kCarouselPage = 720;  // the way of a finger, or of a slide, that makes one page
// In pages a second: 1200 / 720 is about 1.67, so a whole page takes 0.6 seconds.
constexpr float kCarouselSpeed = 1200 / kCarouselPage;
constexpr float kCarouselRest = 5;
}  // namespace

qnVipShop_GiftGrowth& qnVipShop_GiftGrowth::create(Node& place) {
  Node& strip = place.at("strip");
  return strip.add(make<qnVipShop_GiftGrowth>(place.at("dots"), Size{strip.place().width, strip.place().height}));
}

qnVipShop_GiftGrowth::qnVipShop_GiftGrowth(Node& dots, Size size) : Node(size), dots_(dots) {
  touchable = clips = true;
  for (Node*& banner : banners_) {
    banner = &add(loadLayoutNode("vipshop_growth"));
    banner->anchor = {};
  }
  slideTo(0);
}

void qnVipShop_GiftGrowth::refresh(std::vector<GrowthGift> gifts) {
  bannerArray_ = std::move(gifts);
  // A shorter list pulls the index back: 4 becomes 2 when three gifts are left.
  curIndex_ = std::min(curIndex_, int(bannerArray_.size()) - 1);
  fill();
}

const GrowthGift& qnVipShop_GiftGrowth::giftOn(size_t banner) const {
  // Adding the size before taking 1 off keeps the sum from going below zero: with index 0 of 4
  // gifts, banner 0 shows gift 3 and banner 1 shows gift 0.
  return bannerArray_[(size_t(curIndex_) + banner + bannerArray_.size() - 1) % bannerArray_.size()];
}

void qnVipShop_GiftGrowth::fill() {
  for (size_t i = 0; i < banners_.size(); ++i) {
    showGrowthGift(*banners_[i], giftOn(i));
    // The store that sells for won needs no word for them on so small a button.
    auto& buy = banners_[i]->at<Button>("btnBuy");
    if (g_Login->channel == EChannelType::onestore && buy.title().starts_with("KRW:"))
      buy.setTitle(buy.title().substr(4));
  }
  showPageDots(dots_, int(bannerArray_.size()), curIndex_);
  resting_ = 0;
}

void qnVipShop_GiftGrowth::onSecond() {
  for (size_t i = 0; i < banners_.size(); ++i) showGrowthGiftTime(*banners_[i], giftOn(i));
}

void qnVipShop_GiftGrowth::onFrameUpdate(float dt) {
  resting_ += dt;
  if (touchDown_) return;
  if (!target_ && resting_ > kCarouselRest) target_ = 1;
  if (!target_) return;
  const float way = float(*target_) - offset_, step = dt * kCarouselSpeed;
  if (std::abs(way) > step) return slideTo(offset_ + std::copysign(step, way));
  const int count = int(bannerArray_.size());
  // From index 0 of 4, a target of -1 gives 3, and a target of 0 changes nothing.
  curIndex_ = (curIndex_ + *std::exchange(target_, {}) + count) % count;
  fill();
  slideTo(0);
}

void qnVipShop_GiftGrowth::slideTo(float offset) {
  offset_ = std::clamp(offset, -1.f, 1.f);
  for (float page = -1; Node* const banner : banners_) {
    const float place = page++ - offset_;
    banner->position = {place * size.w, 0};
    banner->visible = std::abs(place) < 1;
  }
}

bool qnVipShop_GiftGrowth::onTouchBegan(const Touch&) {
  touchDown_ = true;
  touchMove_ = false;
  return true;
}

// The strip runs ahead of the finger, so that a flick turns it.
void qnVipShop_GiftGrowth::onTouchMoved(const Touch& touch) {
  constexpr float ahead = 2;
  touchMove_ = touchMove_ || touch.moved().length() > MOVE_TEST_DELTA;
  // A finger moved 180 to the left adds 2 * 180 / 720 = 0.5.
  if (touchMove_) slideTo(offset_ - ahead * (touch.at.x - touch.previous.x) / kCarouselPage);
}

// A touch that never counted as a move leaves target_ alone, so a slide it halted goes on.
void qnVipShop_GiftGrowth::release() {
  touchDown_ = false;
  // No further than half a page, it slides back.
  if (std::exchange(touchMove_, false)) target_ = offset_ > 0.5f ? 1 : offset_ < -0.5f ? -1 : 0;
}
