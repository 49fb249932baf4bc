// The player's equipment: finding pieces, listing them, and whether they can be raised.
#pragma once
#include <span>

#include "gamecore/player/owned_goods.h"

struct EquipRow;

// A piece, and the hero who wears it; 0 while it lies in the bag. No piece: it is nowhere.
struct FoundEquip {
  const EquipInfo* equip{};
  int heroTid{};
};
// What lists show: a piece or a stack of fragments. Pointers hold until the player's goods change.
struct EquipEntry {
  const EquipInfo* equip{};
  const ResourceStack* frag{};
  long long selNum{};  // fragments chosen for smelting
  int templateId() const { return equip ? equip->TemplateId : frag->Id; }
};
struct AttrValue {
  int type{};
  double value{};
};

class mxEquipHandler : public OwnedGoods<EquipInfo> {
 public:
  mxEquipHandler() : OwnedGoods(&GameData::EquipList, Event_Update_Equip) {}

  FoundEquip getEquipById(const std::string& equipId) const;
  int isEquipOnHero(const EquipInfo* equip) const;  // the wearer, or 0
  bool btempIdEquipHave(int equipTid) const;        // in the bag

  // ---- Lists. Tabs: 1 all, 2 weapons, 3 armour, 4 the other slots, 5 fragments ----
  // What in the bag a hero of that type can wear in that slot, the best first.
  std::vector<const EquipInfo*> getEquipByHeroPos(int slotType, int heroType) const;
  bool hasEquipFor(int slotType, int heroType) const;
  // What he could still get for it, up to one quality above the best that the player holds; the nearest first.
  std::vector<const EquipRow*> getNeedShowEquipList(int slotType, int heroType) const;
  std::vector<EquipEntry> getHeroEquipList(int tab) const;    // worn, by hero
  std::vector<EquipEntry> getUnHeroEquipList(int tab) const;  // in the bag
  std::vector<EquipEntry> getBagEquipList(int tab) const;     // both
  std::vector<EquipEntry> getEquipFragList(int tab) const;
  // For a quick choice of what to smelt.
  std::vector<EquipEntry> getFastSmeltEquip(std::span<const int> qualities) const;
  std::vector<EquipEntry> getFastSmeltEquipFrag(std::span<const int> qualities) const;

  // ---- Figures ----
  // The main attributes, or what they would be at another level or star.
  std::vector<AttrValue> calEquipMainList(const EquipInfo& equip, int level, int star) const;
  std::vector<std::string> getEquipMainList(const EquipInfo& equip) const;  // "P.ATK: 120"
  static int isAddition(const std::vector<GemHole>& holes);                 // neighbours of one shape, in the ring
  static bool isEquipGemShapeSame(const EquipInfo& equip);                  // five holes of one shape

  // ---- Can it be raised, with what the player owns? A missing piece never can. ----
  bool getEquipCanUpgrade(const EquipInfo* equip) const;
  bool getEquipCanStarUp(const EquipInfo* equip) const;
  bool hasBetterGemFor(const EquipInfo& equip) const;     // in the bag, than one of its holes has
  bool getEquipCanEnchant(const EquipInfo* equip) const;  // a gem set, a better one, or a hole opened
  bool getEnchantItemRed(const GemHole& hole, const EquipInfo& equip) const;
  bool getGemCanUp(const EquipInfo* equip) const;
  bool getEquipNonUpgradeRed(const EquipInfo* equip) const;  // all but the level
  bool getEquipRed(const EquipInfo* equip) const;
};

// May a hero of that type wear it there?
bool fits(const EquipRow* record, int slotType, int heroType);
