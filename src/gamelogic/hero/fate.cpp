/*
 * Looks up a fate's star and bonus, and fills the item and the button that show them; nothing is
 * kept between calls, so callers repeat them after a change.
 */
#include "gamelogic/hero/fate.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/lists.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"

int fateStarOf(const HeroInfo& hero, int fateId) {
  const auto active = findIn(hero.FateHeroList, fateId, &HeroFateInfo::FateId);
  return active ? active->Star : 0;
}

std::string fateBonusText(const HeroFateRow& fate, int star) {
  const std::vector<double>& growth = kHeroBaseTable->fateHeroGrowth;
  // Star 1 reads growth[0], star 8 growth[7]. Star 0 wraps round to the largest size_t, fails the
  // bound and gives 0, as does a star beyond the table.
  const double share = size_t(star) - 1 < growth.size() ? growth[size_t(star) - 1] : 0;
  return mxHeroHelper::getAttributeString({EAttrType(fate.attrType), EAttrAdditionType::Percent, share});
}

void showFateHero(Node& node, int heroTid) {
  qnItem item(node);
  const HeroInfo* const hero = ownHero(heroTid);
  item.setGray(!hero);
  if (!hero) return item.refreshAward({EResourceType::Hero, heroTid}, {.count = false});
  item.refreshHero(hero->HeroBaseInfo);
  item.setItemNumber("");
}

void showFateButton(Button& button, const HeroInfo& hero, const HeroFateRow& fate) {
  const int star = fateStarOf(hero, fate.id);
  button.visible = star < kFateStars;
  button.setTitle(text(star > 0 ? 11377 : 10166));
  button.setGray(!g_Self->kHeroHandler->getHeroCanFate(&hero, fate.id));
}
