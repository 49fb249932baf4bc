// Some servers name heroes by numbers, others by texts. A battle has them by their places in its record; the report
// says their names again.
#pragma once
#include "gamecore/combat/battle_info.h"

inline void numberHeroes(BattleInfo& battle) {
  long long place = 0;
  for (std::vector<BattleTeam>* const side : {&battle.Self, &battle.Enemy})
    for (BattleTeam& team : *side)
      for (BattleHeroDetail& hero : team.HeroList) hero.HeroId = ++place;
}

inline std::vector<Json> heroIdsByNumber(const Json& battle) {
  using List = std::vector<Json>;
  List ids{0};  // whom a battle has called has none
  for (const char* const side : {"Self", "Enemy"})
    for (const Json& team : fromJson<List>(at(battle, side)))
      for (const Json& hero : fromJson<List>(at(team, "HeroList"))) ids.push_back(at(hero, "HeroId"));
  return ids;
}
