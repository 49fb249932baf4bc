// A hero's level, skills and quality go back to the start, and all that they have cost comes back. He keeps his stars.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/skill_tables.h"
#include "practice/hero_value.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct HeroResetReq {
  int TemplateId{};
  FIELDS(TemplateId)
};

// Read from a new unit of the same hero at level 1, so it follows whatever quality heroes are made
// with.
int firstQualityOf(const HeroInfo& hero) { return makeUnit(hero.key(), 1).HeroBaseInfo.QualityLevel; }

std::vector<Award> spentOn(const HeroInfo& hero) {
  const HeroBaseInfo& base = hero.HeroBaseInfo;
  refuseIf(base.Level < 2, ERefusal::IllegalRequest);
  // The second argument is a number of steps: a hero of level 10 has climbed nine from level 1.
  std::vector<Award> spent{coins(EMoneyType::HeroExp, mxHeroLevelUpgradeTable.getExp(1, base.Level - 1))};
  // Prices go by the level reached and start at 2. A skill at level 3 gives back the prices of 2
  // and 3; one at 0 or 1 gives nothing.
  for (const HeroSkillInfo& skill : hero.SkillList)
    for (int level = 2; level <= skill.Level; ++level)
      spent.push_back(coins(EMoneyType::SkillExp, mxHeroSkillUpgradeTable.getHeroSkillLevelUpNeed(level)));
  const int kind = needRow(mxHeroTable.getRecord(hero.key())).qualityId;
  // The first quality came with the hero and is not refunded; each one above it is.
  for (int quality = firstQualityOf(hero) + 1; quality <= base.QualityLevel; ++quality)
    append(spent, mxHeroQualityTable.getRecord(kind, quality).costList);
  return mergeAwards(spent);
}

// Uses the same sum as resetHero, so the list shown is the list paid out, and changes nothing.
json::object previewHeroReset(Player& player, const HeroResetReq& request) {
  return {{"AwardList", toJson(spentOn(heroOf(player, request.TemplateId)))}};
}

void resetHero(Player& player, const HeroResetReq& request) {
  // Quality 20 is still free; from 21 on the reset takes one item.
  constexpr int freeUpToQuality = 20;
  needOpen(player, EFuncType::SmeltHeroReset);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  HeroBaseInfo& base = hero.HeroBaseInfo;
  if (base.QualityLevel > freeUpToQuality)
    player.pay({{EResourceType::Item, needRow(mxItemTable.getItemRecordByType(EItemType::HeroReset)).id, 1}});
  // Must come before the lines below, because spentOn reads the levels and quality that they wipe.
  player.award(spentOn(hero));
  base.Level = 1;
  base.QualityLevel = firstQualityOf(hero);
  // The comparison gives 1 or 0: a skill open at the first quality restarts at 1, any other is
  // locked again. It relies on QualityLevel having been reset already.
  for (HeroSkillInfo& skill : hero.SkillList)
    skill.Level = mxHeroTable.getHeroSkillLockLevel(hero.key(), skill.Index) <= base.QualityLevel;
}
}  // namespace

extern const Feature heroResetFeature{.rules = {{"GS_Smelt_HeroResetCalc_Req", rule(previewHeroReset)},
                                                {"GS_Smelt_HeroResetConfirm_Req", rule(resetHero)}}};
