// How he crosses the mirage: with his team, resting it where he can, and past the stronger enemies. Whom he loses, he
// raises again.
#include "engine/lists.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/trade/shop_handler.h"
#include "practice/modes/mirage_run.h"
#include "sensible_player.h"

namespace {
using Site = EMirageEventType;

// The run as it stands now. Requests may change it, so it is looked up again after each of them
// rather than kept.
const MirageRun& runOf(const SensiblePlayer& he) { return he.self().state<MirageRun>(); }

// The mean over all members, with the fallen counted in: 100, 100, 100, 0 and 0 give 60, which
// chooseCell takes for hurt. It divides by the number of members, so heroes must have been chosen
// before.
double healthOf(const SensiblePlayer& he) {
  double sum = 0;
  for (const MirageRun::Member& member : runOf(he).members) sum += member.hero.HPPct;
  return sum / double(runOf(he).members.size());
}

// Takes the enterable cell whose event stands earliest in the list of wishes; among equals the
// first on the map stays, since only a smaller worth replaces it. Null means that no cell can be
// entered. The pointer leads into the map of the run and should not outlive the next request.
const MirageCell* chooseCell(const SensiblePlayer& he) {
  const auto worth = [isHurt = healthOf(he) < 75](const MirageCell& cell) {
    const std::vector<int> wanted =
        isHurt ? std::vector<int>{Site::Altar, Site::Spring, Site::Barrack, Site::Buff2, Site::Buff1, Site::Enemy1}
               : std::vector<int>{Site::Box3, Site::Box2,  Site::Buff2, Site::Barrack,
                                  Site::Box1, Site::Buff1, Site::Enemy1};
    // An event that is not in the list gets the length of the list, 6 when hurt and 7 when not,
    // and so comes after all that are. That is how portals and the stronger enemies are left for
    // last, yet still visited when nothing else is open.
    return std::ranges::find(wanted, cell.Event) - wanted.begin();
  };
  const MirageCell* chosen = nullptr;
  for (const MirageCell& cell : runOf(he).map.MapInfo)
    if (runOf(he).map.isEnterable(cell) && (!chosen || worth(cell) < worth(*chosen))) chosen = &cell;
  return chosen;
}

bool isFallen(const MirageRun::Member& member) { return member.hero.HPPct <= 0; }

// With half of his team fallen he buys a flask, which raises everybody.
void raiseFallen(SensiblePlayer& he) {
  // Of five members two fallen are too few (4 < 5) and three are enough; of four, two are enough
  // already.
  if (std::ranges::count_if(runOf(he).members, isFallen) * 2 < std::ssize(runOf(he).members)) return;
  const int flask = mxItemTable.getItemRecordByType(EItemType::Revive)->id;
  // Asked first, because the slots searched below are read from the shop data that he holds
  // afterwards.
  he.ask("Shop_Data", {{"ShopType", EShopType::Shop1}});
  for (const ShopSlot& slot :
       std::vector(findIn(he.data().ShopList, EShopType::Shop1, &ShopDetail::ShopType)->SlotList))
    if (slot.Goods.id == flask)
      he.ask("Shop_Buy", {{"ShopType", EShopType::Shop1}, {"Index", slot.Index}, {"Count", 1}});
  // Asked whether or not a slot had the flask, so one that he already owned can serve as well.
  he.ask("Mirage_Revive");
}

// Whoever stands takes a free place.
void closeRanks(SensiblePlayer& he) {
  // Places are counted from 1 to 9, the entries of the layout from 0. The fallen are left out,
  // which frees their places.
  std::vector<int> layout(9);
  std::vector<const MirageHero*> standing;
  for (const MirageRun::Member& member : runOf(he).members)
    if (!isFallen(member)) standing.push_back(&member.hero);
  // Whoever has a place keeps it. This pass must come first, or a newcomer could be given a place
  // that is still held.
  for (const MirageHero* hero : standing)
    if (hero->Index != 0) layout[size_t(hero->Index) - 1] = hero->TemplateId;
  // The step of 2 visits the entries 0, 2, 4, 6 and 8, which are the places 1, 3, 5, 7 and 9. The
  // count skips heroes who are already placed and ends the search as soon as one has been. When
  // all five are taken, the rest stay out.
  for (const MirageHero* hero : standing)
    for (size_t place = 0; place < layout.size() && std::ranges::count(layout, hero->TemplateId) == 0; place += 2)
      if (layout[place] == 0) layout[place] = hero->TemplateId;
  he.ask("Mirage_SetLayout", {{"Layout", toJson(layout)}});
}

// Tells whether the visit came about; on false crossMirage stops for good, as choosing again could
// lead to the same cell.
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
      // The heroes to choose from are read from the answer to the first request, so the second may
      // only follow when that one succeeded. He takes the first of them.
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
      // Raising comes before the ranks are closed, so that those who stand again get places in
      // this fight. A defeat still counts as a visit: only a fight that did not take place returns
      // false, and isBeaten counts the defeats.
      raiseFallen(he);
      closeRanks(he);
      return he.fight("Mirage", COMBAT_TYPE_MIRAGE, site) != SensiblePlayer::NotFought;
  }
}

// Two defeats are enough for a day.
bool isBeaten(const SensiblePlayer& he) {
  return std::ranges::count_if(he.fights, [](const SensiblePlayer::Fight& fight) {
           return fight.mode == "Mirage" && fight.stars == SensiblePlayer::Lost;
         }) >= 2;
}
}  // namespace

void crossMirage(SensiblePlayer& he) {
  // Mirage_Data has to be asked before the run is read. Heroes are chosen only if it has no
  // members yet; otherwise he goes on with those he has.
  if (!he.isOpen(EFuncType::Mirage) || !he.ask("Mirage_Data")) return;
  if (runOf(he).members.empty()) he.ask("Mirage_ChooseHero", {{"Layout", toJson(he.data().BattleLayout->Layout)}});
  while (!isBeaten(he)) {
    const MirageCell* const cell = chooseCell(he);
    // The cell is copied because the requests of the visit may change the map that the pointer
    // leads into.
    if (!cell || !visit(he, MirageCell(*cell))) return;
  }
}
