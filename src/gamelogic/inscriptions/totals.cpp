/*
 * Adds up what a hero's worn inscriptions give, by attribute type and with flat amounts and
 * percentages kept apart, and turns such a sum into text.
 */
#include "gamelogic/inscriptions/totals.h"

#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/player/goods.h"

std::string MowenTotal::text(int decimals) const {
  const std::string percent = fillText("%s%%", fixedText(rate * 100, decimals));
  // Flat 120 with rate 0.05 reads "120 +5%" at no decimals. A part that is zero is left out, but
  // if both are, the flat zero is shown.
  return rate == 0 ? formatMoney(flat) : flat == 0 ? percent : formatMoney(flat) + " +" + percent;
}

std::map<int, MowenTotal> mowenTotals(const HeroInfo& hero) {
  std::map<int, MowenTotal> totals;
  const auto add = [&totals](const Attr& attr) {
    (attr.addition == EAttrAdditionType::Percent ? totals[attr.type].rate : totals[attr.type].flat) += attr.value;
  };
  for (const WornMowen& worn : hero.MowenList) {
    add(worn.Mowen.MainAttr);
    for (const MowenSubAttr& sub : worn.Mowen.SubAttrList) add(sub.SubAttr);
  }
  return totals;
}
