/*
 * Reckons how much of a partner's FV goes to the hero he serves, and sets the name and rarity
 * shown for a hero or his awakened form.
 */
#include "gamelogic/awakening/parts.h"

#include <cmath>

#include "engine/sprite.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/common/tip_head.h"

double partnerFactor(int masterTid, int slot) {
  const HeroRow* const master = mxHeroTable.getRecord(masterTid);
  // The factor counts double when the slot equals the master's own heroType: an attrFactor of 0.1
  // becomes 0.2. An unknown master gets the single factor.
  return kHeroBaseTable->fashionAwake.attrFactor * (master && master->heroType == slot ? 2 : 1);
}

double partnerBonus(int masterTid, int slot, const HeroInfo& partner) {
  return std::floor(partner.HeroBaseInfo.FV * partnerFactor(masterTid, slot));
}

FormSkills skillsOf(const HeroFashionRow& form) {
  return {form.skillId0, form.skillId1, form.skillId2, form.skillId3, form.skillId4};
}

void showFormName(Node& plate, const HeroFashionRow& form, bool awakened) {
  const HeroRow* const hero = mxHeroTable.getRecord(form.heroTid);
  if (!hero) return;
  // The flag adds 0 or 1, so a hero of rarity 3 passes 5, and his form 6.
  showName(plate, awakened ? form.name : hero->name, hero->rarity + 2 + awakened);
  plate.at<Sprite>("rarity").swapPicture(mxHeroTable.getRarityIcon(hero->id, awakened));
}
