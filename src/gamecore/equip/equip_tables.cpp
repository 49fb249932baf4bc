/*
 * Defines the equipment tables and the lookups that need more than one row or a fallback. A
 * template leads to its quality, and the quality to the fragments and gold for composing it;
 * levels and stars are priced by the row being reached. Unknown keys give -1, zero or an empty
 * list, so callers need not test for a row first.
 */
#include "gamecore/equip/equip_tables.h"

#include "gamecore/hero/attr_text.h"
#include "gamecore/hero/hero_table.h"

Equips mxEquipTable{"config/resource/qn_equipCsv", by<&EquipRow::id>};
EquipLevels mxEquipLevelUpgradeTable{"config/equip/qn_equipLevelUpgradeCsv"};
Table<EquipQualityRow> mxEquipQualityTable{"config/equip/qn_equipQualityCsv"};
EquipStars mxEquipStarUpgradeTable{"config/equip/qn_equipStarUpgradeCsv"};
Table<EquipHoleRow> mxEquipHoleTable{"config/equip/qn_equipHoleCsv"};
EquipSuits mxEquipSuitTable{"config/equip/qn_equipSuitCsv", by<&EquipSuitRow::id>};
Table<GemCastRow> mxEquipCastTable{"config/equip/qn_gemCastCsv"};

std::vector<int> EquipRow::getFateHeros() const {
  std::vector<int> heroes;
  std::ranges::copy_if(fateHero, std::back_inserter(heroes), [](int hero) { return mxHeroTable.isHeroReleased(hero); });
  return heroes;
}

int Equips::getEquipQuality(int equipTid) const {
  const EquipRow* row = getRecord(equipTid);
  return row ? row->quality : -1;
}

ComposeNeeds Equips::getEquipComposeNeeds(int equipTid) const {
  const EquipQualityRow* row = mxEquipQualityTable.getRecord(getEquipQuality(equipTid));
  return row ? ComposeNeeds{row->composeFragNum, row->composeGold} : ComposeNeeds{};
}

std::vector<const EquipRow*> Equips::getSuitList(int suitId) const {
  std::vector<const EquipRow*> pieces;
  // The slots form the outer loop, so the pieces come out in this order however the table is
  // arranged.
  for (const int slot : {EEquipType::Mount, EEquipType::Cloak, EEquipType::Book, EEquipType::Magic})
    for (const EquipRow& row : records)
      if (row.suitId == suitId && row.type == slot) pieces.push_back(&row);
  return pieces;
}

long long EquipLevels::getCost(int level, int count, int playerLevel) const {
  long long cost = 0;
  // The first test lets the next level through whatever the player's level. From level 10 with
  // count 5, a player of level 12 pays for rows 11 and 12, and one of level 10 for row 11 alone.
  for (int next = level + 1; next == level + 1 || next <= std::min(level + count, playerLevel); ++next) {
    const EquipLevelRow* row = getRecord(next);
    // The table ends here, so the sum covers just the levels that exist.
    if (!row) break;
    cost += row->cost;
  }
  return cost;
}

std::vector<Award> EquipStars::getCostList(int star, int slotType) const {
  const EquipStarRow* row = getRecord(star);
  // The range test also guards the array below, where slot type 1 takes costList1 at index 0.
  if (!row || slotType < EEquipType::Weapon || slotType > EEquipType::Magic) return {};
  const std::vector<Award>* lists[] = {&row->costList1, &row->costList2, &row->costList3,
                                       &row->costList4, &row->costList5, &row->costList6};
  return *lists[slotType - 1];
}

std::string EquipSuits::calEquipSuit(const std::vector<Attr>& effect) const {
  std::string text;
  for (const Attr& attr : effect) text += " " + attrText(attr);
  return text;
}
