/*
 * Holds what the windows of the world map share: the way to the domain, the pictures of its
 * yields, the purse at the top and the panel for raising a level. Nothing of the domain is stored
 * here. The purse and the panel copy its values into labels when called, so a window has to call
 * them again after each change.
 */
#include "gamelogic/world_map/parts.h"

#include "engine/button.h"
#include "gamebase/count_text.h"
#include "gamebase/text_style.h"
#include "gamecore/player/self_role.h"

// The domain must have arrived before this is called, as nothing is tested here. Ask again after
// an answer rather than hold on to the reference, since an answer sets a new domain.
const WorldInfo& domain() { return *g_Self->kWorldMapHandler->WorldInfo; }

const char* yieldIcon(WorldYield yield) {
  constexpr const char* icons[] = {"image/qn_world/icon_food.png", "image/qn_world/icon_wood.png",
                                   "image/qn_world/icon_people.png"};
  // The order of the pictures must follow the values of WorldYield.
  return icons[int(yield)];
}

// A bar with more than three children has room for food as well. The places marked -1 are filled
// by refresh. The panel reads withFood_, so that member has to be declared before it.
WorldPurse::WorldPurse(Node& bar)
    : withFood_(bar.children().size() > 3),
      panel_(bar, withFood_ ? std::vector<int>{EMoneyType::Diamond, -1, -1, -1}
                            : std::vector<int>{EMoneyType::Diamond, -1, -1}) {}

// Items count from 1, and the first is the diamonds, which the panel looks after itself.
void WorldPurse::refresh() {
  const WorldResource& stock = domain().Resource;
  panel_.item(2).refreshOtherItem(yieldIcon(WorldYield::People), formatMoney(stock.People));
  panel_.item(3).refreshOtherItem(yieldIcon(WorldYield::Wood), formatMoney(stock.Wood));
  if (withFood_) panel_.item(4).refreshOtherItem(yieldIcon(WorldYield::Food), formatMoney(stock.Food));
}

// An empty next means the top level: cost and button are hidden, and the rest is skipped because
// there is no price to show.
void showWorldUpgrade(Node& panel, int level, std::optional<WorldCost> next, std::function<void()> raise) {
  panel.at<Label>("lbLastLevel").setText(text(10014, level));
  panel.at<Label>("lbNextLevel").setText(next ? text(10014, level + 1) : text(10598));
  auto& button = panel.at<Button>("btnUp");
  panel.at("cost").visible = button.visible = next.has_value();
  if (!next) return;
  const auto showCost = [&](const char* name, int cost, int held) {
    panel.at<Label>(name).setText(formatMoney(cost));
    panel.at<Label>(name).setFill(textStyle(held >= cost ? "good" : "bad").fill);
    return held >= cost;
  };
  // Both results are taken before they are joined. Called inside the &&, the people line would
  // keep its old text whenever wood is short.
  const bool hasWood = showCost("lbWood", next->costWood, domain().Resource.Wood);
  const bool hasPeople = showCost("lbPeop", next->costPeople, domain().Resource.People);
  button.setEnabled(hasWood && hasPeople);
  button.onTap(std::move(raise));
}
