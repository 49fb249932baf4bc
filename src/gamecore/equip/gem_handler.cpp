/*
 * Picks gems from the bag for a hole and reckons whether enough of them exist for a wanted level.
 * Shape and level come from the gem table, and stacks without a row there are passed over.
 */
#include "gamecore/equip/gem_handler.h"

#include <algorithm>
#include <cmath>

#include "gamebase/known_row.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"

bool servesEquip(const GemRow& gem, const EquipInfo* equip) {
  const EquipRow* record = equip ? mxEquipTable.getRecord(equip->TemplateId) : nullptr;
  // Only the first attribute of the gem and the first hero type of the piece are compared. A magic
  // attack gem needs INT there, a physical one anything else; gems with other attributes serve
  // every piece.
  const int attr = gem.attr.empty() ? 0 : static_cast<int>(gem.attr.front().type);
  if (!record || record->heroType.empty() || (attr != EAttrType::PhysicAttack && attr != EAttrType::MagicAttack))
    return true;
  return (attr == EAttrType::MagicAttack) == (record->heroType.front() == EHeroType::INT);
}

std::vector<const ResourceStack*> mxGemHandler::getGemsAtType(int shape, const EquipInfo* equip) const {
  std::vector<const ResourceStack*> gems;
  for (const ResourceStack& stack : list()) {
    const GemRow* gem = mxGemTable.getRecord(stack.Id);
    if (gem && gem->gemShape == shape && servesEquip(*gem, equip)) gems.push_back(&stack);
  }
  // The front is the highest level, which getEnchantItemRed relies on. Every stack kept above has
  // a row, so the key can be read.
  std::ranges::stable_sort(gems, std::ranges::greater{},
                           [](const ResourceStack* stack) { return knownRow(mxGemTable.getRecord(stack->Id)).type; });
  return gems;
}

std::vector<ResourceStack> mxGemHandler::getGemsAtId(int gemId) const {
  std::vector<ResourceStack> gems;
  const GemRow* wanted = mxGemTable.getRecord(gemId);
  if (!wanted) return gems;
  for (const ResourceStack& stack : list()) {
    const GemRow* gem = mxGemTable.getRecord(stack.Id);
    // Gems with different ids can match, as long as shape and level agree.
    if (gem && gem->gemShape == wanted->gemShape && gem->type == wanted->type) gems.push_back(stack);
  }
  return gems;
}

bool mxGemHandler::previewRed(int level, int shape, int count) const {
  if (level >= g_VersionMgr.getMaxGemsComposeLevel()) return false;
  // Five gems make one of the next level. All counts in gems of level 1.
  const auto worth = [](int gemLevel) { return std::pow(5.0, gemLevel - 1); };
  double owned = 0;
  for (const ResourceStack& stack : list())
    if (const GemRow* gem = mxGemTable.getRecord(stack.Id); gem && gem->gemShape == shape && gem->type <= level)
      owned += worth(gem->type) * static_cast<double>(stack.Count);
  // Four gems of level 3 are worth 25 x 4 = 100, which three of level 3 and five of level 2 just
  // reach: 75 + 25.
  return owned >= worth(level) * count;
}
