// Something to buy or to claim, as all pages of the VIP shop show it: <vip_offer/> is a row, <vip_offer_card/> stands
// upright, and both have a <vip_button/>.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamebase/award.h"

class Node;

struct OfferButton {
  enum class Kind {
    Buy,      // titled with its price
    Diamond,  // the same, in diamonds
    Claim,    // it waits for the player
    Grey,     // looks off, but answers
    Done,     // a tick in its place
    Later     // only the title, which tells when
  };
  Kind kind;
  std::string title;
  std::function<void()> onTap{};
  bool isLocked = false;  // shows a lock, and tells that subscribers open it
};
OfferButton buyButton(int goodsId, double dollars = 0);
OfferButton claimButton(std::function<void()> claim, int title = 10218);
OfferButton claimedButton();
OfferButton boughtButton();
void showOfferButton(Node& place, const OfferButton& button);

struct Offer {
  std::string name{};
  std::vector<Award> awards{};
  std::string limit{}, time{};
  OfferButton button;
  bool isNew = false;
};
void showOffer(Node& cell, const Offer& offer);

std::string goodsTitle(int goodsId);  // its name, with the price that it may quote as the store asks it
std::vector<Award> goodsAwards(int goodsId);
// "Daily 1/1" of what comes once in a period.
std::string oncePer(int periodText, bool isTaken);
