#include "practice/pieces.h"

#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/owned_list.h"
#include "practice/player.h"

namespace {
void giveHero(Player& player, int heroTid) {
  const HeroRow* row = mxHeroTable.getRecord(heroTid);
  refuseIf(!row, ERefusal::IllegalRequest);
  if (findByKey(player.data.HeroList, heroTid)) {
    const int worth = mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid).frag;
    return player.give({{EResourceType::HeroFrag, heroTid, static_cast<double>(worth)}});
  }
  HeroInfo hero;
  hero.HeroBaseInfo.TemplateId = heroTid;
  hero.HeroBaseInfo.HeroId = numText(heroTid);
  hero.HeroBaseInfo.AvatarId = row->avatarId;
  hero.HeroBaseInfo.Level = 1;
  hero.HeroBaseInfo.QualityLevel = 1;
  if (const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(row->rarity)) hero.HeroBaseInfo.Star = rarity->star;
  for (int slot = 1; slot <= 5; ++slot)
    if (row->skillId(slot))
      hero.SkillList.push_back({.SkillId = row->skillId(slot), .Level = slot == 1, .Index = slot});
  player.data.HeroList.push_back(std::move(hero));
}
}  // namespace

void givePiece(Player& player, int type, int templateId) {
  refuseIf(type != EResourceType::Hero, ERefusal::NotSupported);
  giveHero(player, templateId);
}
