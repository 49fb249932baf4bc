// Whether equipment can be raised: the conditions that the server applies, asked of what the player owns.
#include "gamebase/version.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/game_common.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"

namespace {
// The gate that getEquipCanEnchant and getGemCanUp share. The null test stands first, so Quality
// and Level are read only from a piece that exists.
bool takesGems(const EquipInfo* equip) {
  return equip && !mxFunHelper.isLockNoTip(EFuncType::EquipGem) && equip->Quality >= EQuality::Purple &&
         equip->Level >= gameCommonTable->equip.levelLimit;
}
int gemLevel(const GemRow* gem) { return gem ? gem->type : 0; }
}  // namespace

bool mxEquipHandler::getEquipCanUpgrade(const EquipInfo* equip) const {
  // The piece must stay below the player's level: a player of level 8 can raise a piece from 7 to
  // 8, but not one that is already at 8.
  if (!equip || !mxEquipTable.getRecord(equip->TemplateId) || g_Self->getLevel() <= equip->Level) return false;
  // A row holds the price of reaching its level, so a piece at level 7 pays what row 8 says.
  // Without such a row there is nothing to raise it to.
  const EquipLevelRow* next = mxEquipLevelUpgradeTable.getRecord(equip->Level + 1);
  return next && g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::Gold, next->cost);
}

bool mxEquipHandler::getEquipCanStarUp(const EquipInfo* equip) const {
  if (!g_VersionMgr.isOpen_EquipStar() || !equip || mxFunHelper.isLockNoTip(EFuncType::EquipStar) ||
      equip->Level < gameCommonTable->equip.levelLimit || equip->Quality < EQuality::Red)
    return false;
  const EquipRow* record = mxEquipTable.getRecord(equip->TemplateId);
  const EquipStarRow* next = mxEquipStarUpgradeTable.getRecord(equip->Star + 1);
  // The slot decides which cost list applies, so the record must be known before its type is read.
  // Both the level and the cost come from the row of the star to be reached, not of the present
  // one.
  return record && next && equip->Level >= next->equipLvl &&
         g_Self->kDataChange->owns(mxEquipStarUpgradeTable.getCostList(equip->Star + 1, record->type));
}

// An empty hole counts as soon as the bag has a gem of its shape that serves this piece; a filled
// one needs a gem of a higher level than its own.
bool mxEquipHandler::hasBetterGemFor(const EquipInfo& equip) const {
  return std::ranges::any_of(equip.GemList, [&](const GemHole& hole) {
    return hole.GemTid == 0 ? !g_Self->kGemHandler->getGemsAtType(hole.Shape, &equip).empty()
                            : getEnchantItemRed(hole, equip);
  });
}

bool mxEquipHandler::getEquipCanEnchant(const EquipInfo* equip) const {
  if (!takesGems(equip)) return false;
  if (hasBetterGemFor(*equip)) return true;
  const long long money = g_Self->kMoneyHandler->count(EMoneyType::EquipHole);
  // Holes are numbered from 1, so with three in GemList this asks for rows 4 and 5. One whose cost
  // and level are both met is enough.
  for (int hole = static_cast<int>(equip->GemList.size()) + 1; hole <= 5; ++hole)
    if (const EquipHoleRow* record = mxEquipHoleTable.getRecord(hole))
      if (record->cost <= money && record->lvl <= equip->Level) return true;
  return false;
}

bool mxEquipHandler::getEnchantItemRed(const GemHole& hole, const EquipInfo& equip) const {
  const int level = gemLevel(mxGemTable.getRecord(hole.GemTid));
  if (level >= g_VersionMgr.getMaxGemsComposeLevel()) return false;
  const auto gems = g_Self->kGemHandler->getGemsAtType(hole.Shape, &equip);
  // getGemsAtType puts the highest level first, so the front gem decides: levels 5 and 2 in the
  // bag beat a 3 in the hole, while an equal level does not.
  return !gems.empty() && gemLevel(mxGemTable.getRecord(gems.front()->Id)) > level;
}

bool mxEquipHandler::getGemCanUp(const EquipInfo* equip) const {
  if (!takesGems(equip)) return false;
  return std::ranges::any_of(equip->GemList, [](const GemHole& hole) {
    const GemRow* gem = hole.GemTid != 0 ? mxGemTable.getRecord(hole.GemTid) : nullptr;
    // Five gems make one of the next level and the hole already holds one, so the bag has to
    // supply only four, or their worth in lower gems.
    return gem && g_Self->kGemHandler->previewRed(gem->type, gem->gemShape, 4);
  });
}

bool mxEquipHandler::getEquipNonUpgradeRed(const EquipInfo* equip) const {
  return getEquipCanEnchant(equip) || getEquipCanStarUp(equip) || getGemCanUp(equip);
}
bool mxEquipHandler::getEquipRed(const EquipInfo* equip) const {
  return getEquipCanUpgrade(equip) || getEquipNonUpgradeRed(equip);
}
