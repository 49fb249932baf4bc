/*
 * Sets what the player owns against what something costs, and words and colours the result.
 * showCosts and both showPrice forms end in showAmount, which fills the labels "judged" and
 * "needed"; both markPrice forms share priceStyle and priceText, since a label or title has room
 * for the price alone. Stocks are read from g_Self->kDataChange at the moment of the call, so a
 * display has to be filled again once they change.
 */
#include "gamelogic/common/costs.h"

#include "engine/button.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/sources/screens.h"

namespace {
double ownedOf(const Award& cost) { return double(g_Self->kDataChange->getResourceByType(cost.type, cost.id)); }

void showAmount(Node& place, const Award& cost, double owned, bool hasMoneyBar = true) {
  const bool isMoney = hasMoneyBar && cost.type == EResourceType::Money;
  auto& judged = place.at<Label>("judged");
  // Money with 1200 owned and a price of 500 shows the price in green and leaves "needed" empty.
  // An item with 3 owned of 5 shows the 3 in red, then "/" and the 5.
  judged.setText(isMoney ? formatMoney(cost.count) : formatMoney2(owned));
  judged.setFill(owned >= cost.count ? FONT_COLOR_GREEN : FONT_COLOR_RED);
  place.at<Label>("needed").setText(isMoney ? "" : "/" + formatMoney2(cost.count));
}

std::string priceText(const Award& cost) { return cost.count > 0 ? formatMoney(cost.count) : text(10245); }

// Red would drown in a button's colour: it has a bright outline there.
TextStyle priceStyle(TextStyle style, const Award& cost, bool onSale) {
  constexpr Color kDear{224, 40, 28}, kDearOutline{255, 244, 217};
  // Without onSale the purse isn't asked at all, and the price stays white.
  const bool isDear = onSale && !g_Self->kDataChange->owns({cost}), isOutlined = style.strokeWidth > 0;
  style.fill = !isDear ? FONT_COLOR_WHITE : isOutlined ? kDear : FONT_COLOR_RED;
  style.stroke = isDear ? kDearOutline : TITLE_STROKE_COLOR;
  return style;
}
}  // namespace

std::string stockText(int type, int id) {
  const bool isPiece = type == EResourceType::Equip || type == EResourceType::Mowen || type == EResourceType::Talisman;
  return isPiece ? "" : text(10436) + foramatCurrency(double(g_Self->kDataChange->getResourceByType(type, id)));
}

int mostForDiamonds(int priceOfOne, int limit) {
  const long long owned = g_Self->kDataChange->getResourceByType(EResourceType::Money, EMoneyType::Diamond);
  // Testing the price first keeps the division from a zero; a free thing gives the whole limit.
  // 250 diamonds at 60 each pay for 4, and a limit of 3 makes that 3. The smaller one is picked as
  // long long, so a huge purse can't overflow the int.
  return priceOfOne > 0 ? int(std::min<long long>(limit, owned / priceOfOne)) : limit;
}

void showCosts(Node& row, const std::vector<Award>& costs, bool hasMoneyBar) {
  fillSlots(row, costs, [hasMoneyBar](Node& slot, const Award& cost) {
    qnItem item(slot);
    item.refreshAward(cost, {.count = false});
    // Has to follow refreshAward, which puts the ordinary tip on the tap.
    item.setShowGetWay(cost);
    showAmount(slot, cost, ownedOf(cost), hasMoneyBar);
  });
}

void showPrice(Node& strip, const Award& cost) { showPrice(strip, cost, ownedOf(cost)); }
void showPrice(Node& strip, const Award& cost, double owned) {
  strip.at<Sprite>("icon").swapPicture(resourceView(cost.type, cost.id).icon);
  showAmount(strip, cost, owned);
  // A strip that is no Button just shows the price. The handler keeps its own copy of the cost, as
  // the caller's may be gone by the time of the tap.
  if (auto* const button = dynamic_cast<Button*>(&strip))
    button->onTap([cost] { showGetWayWnd(cost.type, cost.id, cost.count); });
}

void markPrice(Label& label, const Award& cost, bool onSale) {
  label.setStyle(priceStyle(label.style(), cost, onSale));
  label.setText(priceText(cost));
}

void markPrice(Button& button, const Award& cost, bool onSale) {
  button.setTitleStyle(priceStyle(button.titleStyle(), cost, onSale));
  button.setTitle(priceText(cost));
}
