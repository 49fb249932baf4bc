/*
 * Finds how a resource looks from its type and id. The type picks the table, and a shared template
 * copies icon, name, quality and, where the row has one, the description into the view. Heroes
 * take their own path through the hero table.
 */
#include "gamebase/resource_view.h"

#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/hero/hero_table.h"

namespace {
template <class Row>
ResourceView viewOf(const Row* row) {
  // An id without a row gives an empty view, just as an unknown type does.
  if (!row) return {};
  ResourceView view;
  // Decided when the template is compiled: a row type with neither itemIcon nor icon doesn't
  // build.
  if constexpr (requires { row->itemIcon; })
    view.icon = row->itemIcon;
  else
    view.icon = row->icon;
  view.name = row->name.str();
  if constexpr (requires { row->desc; }) view.desc = row->desc.str();
  view.quality = row->quality;
  return view;
}
}  // namespace

ResourceView resourceView(int type, int id) {
  switch (type) {
    case EResourceType::Money:
      return viewOf(mxMoneyTable.getRecord(id));
    case EResourceType::Props:
      return viewOf(mxPropsTable.getRecord(id));
    case EResourceType::Item:
      return viewOf(mxItemTable.getRecord(id));
    case EResourceType::Box:
      return viewOf(mxBoxTable.getRecord(id));
    case EResourceType::Gem:
      return viewOf(mxGemTable.getRecord(id));
    case EResourceType::Equip:
    // Fragments share this case, so their id is looked up among the whole equipment.
    case EResourceType::EquipFrag:
      return viewOf(mxEquipTable.getRecord(id));
    case EResourceType::Hero:
    case EResourceType::HeroFrag:
      return mxHeroTable.getAwardIconPath(id);
    case EResourceType::Mowen:
      return viewOf(mxMowenTable.getRecord(id));
    case EResourceType::Talisman:
      return viewOf(mxTalismanTable.getRecord(id));
    default:
      return {};
  }
}
