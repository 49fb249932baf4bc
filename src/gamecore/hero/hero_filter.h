// What the player has narrowed a list of heroes to. In each group any chosen value will do; with none, every hero does.
#pragma once
#include <set>

#include "gamecore/hero/hero_table.h"

struct HeroFilter {
  std::set<int> countries, rarities, arms, types;
  std::set<int> others;  // what they mean is the list's own business

  bool passes(const HeroRow& hero) const {
    const auto admits = [](const std::set<int>& chosen, int value) { return chosen.empty() || chosen.contains(value); };
    return admits(countries, hero.country) && admits(rarities, hero.rarity) && admits(arms, hero.armsType) &&
           admits(types, hero.heroType);
  }
};
