/*
 * Finds equipment in the bag and on the heroes, builds the lists that screens show, and works out
 * attribute figures. The bag is this handler's own list, while worn pieces are reached through the
 * heroes, so a search for one piece has to visit both. Lists hand out pointers into the player's
 * data, wrapped in entries where pieces and fragments share a screen; template records supply
 * slot, quality and hero type for filtering and sorting. Nothing here changes the goods.
 */
#include "gamecore/equip/equip_handler.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"

namespace {
// Tab 1 and below accept everything, even a template without a record; higher tabs drop unknown
// templates. No slot maps to 5, so fragments need handling of their own in the callers.
bool isOnTab(int templateId, int tab) {
  if (tab <= 1) return true;
  const EquipRow* record = mxEquipTable.getRecord(templateId);
  if (!record) return false;
  const int tabOfSlot = record->type == EEquipType::Weapon ? 2 : record->type == EEquipType::Armor ? 3 : 4;
  return tab == tabOfSlot;
}
int qualityOf(const EquipEntry& entry) { return mxEquipTable.getEquipQuality(entry.templateId()); }
}  // namespace

bool fits(const EquipRow* record, int slotType, int heroType) {
  return record && record->type == slotType && contains(record->heroType, heroType);
}

// The bag is searched first and reports wearer 0; only then are the heroes' pieces compared by
// EquipId.
FoundEquip mxEquipHandler::getEquipById(const std::string& equipId) const {
  if (const EquipInfo* equip = find(equipId)) return {equip, 0};
  for (const HeroInfo& hero : g_GameData->HeroList)
    for (const WornEquip& worn : hero.EquipList)
      if (worn.Equip.EquipId == equipId) return {&worn.Equip, hero.key()};
  return {};
}

// The search goes by EquipId and not by address, so a copy of a piece finds its wearer too.
int mxEquipHandler::isEquipOnHero(const EquipInfo* equip) const {
  return equip ? getEquipById(equip->EquipId).heroTid : 0;
}

bool mxEquipHandler::btempIdEquipHave(int equipTid) const { return contains(list(), equipTid, &EquipInfo::TemplateId); }

// ---- Lists ----
std::vector<const EquipInfo*> mxEquipHandler::getEquipByHeroPos(int slotType, int heroType) const {
  std::vector<const EquipInfo*> pieces;
  for (const EquipInfo& equip : list())
    if (fits(mxEquipTable.getRecord(equip.TemplateId), slotType, heroType)) pieces.push_back(&equip);
  // Quality outweighs level: quality 4 at level 10 comes before quality 3 at level 90. Full ties
  // keep the order of the bag.
  std::ranges::stable_sort(pieces, std::ranges::greater{},
                           [](const EquipInfo* equip) { return std::pair(equip->Quality, equip->Level); });
  return pieces;
}

bool mxEquipHandler::hasEquipFor(int slotType, int heroType) const {
  return std::ranges::any_of(list(), [&](const EquipInfo& equip) {
    return fits(mxEquipTable.getRecord(equip.TemplateId), slotType, heroType);
  });
}

std::vector<const EquipRow*> mxEquipHandler::getNeedShowEquipList(int slotType, int heroType) const {
  const int best = g_Self->kHeroHandler->getEquipMaxQuality() + 1;
  std::vector<const EquipRow*> pieces;
  for (const EquipRow& row : mxEquipTable.records)
    if (fits(&row, slotType, heroType) && row.quality <= best && g_VersionMgr.isReleased(row.preShow))
      pieces.push_back(&row);
  // The count is negated so that one ascending sort puts the most fragments first and, among equal
  // counts, the lowest quality: 30 fragments of quality 5 come before 10 of quality 3.
  std::ranges::stable_sort(pieces, {}, [](const EquipRow* row) {
    return std::pair(-g_Self->kEquipFragHandler->count(row->id), row->quality);
  });
  return pieces;
}

std::vector<EquipEntry> mxEquipHandler::getHeroEquipList(int tab) const {
  // Tab 5 is for fragments, which nobody wears. getBagEquipList relies on this to show fragments
  // alone there.
  if (tab >= 5) return {};
  std::vector<EquipEntry> entries;
  for (const HeroInfo* hero : g_Self->kHeroHandler->getSortedHeros())
    for (const WornEquip& worn : hero->EquipList)
      if (isOnTab(worn.Equip.TemplateId, tab)) entries.push_back({.equip = &worn.Equip});
  return entries;
}

std::vector<EquipEntry> mxEquipHandler::getUnHeroEquipList(int tab) const {
  std::vector<EquipEntry> entries;
  if (tab >= 5) {
    for (const ResourceStack& frag : g_GameData->EquipFragList) entries.push_back({.frag = &frag});
  } else {
    for (const EquipInfo& equip : list())
      if (isOnTab(equip.TemplateId, tab)) entries.push_back({.equip = &equip});
  }
  // Higher quality first, then higher FV. Fragments have no FV and count as 0, so within one
  // quality they keep their stored order.
  std::ranges::stable_sort(entries, std::ranges::greater{}, [](const EquipEntry& entry) {
    return std::pair(qualityOf(entry), entry.equip ? entry.equip->FV : 0);
  });
  return entries;
}

std::vector<EquipEntry> mxEquipHandler::getBagEquipList(int tab) const {
  std::vector<EquipEntry> entries = getHeroEquipList(tab);
  // Worn pieces stay in front. Each part keeps its own order, and the whole is not sorted again.
  append(entries, getUnHeroEquipList(tab));
  return entries;
}

std::vector<EquipEntry> mxEquipHandler::getEquipFragList(int tab) const {
  std::vector<EquipEntry> entries;
  for (const ResourceStack& frag : g_GameData->EquipFragList)
    if (isOnTab(frag.Id, tab)) entries.push_back({.frag = &frag});
  // The lowest quality comes first here, the reverse of getUnHeroEquipList.
  std::ranges::stable_sort(entries, {}, qualityOf);
  return entries;
}

std::vector<EquipEntry> mxEquipHandler::getFastSmeltEquip(std::span<const int> qualities) const {
  std::vector<EquipEntry> entries;
  // Only the bag is walked, so a piece that a hero wears is not offered for smelting.
  for (const EquipInfo& equip : list())
    if (contains(qualities, equip.Quality)) entries.push_back({.equip = &equip});
  return entries;
}

std::vector<EquipEntry> mxEquipHandler::getFastSmeltEquipFrag(std::span<const int> qualities) const {
  std::vector<EquipEntry> entries;
  for (const ResourceStack& frag : g_GameData->EquipFragList)
    if (contains(qualities, mxEquipTable.getEquipQuality(frag.Id)))
      entries.push_back({.frag = &frag, .selNum = frag.Count});
  return entries;
}

// ---- Figures ----
std::vector<AttrValue> mxEquipHandler::calEquipMainList(const EquipInfo& equip, int level, int star) const {
  const EquipRow* record = mxEquipTable.getRecord(equip.TemplateId);
  if (!record) return {};
  const EquipStarRow* stars = mxEquipStarUpgradeTable.getRecord(star);
  // Both bonuses are fractions that add up before they multiply: 0.05 and 0.05 give a rate of 1.1.
  // A star without a row adds nothing.
  const double rate = 1 + equip.AttrInfo.Addition + (stars ? stars->addRate : 0);
  std::vector<AttrValue> values;
  // Screens round these up: 200 x 1.1 must be 220, not a hair more.
  constexpr double grain = 1e6;
  // Level 1 has the plain value, so growth counts level - 1 times: 100 with growth 10 at level 11
  // is 200 before the rate.
  for (const Attr& attr : record->mainAttr)
    values.push_back({attr.type, std::round((attr.value + attr.growth * (level - 1)) * rate * grain) / grain});
  return values;
}

std::vector<std::string> mxEquipHandler::getEquipMainList(const EquipInfo& equip) const {
  std::vector<std::string> texts;
  // These values are the ones stored in the piece, not a result of calEquipMainList. They are
  // rounded up, so 119.2 shows as 120, and those that are not Fixed get a percent sign.
  for (const Attr& attr : equip.AttrInfo.MAttr)
    texts.push_back(text(12961, mxHeroAttrLangTable.getItemPropStr(attr.type),
                         fillText(attr.addition == EAttrAdditionType::Fixed ? "%,d" : "%d%%", std::ceil(attr.value))));
  return texts;
}

int mxEquipHandler::isAddition(const std::vector<GemHole>& holes) {
  const size_t count = std::min<size_t>(holes.size(), 5);
  int same = 0;
  for (size_t hole = 0; hole < count; ++hole) {
    // The fifth hole wraps round to the first. With fewer than five holes the ring stays open:
    // three of one shape give 2, five give 5, and shapes 1, 1, 2, 2, 1 give 3.
    const size_t next = (hole + 1) % 5;
    same += next < count && holes[hole].Shape == holes[next].Shape;
  }
  return same;
}

bool mxEquipHandler::isEquipGemShapeSame(const EquipInfo& equip) {
  // isAddition looks at no more than five holes, so the size is tested separately. Five equal
  // pairs round the ring leave room for only one shape.
  return equip.GemList.size() == 5 && isAddition(equip.GemList) == 5;
}
