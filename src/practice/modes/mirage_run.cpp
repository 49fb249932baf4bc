/*
 * Keeps the state of a mirage run: who takes part, the map of the present layer and where the
 * player stands on it. Events first get their cell from cellAhead, which checks that it can be
 * entered and is of the right kind, and close it with stepOnto. References to members and cells
 * point into vectors, so join and drawLayer can invalidate them.
 */
#include "practice/modes/mirage_run.h"

#include "engine/lists.h"
#include "gamecore/equip/talisman_tables.h"
#include "practice/teams.h"

MirageRun::Member& MirageRun::member(int heroTid) {
  const auto found = std::ranges::find(members, heroTid, [](const Member& one) { return one.hero.TemplateId; });
  refuseIf(found == members.end(), ERefusal::NoSuchHero);
  return *found;
}

// Everybody begins his first battle with half his energy.
void MirageRun::join(const HeroInfo& hero, int slot) {
  // Health starts at 100 percent. The battle form is made now and kept, so what the hero gains
  // outside later doesn't reach the run.
  members.push_back({{hero.HeroBaseInfo, slot, 100, 50, hero.SkillList}, battleHero(hero, slot)});
}

// Rows of enemies and rows of help in turns, up to a boss who can't be passed by.
void MirageRun::drawLayer(int layer) {
  using E = EMirageEventType;
  const std::vector<std::vector<int>> rows{{E::Born},
                                           {E::Enemy1, E::Enemy1},
                                           {E::Buff1, E::Box1, E::Barrack},
                                           {E::Enemy1, E::Enemy2},
                                           {E::Spring, E::Buff1, E::Box1},
                                           {E::Enemy1, E::Enemy2},
                                           {E::Altar, E::Buff2, E::Box2},
                                           {E::Enemy2, E::Enemy2},
                                           {E::Spring, E::Barrack, E::Buff2},
                                           {E::Boss, E::Boss},
                                           {layer < kMirageLayers ? E::Portal : E::Box3}};
  map = {.MapInfo = {}, .RoleSite = 1};
  for (int row = 1; const std::vector<int>& events : rows) {
    const int count = int(events.size());
    // The events of a row are shuffled and placed two columns apart around column 3: three cells
    // stand on 1, 3 and 5, two on 2 and 4, a single one on 3.
    for (int column = 4 - count; const int drawn : getRandomIndex(count, count)) {
      // Cells are numbered from 1 through all rows, so RoleSite 1 is the Born cell.
      MirageCell cell{int(map.MapInfo.size()) + 1, {row, column}, events[size_t(drawn) - 1]};
      if (cell.isPouch()) cell.Extra = drawPouch(cell.Event, 0);
      map.MapInfo.push_back(std::move(cell));
      column += 2;
    }
    ++row;
  }
}

// The three grades of an ability stand one after the other. The better pouch holds the highest.
Json drawPouch(int event, int refreshes) {
  std::vector<int> abilities;
  // The remainder picks the grade. If the first id were 101, Buff2 would offer from 103, 106 and
  // so on, any other pouch from 101, 104 and so on.
  for (const TalismanAbilityRow& row : mxTalismanAbilityTable.records)
    if ((row.id - mxTalismanAbilityTable.records.front().id) % 3 == (event == EMirageEventType::Buff2 ? 2 : 0))
      abilities.push_back(row.id);
  json::array offer;
  for (const int drawn : getRandomIndex(int(abilities.size()), 3)) offer.push_back(abilities[size_t(drawn) - 1]);
  return json::array{std::move(offer), refreshes};
}

MirageCell& cellAhead(Player& player, const Json& request, std::initializer_list<int> kinds) {
  MirageRun& run = player.state<MirageRun>();
  refuseIf(run.members.empty(), ERefusal::NoTeam);
  const auto cell = std::ranges::find(run.map.MapInfo, fromJson<int>(at(request, "Index")), &MirageCell::Index);
  // The end test must stay first, as the others read the cell.
  refuseIf(cell == run.map.MapInfo.end() || !run.map.isEnterable(*cell) || !contains(kinds, cell->Event),
           ERefusal::IllegalRequest);
  return *cell;
}

void stepOnto(Player& player, MirageCell& cell) {
  player.state<MirageRun>().map.RoleSite = cell.Index;
  // An emptied cell matches none of the kinds that events ask for, so nothing can be taken from it
  // twice. Whoever needs the event or the offer must read it before.
  cell.Event = EMirageEventType::Empty;
  cell.Extra = {};
}

json::object tellOfMirage(World&, Player& player) {
  const MirageRun& run = player.state<MirageRun>();
  json::array heroes, team;
  for (const MirageRun::Member& member : run.members) {
    heroes.push_back(toJson(member.hero));
    // Benched and fallen heroes appear in the hero list but not in the team.
    if (member.hero.Index != 0)
      team.push_back(json::object{{"Index", member.hero.Index}, {"TemplateId", member.hero.TemplateId}});
  }
  return {{"MirageInfo",
           json::object{{"MirageBaseInfo", toJson(*player.data.MirageBaseInfo)}, {"MirageMapInfo", toJson(run.map)}}},
          {"MirageHeroList", std::move(heroes)},
          {"SelfTeam", json::object{{"HeroList", std::move(team)}}}};
}
