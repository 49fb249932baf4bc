// Fragments of heroes: they make a hero, and afterwards its stars.
#pragma once
#include "gamecore/player/owned_goods.h"

class mxHeroFragHandler : public CountedGoods {
 public:
  mxHeroFragHandler() : CountedGoods(&GameData::HeroFragList, Event_Update_FragHero) {}
  bool hasEnoughHeroFrag(int heroTid, double n) const { return has(heroTid, n); }
  long long getResourceHeroFragByType(int heroTid) const { return count(heroTid); }

  // Heroes still to be had, with or without fragments; the nearest first.
  std::vector<ResourceStack> getSortedHeroFragsByType() const;
  int hastHeroFragComposeNotify() const;  // a hero for whom the fragments suffice, or 0
  bool hasRedPoint() const;               // and the hero soul too
};
