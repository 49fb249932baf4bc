/*
 * Shows an ability or a question mark in a cell, and sets what its touch tells to match. The touch
 * keeps the ability and the index themselves, not the item, which may be gone by then.
 */
#include "gamelogic/common/talisman_skill_item.h"

#include "engine/button.h"
#include "gamebase/bubble.h"
#include "gamebase/version.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamelogic/tips/screens.h"

namespace {
// The first row with this ability count is told. If no such row lies within the highest role level
// of this version, nothing appears.
void tellWhenItOpens(int index) {
  for (const TalismanLevelRow& level : mxTalismanUpgradeTable.records)
    if (level.abilityNum == index && level.lvl <= g_VersionMgr.getMaxRoleLevel())
      return g_Bubble.bubbleInfo(text(10181, level.lvl));
}
}  // namespace

void qnTalismanSkillItem::refresh(int abilityId) {
  // An id that the table doesn't know is treated like an empty place.
  const TalismanAbilityRow* const ability = abilityId ? mxTalismanAbilityTable.getRecord(abilityId) : nullptr;
  cell_.visible = true;
  cell_.at<Sprite>("icon").swapPicture(ability ? ability->icon : "kit/mark/question");
  cell_.onTap([ability, index = index_] { ability ? showTalismanSkillTipWnd(*ability) : tellWhenItOpens(index); });
}
