// What the player has narrowed a list of heroes to. In each group any chosen value will do; with none, every hero does.
#pragma once
#include <set>

#include "gamecore/hero/hero_table.h"

struct HeroFilter {
  std::set<int> countries, rarities, arms, types;
  std::set<int> others;  // what they mean is the list's own business

  bool passes(const HeroRow& hero) const { return passes(hero.country, hero.rarity, hero.armsType, hero.heroType); }
  bool passes(int country, int rarity, int armsType, int heroType) const {
    const auto admits = [](const std::set<int>& chosen, int value) { return chosen.empty() || chosen.contains(value); };
    return admits(countries, country) && admits(rarities, rarity) && admits(arms, armsType) && admits(types, heroType);
  }
};
