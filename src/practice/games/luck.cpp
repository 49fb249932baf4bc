#include "practice/games/luck.h"

#include "gamecore/goods/item_tables.h"

std::vector<Award> buyBackProps(Player& player, std::initializer_list<int> propsIds) {
  std::vector<Award> proceeds;
  for (const int id : propsIds) {
    const auto left = double(player.count({EResourceType::Props, id}));
    const auto* const props = mxPropsTable.getRecord(id);
    if (left == 0 || !props) continue;
    player.pay({{EResourceType::Props, id, left}});
    proceeds.push_back({EResourceType::Money, props->sellMoney, left * props->sellPrice});
  }
  return proceeds;
}
