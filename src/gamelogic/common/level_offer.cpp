/*
 * Fills both raise buttons, their prices and the limit text from the number of levels left;
 * mayRaise decides for each button whether it is grey.
 */
#include "gamelogic/common/level_offer.h"

#include <algorithm>

#include "engine/button.h"
#include "gamebase/text.h"
#include "gamelogic/common/costs.h"

void showLevelOffer(Node& offer, Button& many, int levelsLeft, int limit,
                    const std::function<Award(int levels)>& priceOf) {
  // 7 left offers 7 and 25 offers 10. With one or none left the title still says 10, and
  // mayRaise(10, 1) is false, so the button is grey.
  const int levels = levelsLeft > 1 ? std::min(levelsLeft, 10) : 10;
  many.setTitle(text(12994, levels));
  many.setGray(!mayRaise(levels, levelsLeft));
  offer.at<Button>("btnOne").setGray(!mayRaise(1, levelsLeft));
  showPrice(offer.at("priceOne"), priceOf(1));
  showPrice(offer.at("priceTen"), priceOf(levels));
  offer.at("prices").visible = levelsLeft > 0;
  offer.at("limit").visible = levelsLeft <= 0;
  offer.at<Label>("lbLimit").setText(text(limit));
}
