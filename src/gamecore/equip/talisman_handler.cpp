/*
 * Values talismans as upgrade material, matches them to a hero's troops and forecasts growth. Each
 * of these goes from the template to its quality row, which holds the experience, the troop level
 * and the level cap.
 */
#include "gamecore/equip/talisman_handler.h"

#include "gamebase/known_row.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/player/self_role.h"

double talismanWorth(const TalismanInfo& material) {
  const TalismanRow* record = mxTalismanTable.getRecord(material.TemplateId);
  const TalismanQualityRow* quality = record ? mxTalismanQualityTable.getRecord(record->quality) : nullptr;
  // All that went into the material counts: 300 for its levels, 20 left over and 100 for its
  // quality make 420, and a rate of 0.5 turns that into 210.
  const long long exp =
      mxTalismanUpgradeTable.calLevelExp(material.Level) + material.Exp + (quality ? quality->exp : 0);
  return double(exp) * kTalismanBaseTable->expRate;
}

bool canUse(const HeroArms& troops, const TalismanInfo& talisman) {
  const TalismanRow* record = mxTalismanTable.getRecord(talisman.TemplateId);
  const TalismanQualityRow* quality = record ? mxTalismanQualityTable.getRecord(record->quality) : nullptr;
  return quality && record->type == troops.Type && troops.Level >= quality->armsLevel;
}

bool mxTalismanHandler::getTalismanByHeroType(const HeroInfo& hero) const {
  // With no known talisman worn, one that the troops can use is enough; otherwise its quality must
  // be strictly higher.
  const TalismanRow* worn = mxTalismanTable.getRecord(hero.Talisman.TemplateId);
  return std::ranges::any_of(list(), [&](const TalismanInfo& talisman) {
    return canUse(hero.HeroBaseInfo.Arms, talisman) &&
           (!worn || knownRow(mxTalismanTable.getRecord(talisman.TemplateId)).quality > worn->quality);
  });
}

TalismanGrowth mxTalismanHandler::calUpgradeExp(const TalismanInfo& talisman, long long added) const {
  const TalismanRow* record = mxTalismanTable.getRecord(talisman.TemplateId);
  const TalismanQualityRow* quality = record ? mxTalismanQualityTable.getRecord(record->quality) : nullptr;
  // The lower of the two limits holds: lvlMax 40 and player level 35 give 35. An unknown template
  // or quality gives 0.
  const int cap = quality ? std::min(quality->lvlMax, g_Self->getLevel()) : 0;
  return mxTalismanUpgradeTable.calUpgradeExp(talisman.Level, talisman.Exp + added, cap);
}
