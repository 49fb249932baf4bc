/*
 * Takes an answer of the server apart: it remembers which heroes the player had, checks the
 * change, replaces the base records, shows the awards and only then hands each list to its
 * handler. The order matters, because sortAwards tells new heroes from known ones by what is owned
 * at that moment. Award windows follow one another through callbacks: hero cards, repeated heroes,
 * new equipment, then the rest. The queries about counts find the handler for a type through
 * goods.
 */
#include "gamecore/player/data_change.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/events.h"
#include "gamecore/combat_system.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/checked_goods.h"
#include "gamecore/player/self_role.h"

namespace {
// Each piece is shown on its own, so a count that no player can reach must not become as many windows.
size_t unitsOf(const Award& award) { return static_cast<size_t>(std::clamp(award.count, 0.0, 100.0)); }

// Up to five awards fit the small window, which can wait; from six on the large one opens at once,
// without the delay.
void showRest(const std::vector<Award>& awards, float after = 0) {
  if (awards.empty()) return;
  if (awards.size() <= 5)
    showAwardWnd(awards, after);
  else
    showAwardMuchWnd(awards);
}
void showEquipsThenRest(const std::vector<int>& equips, const std::vector<Award>& rest, float after = 0) {
  if (equips.empty()) return showRest(rest, after);
  // The callback keeps its own copy of the list, since it runs when the window is done and the
  // caller's list may be gone.
  showNewEquipWnd(equips, [rest] { showRest(rest); });
}
}  // namespace

void mxDataChange::update(const Json& answer, const AwardStyle& style) {
  const Json& record = at(answer, "DataChange");
  if (!g_GameData) return;
  // Done before the check of the record, so that received judges by this answer even when it
  // carries awards but no change.
  heroesBefore_.clear();
  for (const HeroInfo& hero : g_GameData->HeroList) heroesBefore_.push_back(hero.key());
  if (!record.is_structured()) return;
  DataChange change = fromJson<DataChange>(record);
  // Has to precede every use of the change, because the parts are moved out of it below.
  checkGoods(change);

  g_Self->updateBaseInfo(std::move(change.RoleBaseInfo));
  // These records come whole or not at all: one that is present replaces the old one and sends its
  // own event.
  const auto replace = [](auto& part, auto GameData::*field) {
    if (!part) return;
    g_GameData.edit().*field = std::move(part);
    g_GameEventMgr.sendEvent(Event_Update_BaseInfo);
  };
  replace(change.RoleCommonInfo, &GameData::RoleCommonInfo);
  replace(change.VipExpInfo, &GameData::VipExpInfo);
  // Before any list changes: what the player had until now decides what is new.
  if (!style.quiet) showAwardWnd(fromJson<std::vector<Award>>(at(answer, "AwardList")), style);

  // An absent part leaves its handler alone; a present one is moved out and can't be read again.
  const auto apply = [](auto& part, auto& handler) {
    if (part) handler.apply(std::move(*part));
  };
  apply(change.Money, *g_Self->kMoneyHandler);
  apply(change.Props, *g_Self->kPropsHandler);
  apply(change.Item, *g_Self->kItemHandler);
  apply(change.Box, *g_Self->kBoxHandler);
  apply(change.Gem, *g_Self->kGemHandler);
  apply(change.Hero, *g_Self->kHeroHandler);
  apply(change.Equip, *g_Self->kEquipHandler);
  apply(change.EquipFrag, *g_Self->kEquipFragHandler);
  apply(change.HeroFrag, *g_Self->kHeroFragHandler);
  apply(change.Mowen, *g_Self->kMowenHandler);
  apply(change.Talisman, *g_Self->kTalismanHandler);
  // Sent last, when all the lists are up to date.
  g_GameEventMgr.sendEvent(Event_Update_Data);
}

void mxDataChange::showAwardWnd(const std::vector<Award>& awards, const AwardStyle& style) {
  // No award window opens during a battle. The goods are still booked, since update goes on after
  // this.
  if (awards.empty() || (g_CombatSystem && g_CombatSystem->isBattleOn())) return;
  const AwardShow show = sortAwards(awards, style);
  // Without heroes nothing was taken out of the list, so all awards can go on as they are.
  if (show.heroes.empty()) return showEquipsThenRest(show.equips, awards, style.after);
  // The callbacks run after this method has returned, so each holds a copy of the sorted awards.
  showBarGetHeroCardWnd(show.heroes, [show] {
    if (show.again.empty()) return showEquipsThenRest(show.equips, show.others);
    showBarGetNewHeroWnd(show.again, [show] { showEquipsThenRest(show.equips, show.others); });
  });
}

AwardShow mxDataChange::sortAwards(const std::vector<Award>& awards, const AwardStyle& style) {
  AwardShow show;
  for (Award award : awards) {
    if (award.type == EResourceType::Hero) {
      // A second entry for the same hero counts as owned too, though the player's list doesn't
      // have him yet.
      award.bHave = ownHero(award.id) || contains(show.heroes, award.id, &Award::id);
      show.heroes.push_back(award);
      // One unit of a new hero is the hero himself, the others are repeats: a count of 3 gives 2
      // repeats, or 3 if he was owned. For a count of 0 nothing may be taken off, or the unsigned
      // difference would wrap round to a huge number.
      const size_t firstOnes = award.bHave || unitsOf(award) == 0 ? 0 : 1;
      if (style.withRepeats) show.again.insert(show.again.end(), unitsOf(award) - firstOnes, award);
      continue;
    }
    show.others.push_back(award);
    if (award.type == EResourceType::Equip && style.withEquips &&
        mxEquipTable.getEquipQuality(award.id) >= EQuality::Purple)
      show.equips.insert(show.equips.end(), unitsOf(award), award.id);
  }
  return show;
}

std::vector<Award> mxDataChange::received(const std::vector<Award>& awards) const {
  // A working copy: heroes met on the way are added, so that a later entry for the same one
  // becomes fragments.
  std::vector<int> had = heroesBefore_;
  std::vector<Award> got;
  for (Award award : awards) {
    if (award.type == EResourceType::Hero && award.count > 0 && !contains(had, award.id)) {
      had.push_back(award.id);
      got.push_back({EResourceType::Hero, award.id, 1});
      // The hero himself uses up one unit. Of a new hero with count 3 and 50 fragments each, 1
      // hero and 2 * 50 = 100 fragments are left in the result.
      if (--award.count <= 0) continue;
    }
    got.push_back(award.type == EResourceType::Hero ? fragmentsFor(award) : award);
  }
  return got;
}

Award fragmentsFor(const Award& hero) {
  const int each = mxHeroStarUpgradeTable.getHeroComposeNeed(hero.id).frag;
  return {.type = EResourceType::HeroFrag, .id = hero.id, .count = hero.count * each, .bHave = true};
}

// Heroes, equipment, mowen and talismans are single records and not counts, so they get null,
// which the callers turn into false or 0.
const CountedGoods* mxDataChange::goods(int type) {
  switch (type) {
    case EResourceType::Money:
      return g_Self->kMoneyHandler;
    case EResourceType::Props:
      return g_Self->kPropsHandler;
    case EResourceType::Item:
      return g_Self->kItemHandler;
    case EResourceType::Box:
      return g_Self->kBoxHandler;
    case EResourceType::Gem:
      return g_Self->kGemHandler;
    case EResourceType::EquipFrag:
      return g_Self->kEquipFragHandler;
    case EResourceType::HeroFrag:
      return g_Self->kHeroFragHandler;
    default:
      return nullptr;
  }
}

bool mxDataChange::hasEnoughCount(int type, int id, double n) const {
  const CountedGoods* owned = goods(type);
  return owned && owned->has(id, n);
}

long long mxDataChange::getResourceByType(int type, int id) const {
  const CountedGoods* owned = goods(type);
  return owned ? owned->count(id) : 0;
}

bool mxDataChange::owns(const std::vector<Award>& costs) const {
  // An empty list of costs counts as owned.
  return std::ranges::all_of(costs, [&](const Award& cost) {
    return static_cast<double>(getResourceByType(cost.type, cost.id)) >= cost.count;
  });
}
