#include "practice/owned.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/function_unlock.h"
#include "practice/refusal.h"

bool isOpenFor(const Player& player, EFuncType func) {
  return mxFunctionUnlockTable.isOpen(func, player.level(), player.data.ForceInfo->LevelId);
}
void needOpen(const Player& player, EFuncType func) { refuseIf(!isOpenFor(player, func), ERefusal::Locked); }

void claimOnce(std::vector<int>& taken, int id) {
  refuseIf(contains(taken, id), ERefusal::AlreadyTaken);
  taken.push_back(id);
}

HeroInfo& heroOf(Player& player, int heroTid) {
  const auto hero = std::ranges::find(player.data.HeroList, heroTid, &HeroInfo::key);
  refuseIf(hero == player.data.HeroList.end(), ERefusal::NoSuchHero);
  return *hero;
}

namespace {
template <class Piece, class Worn>
Piece& findPiece(std::vector<Piece>& bag, std::vector<Worn>* worn, Piece Worn::*piece, const std::string& id) {
  if (worn)
    for (Worn& slot : *worn)
      if ((slot.*piece).key() == id) return slot.*piece;
  const auto found = std::ranges::find(bag, id, &Piece::key);
  refuseIf(worn || found == bag.end(), ERefusal::IllegalRequest);
  return *found;
}
bool isWorn(const GearPlace& slot) { return slot.SlotType == EEquipSlotType::Hero; }
}  // namespace

EquipInfo& equipOf(Player& player, const GearPlace& slot) {
  auto* worn = isWorn(slot) ? &heroOf(player, slot.HeroTid).EquipList : nullptr;
  return findPiece(player.data.EquipList, worn, &WornEquip::Equip, slot.EquipId);
}
MowenInfo& mowenOf(Player& player, const GearPlace& slot) {
  auto* worn = isWorn(slot) ? &heroOf(player, slot.HeroTid).MowenList : nullptr;
  return findPiece(player.data.MowenList, worn, &WornMowen::Mowen, slot.MowenId);
}
