#include "practice/pieces.h"

#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/owned_list.h"
#include "practice/hero_value.h"
#include "practice/player.h"

namespace {
void giveHero(Player& player, int heroTid) {
  refuseIf(!mxHeroTable.getRecord(heroTid), ERefusal::IllegalRequest);
  if (findByKey(player.data.HeroList, heroTid)) {
    const int worth = mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid).frag;
    return player.give({{EResourceType::HeroFrag, heroTid, static_cast<double>(worth)}});
  }
  HeroInfo hero = makeUnit(heroTid, 1);
  hero.HeroBaseInfo.HeroId = numText(heroTid);
  player.data.HeroList.push_back(std::move(hero));
}
}  // namespace

void givePiece(Player& player, int type, int templateId) {
  refuseIf(type != EResourceType::Hero, ERefusal::NotSupported);
  giveHero(player, templateId);
}
