/*
 * Builds the buttons and rows with which the shop's pages show their offers. A page describes an
 * offer as plain data, with a button from one of the makers here or one of its own, and
 * showOffer() puts it on a cell, leaving the button to showOfferButton(). Both switch their nodes
 * on and off outright, so a cell can be filled again with another offer.
 */
#include "gamelogic/vip/offer.h"

#include "engine/button.h"
#include "gamebase/bubble.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/shop/pay.h"

OfferButton buyButton(int goodsId, double dollars) {
  return {OfferButton::Kind::Buy, priceLabel(goodsId, dollars), [goodsId] { onPay(goodsId); }};
}
OfferButton claimButton(std::function<void()> claim, int title) {
  return {OfferButton::Kind::Claim, text(title), std::move(claim)};
}
OfferButton claimedButton() { return {OfferButton::Kind::Done, text(10213)}; }
OfferButton boughtButton() { return {OfferButton::Kind::Done, text(10032)}; }

void showOfferButton(Node& place, const OfferButton& button) {
  using enum OfferButton::Kind;
  auto &claim = place.at<Button>("btnClaim"), &buy = place.at<Button>("btnBuy");
  const bool isWords = button.kind == Done || button.kind == Later;
  // A locked claim moves to the buy button, which can show the lock: the claim button hides, the
  // other turns grey, and a tap only brings up a bubble.
  claim.visible = button.kind == Claim && !button.isLocked;
  buy.visible = !isWords && !claim.visible;
  place.at("words").visible = isWords;
  place.at("tick").visible = button.kind == Done;
  place.at<Label>("lbWords").setText(button.title);
  buy.at("diamond").visible = button.kind == Diamond;
  buy.at("lock").visible = button.isLocked;
  buy.setGray(button.kind == Grey || button.isLocked);
  // At most one of the two is visible, so both can get the same title and tap.
  for (Button* const either : {&claim, &buy}) {
    either->setTitle(button.title);
    either->onTap(button.isLocked ? [] { g_Bubble.bubbleInfo(text(10274)); } : button.onTap);
  }
}

void showOffer(Node& cell, const Offer& offer) {
  const bool isDone = offer.button.kind == OfferButton::Kind::Done;
  cell.at<Box>("ground").setGround(rowGround(isDone));
  cell.at<Label>("lbName").setText(offer.name);
  cell.at<Label>("lbLimit").setText(offer.limit);
  showAwards(cell.at("awards"), offer.awards, {.shine = !isDone});
  cell.at("awards").opacity = isDone ? 0.6f : 1;
  showOfferButton(cell, offer.button);
  // A layout may leave out the clock, but one that has it must have "new" as well.
  if (Node* const clock = cell.find("clock")) {
    clock->visible = !offer.time.empty();
    clock->at<Label>("lbTime").setText(offer.time);
    cell.at("new").visible = offer.isNew;
  }
}

std::string goodsTitle(int goodsId) { return withStorePrices(mxVipShopTable.getGoodsName(goodsId)); }

std::vector<Award> goodsAwards(int goodsId) {
  const auto awards = mxVipShopTable.getGoodsAwardList(goodsId);
  return {awards.begin(), awards.end()};
}

// The count is of what is left, not of what has been taken.
std::string oncePer(int periodText, bool isTaken) { return text(periodText) + (isTaken ? " 0/1" : " 1/1"); }
