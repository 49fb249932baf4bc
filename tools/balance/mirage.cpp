// How he crosses the mirage: with his team, resting it where he can, and past the stronger enemies.
#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/formation_handler.h"
#include "practice/modes/mirage_run.h"
#include "sensible_player.h"

namespace {
using Site = EMirageEventType;

const MirageRun& runOf(const SensiblePlayer& he) { return he.self().state<MirageRun>(); }

double healthOf(const SensiblePlayer& he) {
  double sum = 0;
  for (const MirageRun::Member& member : runOf(he).members) sum += member.hero.HPPct;
  return sum / double(runOf(he).members.size());
}

const MirageCell* chooseCell(const SensiblePlayer& he) {
  const auto worth = [isHurt = healthOf(he) < 75](const MirageCell& cell) {
    const std::vector<int> wanted =
        isHurt ? std::vector<int>{Site::Altar, Site::Spring, Site::Barrack, Site::Buff2, Site::Buff1, Site::Enemy1}
               : std::vector<int>{Site::Box3, Site::Box2,  Site::Buff2, Site::Barrack,
                                  Site::Box1, Site::Buff1, Site::Enemy1};
    return std::ranges::find(wanted, cell.Event) - wanted.begin();
  };
  const MirageCell* chosen = nullptr;
  for (const MirageCell& cell : runOf(he).map.MapInfo)
    if (runOf(he).map.isEnterable(cell) && (!chosen || worth(cell) < worth(*chosen))) chosen = &cell;
  return chosen;
}

// Whoever stands takes a free place.
void closeRanks(SensiblePlayer& he) {
  std::vector<int> layout(9);
  std::vector<const MirageHero*> standing;
  for (const MirageRun::Member& member : runOf(he).members)
    if (member.hero.HPPct > 0) standing.push_back(&member.hero);
  for (const MirageHero* hero : standing)
    if (hero->Index != 0) layout[size_t(hero->Index) - 1] = hero->TemplateId;
  for (const MirageHero* hero : standing)
    for (size_t place = 0; place < layout.size() && std::ranges::count(layout, hero->TemplateId) == 0; place += 2)
      if (layout[place] == 0) layout[place] = hero->TemplateId;
  he.ask("Mirage_SetLayout", {{"Layout", toJson(layout)}});
}

bool visit(SensiblePlayer& he, const MirageCell& cell) {
  const json::object site{{"Index", cell.Index}};
  const auto with = [&site](std::string_view name, int value) {
    json::object terms = site;
    terms[name] = value;
    return terms;
  };
  switch (cell.Event) {
    case Site::Buff1:
    case Site::Buff2: {
      json::object terms = with("HeroTid", runOf(he).members.front().hero.TemplateId);
      terms["BuffIndex"] = 1;
      return he.ask("Mirage_EventBuff", std::move(terms));
    }
    case Site::Barrack:
      return he.ask("Mirage_EventBarrack", site) &&
             he.ask(
                 "Mirage_ChooseBarrackHero",
                 with("HeroTid", fromJson<std::vector<HeroBaseInfo>>(he.answer("BarrackHeroList")).front().TemplateId));
    case Site::Spring:
      return he.ask("Mirage_EventSpring", site);
    case Site::Altar:
      return he.ask("Mirage_EventAltar", site);
    case Site::Portal:
      return he.ask("Mirage_EventPortal", site);
    case Site::Box1:
    case Site::Box2:
    case Site::Box3:
      return he.ask("Mirage_EventBox", site);
    default:
      closeRanks(he);
      return he.wins("Mirage", COMBAT_TYPE_MIRAGE, site);
  }
}
}  // namespace

void crossMirage(SensiblePlayer& he) {
  if (!he.isOpen(EFuncType::Mirage) || !he.ask("Mirage_Data")) return;
  if (runOf(he).members.empty()) he.ask("Mirage_ChooseHero", {{"Layout", toJson(he.data().BattleLayout->Layout)}});
  while (const MirageCell* cell = chooseCell(he))
    if (!visit(he, MirageCell(*cell))) return;
}
