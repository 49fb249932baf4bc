// The player's talismans.
#pragma once
#include "gamecore/player/owned_goods.h"

struct TalismanGrowth;

double talismanWorth(const TalismanInfo& material);  // the experience that it gives to another
bool canUse(const HeroArms& troops, const TalismanInfo& talisman);

class mxTalismanHandler : public OwnedGoods<TalismanInfo> {
 public:
  mxTalismanHandler() : OwnedGoods(&GameData::TalismanList, Event_Update_Talisman) {}
  const TalismanInfo* getTalismanByUUID(const std::string& uuid) const { return find(uuid); }
  // Does the bag hold a better one than the hero wears, that his troops can use?
  bool getTalismanByHeroType(const HeroInfo& hero) const;
  // Where more experience takes it: no higher than its quality and the player's level allow.
  TalismanGrowth calUpgradeExp(const TalismanInfo& talisman, long long added) const;
};
