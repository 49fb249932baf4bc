/*
 * Answers questions about the player's heroes from g_GameData->HeroList: who wears what, who
 * belongs in which list and in what order, and the figures and name to show. The lists are built
 * in two steps, a filter over HeroList and then a descending sort by a key. Formation and bond
 * split the heroes into team, partners and reserve. Heroes and worn pieces are mostly handed out
 * as pointers into the game data, so results are for use at once and not for keeping across an
 * update.
 */
#include "gamecore/hero/hero_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"

namespace {
using HeroPtrs = std::vector<const HeroInfo*>;

// Collects pointers to the entries of HeroList itself, in its order, so a change to that list can
// leave them dangling.
template <class Test>
HeroPtrs herosWhere(Test test) {
  HeroPtrs heroes;
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (test(hero)) heroes.push_back(&hero);
  return heroes;
}
// The highest key first. Keys that end in the template id leave no two heroes equal.
template <class Key>
HeroPtrs sorted(HeroPtrs heroes, Key key) {
  // Stable, so heroes with equal keys stay in the order of HeroList. That matters for
  // getSortedHeros and getHeroByCountry, whose keys lack the template id.
  std::ranges::stable_sort(heroes, std::ranges::greater{},
                           [&](const HeroInfo* hero) { return key(hero->HeroBaseInfo); });
  return heroes;
}

bool inFormation(const HeroInfo& hero) { return g_Self->kFormation->isInFormation(hero.key()); }
bool bound(const HeroInfo& hero) { return hero.FashionAwake.MasterId != 0; }

// A range test: it holds only while the accessory slots stay next to each other in EEquipType,
// with Mount first and Magic last.
bool isAccessory(int equipType) { return equipType >= EEquipType::Mount && equipType <= EEquipType::Magic; }
}  // namespace

void mxHeroHandler::apply(ListChange<HeroInfo> change) {
  // Must come before the base class gets the change, or the deletions would be applied with the
  // rest.
  change.Del.clear();  // heroes are never lost
  OwnedGoods::apply(std::move(change));
}

// ---- Finding ----
const HeroInfo* mxHeroHandler::getHeroByHeroId(std::string_view heroId) const {
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (hero.HeroBaseInfo.HeroId == heroId) return &hero;
  return nullptr;
}

const EquipInfo* mxHeroHandler::getHeroEquipByPos(int heroTid, int equipType) const {
  const HeroInfo* hero = getHeroByTemplateId(heroTid);
  // Null means either that the hero is not owned or that the slot is empty; callers can't tell the
  // two apart.
  return hero ? wornEquip(*hero, equipType) : nullptr;
}
const EquipInfo* mxHeroHandler::wornEquip(const HeroInfo& hero, int equipType) {
  const auto worn = findIn(hero.EquipList, equipType, &WornEquip::EquipType);
  return worn ? &worn->Equip : nullptr;
}

const MowenInfo* mxHeroHandler::getHeroMowenByPos(int heroTid, int mowenType) const {
  // Until the feature is open the hero counts as not found, so nothing is reported even if data
  // exists. wornMowen() itself doesn't ask for this.
  const HeroInfo* hero = g_VersionMgr.isOpen_Mowen() ? getHeroByTemplateId(heroTid) : nullptr;
  return hero ? wornMowen(*hero, mowenType) : nullptr;
}
const MowenInfo* mxHeroHandler::wornMowen(const HeroInfo& hero, int mowenType) {
  const auto worn = findIn(hero.MowenList, mowenType, &WornMowen::MowenType);
  return worn ? &worn->Mowen : nullptr;
}

const HeroBaseInfo* mxHeroHandler::getHeroBaseByEquipId(const std::string& equipId) const {
  // The equip handler supplies the wearer's template id; if no owned hero has that id, the result
  // is null.
  const HeroInfo* wearer = getHeroByTemplateId(g_Self->kEquipHandler->getEquipById(equipId).heroTid);
  return wearer ? &wearer->HeroBaseInfo : nullptr;
}
const HeroBaseInfo* mxHeroHandler::getHeroBaseByMowenId(const std::string& mowenId) const {
  const HeroInfo* wearer = getHeroByTemplateId(g_Self->kMowenHandler->getMowenById(mowenId).heroTid);
  return wearer ? &wearer->HeroBaseInfo : nullptr;
}

std::vector<WornPiece> mxHeroHandler::getAllHeroEquips(int heroType, int equipType) const {
  std::vector<WornPiece> pieces;
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (const EquipInfo* equip = wornEquip(hero, equipType))
      if (const auto* record = mxEquipTable.getRecord(equip->TemplateId);
          record && contains(record->heroType, heroType))
        pieces.push_back({equip, hero.key()});
  return pieces;
}

std::vector<WornTalisman> mxHeroHandler::getAllHeroTalismans(int armsType) const {
  std::vector<WornTalisman> talismans;
  for (const HeroInfo& hero : list())
    if (const TalismanRow* record = mxTalismanTable.getRecord(hero.Talisman.TemplateId);
        record && (armsType == 0 || record->type == armsType))
      talismans.push_back({&hero.Talisman, hero.key()});
  return talismans;
}

std::vector<const WornEquip*> mxHeroHandler::getHeroEquips(int heroTid) const {
  std::vector<const WornEquip*> pieces;
  if (const HeroInfo* hero = find(heroTid))
    for (const WornEquip& worn : hero->EquipList) pieces.push_back(&worn);
  // Ascending by slot number, unlike the hero lists, which put the highest first.
  std::ranges::stable_sort(pieces, {}, &WornEquip::EquipType);
  return pieces;
}

bool mxHeroHandler::hasGemsOrGemshole(const HeroInfo& hero) {
  return std::ranges::any_of(hero.EquipList, [](const WornEquip& worn) {
    return std::ranges::any_of(worn.Equip.GemList, [](const GemHole& hole) { return hole.GemTid != 0; });
  });
}

int mxHeroHandler::getEquipMaxQuality() const {
  int quality = 0;
  // Fragments are looked up in the same equipment table by their id, and they count however few
  // there are. With nothing owned the result stays 0.
  const auto count = [&](int equipTid) { quality = std::max(quality, mxEquipTable.getEquipQuality(equipTid)); };
  for (const HeroInfo& hero : g_GameData->HeroList)
    for (const WornEquip& worn : hero.EquipList) count(worn.Equip.TemplateId);
  for (const EquipInfo& equip : g_GameData->EquipList) count(equip.TemplateId);
  for (const ResourceStack& frag : g_GameData->EquipFragList) count(frag.Id);
  return quality;
}

int mxHeroHandler::getSkillLevel(int heroTid, int skillId) const {
  if (const HeroInfo* hero = getHeroByTemplateId(heroTid))
    for (const HeroSkillInfo& skill : hero->SkillList)
      if (skill.SkillId == skillId) return skill.Level;
  // Reached both when the hero is not owned and when he lacks the skill.
  return 0;
}

bool mxHeroHandler::isPartner(int heroTid) const {
  const HeroInfo* hero = getHeroByTemplateId(heroTid);
  return hero && bound(*hero);
}

int mxHeroHandler::haveAwakeNum() const {
  return static_cast<int>(std::ranges::count_if(g_GameData->HeroList,
                                                [](const HeroInfo& hero) { return hero.HeroBaseInfo.FashionId != 0; }));
}

int mxHeroHandler::getHasCountryNum(int country) const {
  return static_cast<int>(std::ranges::count_if(g_GameData->HeroList, [&](const HeroInfo& hero) {
    const HeroRow* record = mxHeroTable.getRecord(hero.key());
    // Owned heroes whose record is not marked for the handbook are not counted.
    return record && record->country == country && record->heroBookShow == 1;
  }));
}

bool mxHeroHandler::heroHaveFashionId(const HeroInfo& hero, int fashionId) {
  return contains(hero.FashionAwake.FashionList, fashionId);
}
bool mxHeroHandler::haveFashionId(int fashionId) const {
  return std::ranges::any_of(g_GameData->HeroList,
                             [&](const HeroInfo& hero) { return heroHaveFashionId(hero, fashionId); });
}

// ---- Lists ----
HeroPtrs mxHeroHandler::getWorkHeros() const {
  // By FV, then by template id: of two heroes with FV 900, the one with the higher id comes first.
  return sorted(herosWhere(inFormation), [](const HeroBaseInfo& hero) { return std::tuple(hero.FV, hero.TemplateId); });
}
HeroPtrs mxHeroHandler::getPartnerHeros() const {
  return sorted(herosWhere([](const HeroInfo& hero) { return !inFormation(hero) && bound(hero); }),
                [](const HeroBaseInfo& hero) {
                  return std::tuple(mxHeroTable.getHeroRarity(hero.TemplateId), hero.FV, hero.TemplateId);
                });
}
HeroPtrs mxHeroHandler::getListedHeros() const {
  HeroPtrs all = getWorkHeros();
  // The three groups don't overlap and leave nobody out: a bound hero in the team counts as team
  // only, and the reserve is neither bound nor in the team.
  for (const HeroPtrs& group : {getPartnerHeros(), getNoUseHeros()}) append(all, group);
  return all;
}
HeroPtrs mxHeroHandler::getNoUseHeros() const {
  return sorted(herosWhere(isReserve), [](const HeroBaseInfo& hero) {
    const int awakened = hero.FashionId != 0;  // counts as the next rarity
    // An awakened hero of rarity 3 ranks level with an ordinary one of rarity 4, and FV decides
    // between them.
    return std::tuple(mxHeroTable.getHeroRarity(hero.TemplateId) + awakened, hero.FV, hero.TemplateId);
  });
}
bool mxHeroHandler::isReserve(const HeroInfo& hero) { return !bound(hero) && !inFormation(hero); }

HeroPtrs mxHeroHandler::getSortedHeros() const {
  return sorted(herosWhere([](const HeroInfo&) { return true; }),
                [](const HeroBaseInfo& hero) { return std::tuple(hero.FV, hero.Quality, hero.Level); });
}

HeroPtrs mxHeroHandler::getHeroByTabType(int heroTab) const {
  return herosWhere([&](const HeroInfo& hero) {
    const HeroRow* record = mxHeroTable.getRecord(hero.key());
    // Tabs start at 1 for All, so tab 2 selects heroType 1. All also keeps heroes without a
    // record; the other tabs drop them.
    return heroTab == EHeroTab::All || (record && record->heroType == heroTab - 1);
  });
}

std::vector<int> mxHeroHandler::getHeroByCountry(int countryTab, int heroTab) const {
  const HeroPtrs heroes = sorted(getHeroByTabType(heroTab), [](const HeroBaseInfo& hero) {
    // True sorts above false here, so the team comes first, whatever the FV of the others.
    return std::tuple(g_Self->kFormation->isInFormation(hero.TemplateId), hero.FV, hero.Level);
  });
  std::vector<int> ids;
  for (const HeroInfo* hero : heroes)
    if (countryTab == 1 || mxHeroTable.getHeroCountry(hero->key()) == countryTab - 1) ids.push_back(hero->key());
  return ids;
}

std::vector<ResourceStack> mxHeroHandler::getHerosByRarityType(std::span<const int> rarities, bool withFashion) const {
  std::vector<ResourceStack> frags;
  // Stacks are taken whether or not the hero is owned already, and they keep the order of
  // HeroFragList.
  for (const ResourceStack& frag : g_GameData->HeroFragList) {
    const HeroRow* record = mxHeroTable.getRecord(frag.Id);
    if (record && contains(rarities, record->rarity) &&
        (withFashion || !mxHeroFashionTable.isFashionHeroAndShow(frag.Id)))
      frags.push_back(frag);
  }
  return frags;
}

// ---- Figures ----
HeroGrow mxHeroHandler::getHeroGrow(const HeroBaseInfo& base, int star, int qualityLevel) const {
  const HeroRow* hero = mxHeroTable.getRecord(base.TemplateId);
  if (!hero) {
    // An unknown hero is logged and grows by zero, so callers need no check of their own.
    echoInfo("getHeroGrow hero template id: " + numText(base.TemplateId));
    return {};
  }
  // Stars above 8 use the row for 8; star 10 gives the same growth as star 8.
  const HeroStarRow* stars = mxHeroStarUpgradeTable.getRecord(std::min(star, 8), 0);
  const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(hero->rarity);
  // The rates multiply, and a missing star or rarity row counts as 1. A strGrowth of 10 with a
  // quality rate of 1.5, a star rate of 1.2 and no rarity row gives 18.
  const double rate = mxHeroQualityTable.getRecord(hero->qualityId, qualityLevel).mainAttrRate *
                      (stars ? stars->mainAttrRate : 1) * (rarity ? rarity->rate : 1);
  return {hero->strGrowth * rate, hero->intGrowth * rate, hero->vitGrowth * rate};
}

int mxHeroHandler::getEmboitement(int heroTid, std::span<const int> suitParts) const {
  const HeroInfo* hero = getHeroByTemplateId(heroTid);
  if (!hero) return 0;
  return static_cast<int>(std::ranges::count_if(hero->EquipList, [&](const WornEquip& worn) {
    // Counts worn pieces, and only in the slots from Mount to Magic; a listed part in another slot
    // adds nothing.
    return isAccessory(worn.EquipType) && contains(suitParts, worn.Equip.TemplateId);
  }));
}

bool mxHeroHandler::bSuitEquiped(int heroTid, int equipTid) const {
  // Passes the single id as a span of one element over the parameter, which lives until the call
  // returns.
  return getEmboitement(heroTid, {&equipTid, 1}) > 0;
}

HeroName mxHeroHandler::getHeroName(const HeroBaseInfo& base, int qualityLevel) const {
  QualityStep colour{base.Quality, 0};
  // With a QualityLevel of 0 the plain Quality is shown without a step, and the preview level is
  // ignored. Otherwise a preview above 0 replaces the hero's own level.
  if (base.QualityLevel > 0)
    colour = mxHeroQualityTable.exchangeHeroQuality(qualityLevel > 0 ? qualityLevel : base.QualityLevel);
  const HeroRow* hero = mxHeroTable.getRecord(base.TemplateId);
  std::string name = hero ? hero->name.str() : std::string();
  const HeroFashionRow* fashion = base.FashionId ? mxHeroFashionTable.getRecord(base.FashionId) : nullptr;
  if (fashion) name = fashion->name;
  // A step of 2 appends "+2". If the hero has a FashionId but its row is not found, he keeps his
  // ordinary name and the step is left off.
  if (colour.step != 0 && (fashion || base.FashionId == 0)) name += "+" + numText(colour.step);
  return {std::move(name), colour.quality};
}

// Goes through g_Self, so it may be called only once g_Self and its hero handler exist.
const HeroInfo* ownHero(int heroTid) { return g_Self->kHeroHandler->getHeroByTemplateId(heroTid); }
