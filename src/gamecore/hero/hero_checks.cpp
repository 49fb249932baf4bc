// Whether heroes can be raised: the conditions that the server applies, asked of what the player owns. They run once a
// second over the whole team.
#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/goods/compose.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_frag_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"

namespace {
bool unlocked(int func) { return !mxFunHelper.isLockNoTip(func); }
bool hasMoney(int type, double n) { return g_Self->kMoneyHandler->hasEnoughMoney(type, n); }
// Each entry is held against the whole stock, so amounts of the same item must be added up before
// the list comes here. An empty list passes.
bool hasItems(const std::vector<Award>& list) {
  return std::ranges::all_of(
      list, [](const Award& item) { return g_Self->kItemHandler->hasEnoughItem(item.id, item.count); });
}

// Once for each hero: the checks come back every second.
const HeroRow* recordOf(const HeroInfo& hero, std::string_view check) {
  const HeroRow* record = mxHeroTable.getRecord(hero.key());
  if (!record) warnOnce(std::string(check) + " hero template id: " + numText(hero.key()));
  return record;
}

// Both ends belong to the range, and the search stops at the first slot that passes.
template <class Test>
bool anySlot(int first, int last, Test test) {
  for (int slot = first; slot <= last; ++slot)
    if (test(slot)) return true;
  return false;
}
}  // namespace

bool mxHeroHandler::getHeroCanUpgrade(const HeroInfo* hero) const {
  if (!hero || !unlocked(EFuncType::HeroLevel)) return false;
  const int level = hero->HeroBaseInfo.Level;
  // A hero may not outgrow the player: at player level 30 a hero of level 30 is refused, whatever
  // experience there is. The level test also matters because getExp gives 0 for a level without a
  // row, which would look like a free upgrade.
  return level < g_Self->getLevel() && hasMoney(EMoneyType::HeroExp, mxHeroLevelUpgradeTable.getExp(level, 1));
}

bool mxHeroHandler::getHeroCanPhaseUp(const HeroInfo* hero) const {
  if (!hero || !unlocked(EFuncType::HeroQuality)) return false;
  const HeroRow* record = mxHeroTable.getRecord(hero->key());
  if (!record) return false;
  const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(record->rarity);
  const int level = hero->HeroBaseInfo.QualityLevel;
  // This has to come before the row of the next level is fetched. HeroQualities::getRecord answers
  // a missing level with its fallback row, so a hero at the top would otherwise be judged by the
  // price of another step.
  if (!rarity || level >= rarity->qualityMax) return false;

  const HeroQualityRow& next = mxHeroQualityTable.getRecord(record->qualityId, level + 1);
  if (next.heroLvl > hero->HeroBaseInfo.Level) return false;
  std::vector<Award> needed;
  for (const Award& cost : next.costList) {
    // Items are gathered in one list over all costs and tested together at the end, because an
    // item may be made of others and two costs may draw on the same parts. Other resources are
    // tested at once, each by itself.
    if (cost.type == EResourceType::Item)
      calItemCompose(cost, needed);
    else if (!g_Self->kDataChange->owns({cost}))
      return false;
  }
  return hasItems(needed);
}

bool mxHeroHandler::getHeroCanStarUp(const HeroBaseInfo* base) const {
  if (!base || !unlocked(EFuncType::HeroStar)) return false;
  const HeroRow* record = mxHeroTable.getRecord(base->TemplateId);
  if (!record) return false;
  // At the top of the table the need is zero fragments and zero souls, which anyone can pay. It is
  // the comparison with starMax below that refuses then: with starMax 5, a hero at 4/7 may still
  // go to 5/0, but one at 5/0 may not go on.
  const FragAndSoul need = mxHeroStarUpgradeTable.getHeroStarNeed(base->Star, base->StarLevel);
  const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(record->rarity);
  return g_Self->kHeroFragHandler->count(base->TemplateId) >= need.frag && hasMoney(EMoneyType::HeroSoul, need.soul) &&
         rarity && base->Star < rarity->starMax;
}

bool mxHeroHandler::getHeroCanFate(const HeroInfo* hero, int fateId) const {
  if (!hero || !unlocked(EFuncType::HeroFate)) return false;
  return std::ranges::any_of(mxFateHeroTable.getHeroFateRecord(hero->key()), [&](const HeroFateRow* fate) {
    // A fateId of 0 asks about all fates of the hero, any other number about that one alone.
    if (fateId != 0 && fate->id != fateId) return false;
    const HeroInfo* partner = getHeroByTemplateId(fate->tid);
    if (!partner) return false;
    // A fate can rise only as far as the weaker of the two heroes. With stars 5 and 3 the limit is
    // 3: a fate active at star 2 can still be raised, one at 3 can't. A fate with no entry in
    // FateHeroList passes too, as it can be activated for the first time.
    const int reachable = std::min(hero->HeroBaseInfo.Star, partner->HeroBaseInfo.Star);
    return std::ranges::none_of(hero->FateHeroList, [&](const HeroFateInfo& active) {
      return active.FateId == fate->id && active.Star >= reachable;
    });
  });
}

bool mxHeroHandler::getHeroCanskillUp(const HeroInfo* hero) const {
  if (!hero || !unlocked(EFuncType::HeroSkill)) return false;
  const HeroLevelRow* level = mxHeroLevelUpgradeTable.getRecord(hero->HeroBaseInfo.Level);
  const long long points = g_Self->kMoneyHandler->count(EMoneyType::SkillExp);
  // One skill is enough. Skills at level 0 are passed over, and a skill must be below the cap of
  // the hero's level: with a cap of 10, a skill at 9 is priced for level 10, while one at 10 is
  // refused however many points there are.
  return level && std::ranges::any_of(hero->SkillList, [&](const HeroSkillInfo& skill) {
           return skill.Level != 0 && skill.Level < level->skillLvl &&
                  mxHeroSkillUpgradeTable.getHeroSkillLevelUpNeed(skill.Level + 1) <= points;
         });
}

bool mxHeroHandler::getHeroCanXiLian(const HeroInfo* hero) const {
  if (!hero || !unlocked(EFuncType::HeroXiulian)) return false;
  const HeroRow* record = recordOf(*hero, "getHeroCanXiLian");
  const int level = hero->Xiulian.Level;
  if (!record || level >= MAX_ROLE_LEVEL) return false;
  const HeroXiulianRow* training = mxHeroXiulianUpgradeTable.getRecord(record->rarity, level);
  if (!training) return false;

  // Training has two stages: filling the attributes of this level, then breaking through to the
  // next. With attrMax 100 the hero's main attribute is full at 200 and the others at 100.
  // attr.type is compared directly with heroType, so the numbers of the two enums must go on
  // matching.
  const bool full = std::ranges::all_of(hero->Xiulian.AttrList, [&](const Attr& attr) {
    return attr.value >= training->attrMax * (attr.type == record->heroType ? 2 : 1);
  });
  // While an attribute has room, a single training item is enough to go on.
  if (!full) return g_Self->kItemHandler->getItemCount(EItemType::HeroXiulian) >= 1;
  // The breakthrough takes its hero level and its cost from the row of the next level, not the
  // present one. Without such a row training is at its end.
  const HeroXiulianRow* next = mxHeroXiulianUpgradeTable.getRecord(record->rarity, level + 1);
  return next && hero->HeroBaseInfo.Level >= next->heroLvl &&
         g_Self->kItemHandler->getItemCount(EItemType::HeroTupo) >= next->cost;
}

// A slot takes the heroes of one type.
bool mxHeroHandler::getHeroAwakeChange(const HeroInfo* hero, int partnerSlot) const {
  // Only a hero who wears a fashion has partner slots to fill.
  if (!hero || hero->HeroBaseInfo.FashionId == 0) return false;
  const std::vector<int>& partners = hero->FashionAwake.FollowList;
  // Slots count from 1. A slot beyond the list, or one whose partner isn't found, leaves `partner`
  // null, and then any fight value is good enough below.
  const HeroInfo* partner = partnerSlot >= 1 && partnerSlot <= static_cast<int>(partners.size())
                                ? getHeroByTemplateId(partners[static_cast<size_t>(partnerSlot - 1)])
                                : nullptr;
  return std::ranges::any_of(g_GameData->HeroList, [&](const HeroInfo& other) {
    // A replacement must be strictly stronger: against a partner of 5000, another hero of 5000 is
    // no gain. Heroes with a fashion of their own are ruled out as partners.
    if (other.HeroBaseInfo.FashionId != 0 || (partner && other.HeroBaseInfo.FV <= partner->HeroBaseInfo.FV))
      return false;
    const HeroRow* record = mxHeroTable.getRecord(other.key());
    // The slot number is itself the hero type it takes, so slot 2 looks for heroType 2. Heroes who
    // aren't in reserve are never proposed.
    return record && record->heroType == partnerSlot && isReserve(other);
  });
}

bool mxHeroHandler::getHeroCanAwake(const HeroInfo* hero) const {
  return anySlot(1, 3, [&](int slot) { return getHeroAwakeChange(hero, slot); });
}

// Tells whether a form can be unlocked now: its hero is owned, the player's level allows one more,
// the hero has no MasterId and lacks the form, and his star is high enough. The test for an empty
// costList must stay ahead of front(), which may not be called on an empty vector; a form without
// a cost is never announced.
bool mxHeroHandler::getAwakeNotify(const HeroFashionRow& form) const {
  const HeroInfo* hero = find(form.heroTid);
  return hero && haveAwakeNum() < mxHeroFashionUnlockTable.getLockNum(g_Self->getLevel()).allowed &&
         hero->FashionAwake.MasterId == 0 && !heroHaveFashionId(*hero, form.id) && !form.costList.empty() &&
         g_Self->kDataChange->hasEnough(form.costList.front()) &&
         hero->HeroBaseInfo.Star >= kHeroBaseTable->fashionAwake.unlockStar;
}

// Kinds 1 to 6 each ask one check. Any other number asks all six and stops at the first that
// holds, so a new kind needs both a case and a place in the default line.
bool mxHeroHandler::getHeroGrowNotify(const HeroInfo* hero, int kind) const {
  if (!hero) return false;
  switch (kind) {
    case 1:
      return getHeroCanPhaseUp(hero);
    case 2:
      return getHeroCanStarUp(&hero->HeroBaseInfo);
    case 3:
      return getHeroCanFate(hero);
    case 4:
      return getHeroCanskillUp(hero);
    case 5:
      return getHeroCanXiLian(hero);
    case 6:
      return getHeroCanAwake(hero);
    default:
      return getHeroCanStarUp(&hero->HeroBaseInfo) || getHeroCanskillUp(hero) || getHeroCanPhaseUp(hero) ||
             getHeroCanXiLian(hero) || getHeroCanFate(hero) || getHeroCanAwake(hero);
  }
}

// ---- Gear ----
bool mxHeroHandler::heroHasItemCanEquip(const HeroInfo* hero) const {
  const HeroRow* record = hero ? mxHeroTable.getRecord(hero->key()) : nullptr;
  // What the hero already wears plays no part here; a fitting piece for any one slot is enough.
  return record && anySlot(EEquipType::Weapon, EEquipType::Magic,
                           [&](int slot) { return g_Self->kEquipHandler->hasEquipFor(slot, record->heroType); });
}

bool mxHeroHandler::hasBestEquipCanChange(const HeroInfo* hero, int equipType) const {
  const HeroRow* record = hero ? mxHeroTable.getRecord(hero->key()) : nullptr;
  const EquipInfo* worn = record ? wornEquip(*hero, equipType) : nullptr;
  // An empty slot gives false, since there is nothing to compare with; getHeroEquipNotify handles
  // that case through hasEquipFor.
  return worn && std::ranges::any_of(g_GameData->EquipList, [&](const EquipInfo& equip) {
           if (equip.Quality < worn->Quality) return false;
           const EquipRow* piece = mxEquipTable.getRecord(equip.TemplateId);
           // A higher quality always wins. At equal quality a piece counts only if it is a
           // different one and names this hero in fateHero. `piece` is null for a template the
           // table lacks, so fits has to stay in front of the lines that read it.
           return fits(piece, equipType, record->heroType) &&
                  (equip.Quality > worn->Quality ||
                   (equip.TemplateId != worn->TemplateId && contains(piece->fateHero, hero->key())));
         });
}

bool mxHeroHandler::hasComposeEquipChange(const HeroInfo* hero, int equipType) const {
  const HeroRow* record = hero ? mxHeroTable.getRecord(hero->key()) : nullptr;
  if (!record) return false;
  const EquipInfo* worn = wornEquip(*hero, equipType);
  // A fragment carries the id of the piece it makes. That piece must beat the worn one in quality,
  // and equal quality is not enough even with a fate; in an empty slot any fitting piece will do.
  return std::ranges::any_of(g_GameData->EquipFragList, [&](const ResourceStack& frag) {
    const EquipRow* piece = mxEquipTable.getRecord(frag.Id);
    return fits(piece, equipType, record->heroType) && (!worn || piece->quality > worn->Quality) &&
           g_Self->kEquipFragHandler->equipFragCanCompose(frag.Id, frag.Count);
  });
}

bool mxHeroHandler::getHeroEquipNotify(const HeroInfo* hero) const {
  if (!hero || mxFunHelper.isLockNoTip(EFuncType::EquipLevel)) return false;
  const HeroRow* record = recordOf(*hero, "error");
  return record && anySlot(EEquipType::Weapon, EEquipType::Magic, [&](int slot) {
           const EquipInfo* worn = wornEquip(*hero, slot);
           // A worn piece calls for attention when it can be replaced or when getEquipRed marks
           // it, an empty slot when something fits it. Pieces that can be made of fragments count
           // in both cases.
           const bool canChange = worn ? hasBestEquipCanChange(hero, slot) || g_Self->kEquipHandler->getEquipRed(worn)
                                       : g_Self->kEquipHandler->hasEquipFor(slot, record->heroType);
           return canChange || hasComposeEquipChange(hero, slot);
         });
}

bool mxHeroHandler::getHeroMowenNotify(const HeroInfo* hero) const {
  if (!hero || mxFunHelper.isLockNoTip(EFuncType::Mowen)) return false;
  return anySlot(EMowenType::Type1, EMowenType::Type6, [&](int slot) {
    const MowenInfo* worn = wornMowen(*hero, slot);
    // An empty slot asks for something to put in, a filled one only whether its content can be
    // upgraded; a better one in the bag is not looked for.
    return worn ? g_Self->kMowenHandler->getMowenCanUpgrade(worn) : g_Self->kMowenHandler->hasMowenFor(slot);
  });
}

bool mxHeroHandler::getHeroEquipCanGem(const HeroInfo* hero) const {
  return hero && std::ranges::any_of(hero->EquipList, [](const WornEquip& worn) {
           return g_Self->kEquipHandler->getEquipCanEnchant(&worn.Equip) ||
                  g_Self->kEquipHandler->getGemCanUp(&worn.Equip);
         });
}

// ---- Marks ----
bool mxHeroHandler::getHeroNotify(const HeroInfo* hero) const {
  // Reserve heroes get no mark here, whatever could be raised; getNoUseHeroNotify looks at them,
  // and for stars alone.
  if (!hero || isReserve(*hero)) return false;
  return getHeroGrowNotify(hero) || getHeroEquipNotify(hero) || getHeroCanUpgrade(hero) || getHeroMowenNotify(hero);
}

bool mxHeroHandler::getBattleHeroNotify() const {
  return std::ranges::any_of(g_Self->kFormation->getWorkingHero(),
                             [this](const HeroInfo* hero) { return getHeroNotify(hero); });
}

bool mxHeroHandler::getCanStarUp() const {
  // Unlike getBattleHeroNotify this looks at every hero owned, in the team or not.
  return std::ranges::any_of(list(), [this](const HeroInfo& hero) { return getHeroCanStarUp(&hero.HeroBaseInfo); });
}

bool mxHeroHandler::getNoUseHeroNotify() const {
  return std::ranges::any_of(
      list(), [this](const HeroInfo& hero) { return isReserve(hero) && getHeroCanStarUp(&hero.HeroBaseInfo); });
}

// ---- Items made of other items ----
void mxHeroHandler::calItemCompose(const Award& cost, std::vector<Award>& needed) const {
  // The stock is passed in as a function, and the result goes into the caller's list.
  // getHeroCanPhaseUp relies on this to gather several costs in one list before testing them.
  addComposeNeeds(
      cost, [](int itemId) { return g_Self->kItemHandler->count(itemId); }, needed);
}

bool mxHeroHandler::canComposeOne(const Award& cost) const {
  const ItemRow* item = mxItemTable.getRecord(cost.id);
  // Looks only one level down, at the parts for a single piece, and ignores cost.count: parts that
  // would first have to be made themselves count as missing. An item without parts passes, while
  // canCompose refuses it.
  return item && std::ranges::all_of(item->itemCompose, [](const std::vector<int>& part) {
           return g_Self->kItemHandler->hasEnoughItem(part[0], part[1]);
         });
}

bool mxHeroHandler::canCompose(const Award& cost, bool force) const {
  const ItemRow* item = cost.type == EResourceType::Item ? mxItemTable.getRecord(cost.id) : nullptr;
  if (!item || item->itemCompose.empty()) return false;
  // A count below 1 is raised to 1, so a cost given without an amount asks about making one piece.
  const Award wanted{cost.type, cost.id, std::max(cost.count, 1.0)};
  // Unless forced, the answer is no when enough is already in the bag, as nothing needs to be
  // made: with 3 wanted and 3 owned it ends here.
  if (!force && g_Self->kItemHandler->hasEnoughItem(wanted.id, wanted.count)) return false;
  std::vector<Award> needed;
  calItemCompose(wanted, needed);
  return hasItems(needed);
}
