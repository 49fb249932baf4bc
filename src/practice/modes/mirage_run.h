// A player's way through the mirage of this week.
#pragma once
#include "gamecore/modes/mirage_map.h"
#include "practice/modes/fight_mode.h"

struct MirageRun {
  static constexpr std::string_view kName = "mirage";

  // He fights as he was when he came, with the share of his health that is left.
  struct Member {
    MirageHero hero;
    BattleHeroDetail fighter;
    FIELDS(hero, fighter)
  };
  int seed{};
  int level{};  // of the heroes who have entered, and their fight value: enemies go by them
  double power{};
  MirageMapInfo map;
  std::vector<Member> members;
  FIELDS(seed, level, power, map, members)

  Member& member(int heroTid);  // refuses when there is none
  void join(const HeroInfo& hero, int slot);
  void drawLayer(int layer);
};

Json drawPouch(int event, int refreshes);  // what such a cell offers
// A cell of one of these kinds that the player can step onto.
MirageCell& cellAhead(Player& player, const Json& request, std::initializer_list<int> kinds);
// Its event is over.
void stepOnto(Player& player, MirageCell& cell);

json::object tellOfMirage(World& world, Player& player);  // the map and the heroes
