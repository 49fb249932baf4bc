/*
 * Keeps the hero that a panel shows and has the derived panel draw him. A refresh stores his
 * record and a copy of his data before draw runs, so draw may use both, and taps wait for that
 * record too. The helpers after it write his main attributes with their gains.
 */
#include "gamelogic/hero/hero_panel.h"

#include <cmath>

#include "gamebase/count_text.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/hero_helper.h"

void HeroPanel::refresh(const HeroInfo& hero) {
  const HeroRow* const row = heroRowOf(hero.key());
  if (!row) return;
  row_ = row;
  hero_ = hero;
  draw();
}

Button& HeroPanel::button(std::string_view name, std::function<void()> onTap) {
  auto& found = layer.at<Button>(name);
  found.onTap([this, onTap = std::move(onTap)] {
    if (row_) onTap();
  });
  return found;
}

const HeroRow* heroRowOf(int heroTid) {
  const HeroRow* const row = mxHeroTable.getRecord(heroTid);
  if (!row) warnOnce("error hero template id: " + numText(heroTid));
  return row;
}

void showMainAttrs(Node& box, const HeroInfo& hero, const std::array<std::string, 3>& gains) {
  auto values = mxHeroHelper::getHeroAttributeTable(hero.AttrList);
  for (int type = EAttrType::STR; type <= EAttrType::VIT; ++type) {
    Node& row = box.at("attr" + numText(type));
    showAttrRow(row, type, formatMoney(values[type]));
    row.at<Label>("lbGain").setText(gains[size_t(type) - 1]);
  }
}

void showMainAttrs(Node& box, const HeroInfo& hero, double share) {
  // The difference of two rates has digits that nobody wrote.
  const double percent = std::round(share * 1e6) / 1e4;
  // A share of 0.08 becomes 80000, then 8, and shows as "+8%"; nought or a fall leaves the gain
  // empty.
  const std::string gain = percent > 0 ? fillText("+%s%%", percent) : "";
  showMainAttrs(box, hero, {gain, gain, gain});
}
