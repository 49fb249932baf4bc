// A veteran with something for every way of raising a hero.
#pragma once
#include "gamecore/player/self_role.h"
#include "in_game.h"
#include "practice/owned.h"
#include "practice/pieces.h"

inline constexpr int kZhaoYun = 2014;
inline constexpr int kRuby = 3012101, kMagicRuby = 3012102;

// Zhao Yun's weapon on the server; `change` tells the client.
inline EquipInfo& weaponOf(Player& player) { return heroOf(player, kZhaoYun).EquipList.at(0).Equip; }

inline void setHoles(EquipInfo& equip, int level, std::initializer_list<std::pair<int, int>> shapesAndGems) {
  equip.Level = level;
  equip.GemList.clear();
  for (const auto& [shape, gem] : shapesAndGems) equip.GemList.push_back({int(equip.GemList.size()) + 1, shape, gem});
  countEquip(equip);
}

inline const HeroInfo& ownedHero(int heroTid) { return *findByKey(g_GameData->HeroList, heroTid); }
inline double powerOf(int heroTid) { return ownedHero(heroTid).HeroBaseInfo.FV; }

struct Growth : InGame {
  Growth() : InGame(kLatestContent) { enter(kVeteran); }

  // One after the other, each when the window and the answer have come.
  void touch(std::initializer_list<const char*> controls) {
    for (const char* control : controls) {
      wait(0.3);
      tap(control);
    }
    wait(0.3);
  }
  // The notice of a rise in power would take the key.
  void back() { play("wait 4\nkey back\nwait 0.3"); }
};
