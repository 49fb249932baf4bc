/*
 * Shows a hero as he would look at given levels of quality, and the skill that a level opens. The
 * level is altered on a copy, so the rest of his data shows as it is. The step to the next level
 * is capped by his rarity: at 7 of 7 both cards show 7.
 */
#include "gamelogic/hero/quality_step.h"

#include <algorithm>

#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/item.h"

namespace {
void showAt(Node& card, HeroBaseInfo hero, int qualityLevel) {
  hero.QualityLevel = qualityLevel;
  const HeroFace face = faceOf(hero);
  showFace(card, {.portrait = face.portrait, .name = face.name, .quality = face.quality});
  setColorName(card.at<Label>("lbName"), face.quality);
}
}  // namespace

int qualityMaxOf(int heroTid) {
  const HeroRarityRow* const rarity = mxHeroRarityTable.getRecord(mxHeroTable.getHeroRarity(heroTid));
  return rarity ? rarity->qualityMax : 0;
}

void showQualityStep(Node& step, const HeroBaseInfo& hero, int from, int to) {
  showAt(step.at("before"), hero, from);
  showAt(step.at("after"), hero, to);
}

void showNextQuality(Node& step, const HeroBaseInfo& hero) {
  showQualityStep(step, hero, hero.QualityLevel, std::min(hero.QualityLevel + 1, qualityMaxOf(hero.TemplateId)));
}

void showOpenedSkill(Node& box, const HeroInfo& hero, int qualityLevel) {
  const HeroSkillInfo* last = nullptr;
  // Only skills whose lock level is exactly this one count. If those with Index 2 and 4 both open
  // here, 4 is shown.
  for (const HeroSkillInfo& skill : hero.SkillList)
    if (mxHeroTable.getHeroSkillLockLevel(hero.key(), skill.Index) == qualityLevel &&
        (!last || skill.Index > last->Index))
      last = &skill;
  box.visible = last != nullptr;
  if (!last) return;
  qnItem(box).refreshSkill(last->SkillId, last->Level, last->Index);
  box.at("facts").visible = false;
}
