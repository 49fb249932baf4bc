/*
 * Finds inscriptions in the bag and on heroes, filters them for display, and checks whether one
 * can gain a level. Worn ones live inside each hero and the rest in this handler's own list, so
 * the full list is joined from both. One filter serves both halves and also drops templates
 * without a record, which the sorting depends on.
 */
#include "gamecore/equip/mowen_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"

namespace {
bool allows(const std::vector<int>& wanted, int value) { return wanted.empty() || contains(wanted, value); }
bool passes(const MowenFilter& filter, const MowenInfo& mowen) {
  const MowenRow* record = mxMowenTable.getRecord(mowen.TemplateId);
  return record && allows(filter.types, record->type) && allows(filter.qualities, record->quality) &&
         (filter.suitId == 0 || filter.suitId == record->suitId);
}
}  // namespace

FoundMowen mxMowenHandler::getMowenById(const std::string& mowenId) const {
  // The bag comes first, with wearer 0; the heroes are searched only if it has no such MowenId.
  if (const MowenInfo* mowen = find(mowenId)) return {mowen, 0};
  for (const HeroInfo& hero : g_GameData->HeroList)
    for (const WornMowen& worn : hero.MowenList)
      if (worn.Mowen.MowenId == mowenId) return {&worn.Mowen, hero.key()};
  return {};
}

std::array<int, 10> mxMowenHandler::caclHeroMowenSuit(const HeroInfo& hero) {
  // Suits 1 to 9 index the array directly, so suit 3 is counted in element 3 and element 0 stays
  // 0. Other suit ids are left out, which also keeps the index within bounds.
  std::array<int, 10> counts{};
  for (const WornMowen& worn : hero.MowenList) {
    const MowenRow* record = mxMowenTable.getRecord(worn.Mowen.TemplateId);
    if (record && record->suitId >= 1 && record->suitId <= 9) ++counts[static_cast<size_t>(record->suitId)];
  }
  return counts;
}

mxMowenHandler::Mowens mxMowenHandler::getHeroMowenList(const MowenFilter& filter, int exceptHeroTid) const {
  Mowens mowens;
  for (const HeroInfo* hero : g_Self->kHeroHandler->getSortedHeros())
    for (const WornMowen& worn : hero->MowenList)
      if (hero->key() != exceptHeroTid && passes(filter, worn.Mowen)) mowens.push_back(&worn.Mowen);
  return mowens;
}

mxMowenHandler::Mowens mxMowenHandler::getUnHeroMowenList(const MowenFilter& filter) const {
  Mowens mowens;
  for (const MowenInfo& mowen : list())
    if (passes(filter, mowen)) mowens.push_back(&mowen);
  std::ranges::stable_sort(mowens, {}, [](const MowenInfo* mowen) {
    // The record needs no test, because passes() let through only inscriptions that have one.
    // Negated keys put high quality and high level first, with suits ascending between them:
    // within quality 5, suit 1 at level 2 precedes suit 2 at level 9.
    const MowenRow* record = mxMowenTable.getRecord(mowen->TemplateId);
    return std::tuple(-record->quality, record->suitId, -mowen->Level);
  });
  return mowens;
}

mxMowenHandler::Mowens mxMowenHandler::getBagMowenList(const MowenFilter& filter, int exceptHeroTid) const {
  Mowens mowens = getHeroMowenList(filter, exceptHeroTid);
  // Worn inscriptions lead, and the bag's own sorting holds only within its part.
  append(mowens, getUnHeroMowenList(filter));
  return mowens;
}

bool mxMowenHandler::hasMowenFor(int mowenType) const {
  return std::ranges::any_of(list(), [&](const MowenInfo& mowen) {
    const MowenRow* record = mxMowenTable.getRecord(mowen.TemplateId);
    return record && record->type == mowenType;
  });
}

bool mxMowenHandler::getMowenCanUpgrade(const MowenInfo* mowen) const {
  const MowenRow* record = mowen ? mxMowenTable.getRecord(mowen->TemplateId) : nullptr;
  // The level row is found by upId and the level to reach. A null inscription, an unknown template
  // or a last level all end in null here, and so in false.
  const MowenLevelRow* next = record ? mxMowenLevelTable.getRecord(record->upId, mowen->Level + 1) : nullptr;
  return next && g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::Mochen, next->exp);
}
