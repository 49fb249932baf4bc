// A tab of the VIP shop. It is made when it is first selected, and works on its part of the window's layout.
#pragma once
#include <memory>

class Node;

class VipPage {
 public:
  virtual ~VipPage() = default;
  virtual void refresh() = 0;  // whenever it is selected, and when the player's state has changed
  virtual void doSelectTab(int /*subTab*/) {}
  // While it is shown.
  virtual void onFrameUpdate(float /*dt*/) {}
  virtual void onSecond() {}
};

std::unique_ptr<VipPage> createVipShop_Vip(Node& layer);
std::unique_ptr<VipPage> createVipShop_Subscribe(Node& layer);
std::unique_ptr<VipPage> createVipShop_TwoCard(Node& layer);
std::unique_ptr<VipPage> createVipShop_Gift(Node& layer);

// Two stores sell the subscription as a card that does not renew itself, and call it so.
bool isSubscriptionACard();
