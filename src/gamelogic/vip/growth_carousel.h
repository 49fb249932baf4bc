// Growth gifts on a strip that the player drags sideways, and that goes on to the next by itself.
#pragma once
#include <array>

#include "engine/node.h"
#include "gamecore/trade/vip_handler.h"

class qnVipShop_GiftGrowth final : public Node {
 public:
  // `place` has a <node name="strip"/> for it, and <page_dots name="dots"/>.
  static qnVipShop_GiftGrowth& create(Node& place);
  explicit qnVipShop_GiftGrowth(Node& dots, Size size);

  void refresh(std::vector<GrowthGift> gifts);  // one at least; a slide that runs goes on
  void onFrameUpdate(float dt);
  void onSecond();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { release(); }
  void onTouchCancelled() override { release(); }

 private:
  const GrowthGift& giftOn(size_t banner) const;
  void fill();
  void release();
  void slideTo(float offset);

  Node& dots_;
  std::array<Node*, 3> banners_{};  // the previous gift, the current one, the next
  std::vector<GrowthGift> bannerArray_;
  int curIndex_ = 0;
  float offset_ = 0;           // in pages from the current gift, towards the next
  std::optional<int> target_;  // where a slide goes: -1, 0 or 1
  bool touchDown_ = false, touchMove_ = false;
  float resting_ = 0;  // seconds since the last turn
};
