/*
 * Finds what a request names among the player's heroes and gear, and answers with a reference, so
 * that callers change the player's own data in place. Gear is sought either on a hero or in the
 * bag, as its GearPlace says, through one search for both kinds. Locked functions and repeated
 * claims are refused here too.
 */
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
  return needRow(findIn(player.data.HeroList, heroTid, &HeroInfo::key), ERefusal::NoSuchHero);
}

namespace {
// A null `worn` means the bag. On a hero the key compared is that of the piece inside the slot,
// and the piece is returned, not the slot.
template <class Piece, class Worn>
Piece& findPiece(std::vector<Piece>& bag, std::vector<Worn>* worn, Piece Worn::*piece, const std::string& id) {
  if (!worn) return needRow(findIn(bag, id, &Piece::key), ERefusal::IllegalRequest);
  const auto keyOf = [piece](const Worn& slot) { return (slot.*piece).key(); };
  return needRow(findIn(*worn, id, keyOf), ERefusal::IllegalRequest).*piece;
}
bool isWorn(const GearPlace& slot) { return slot.SlotType == EEquipSlotType::Hero; }
}  // namespace

EquipInfo& equipOf(Player& player, const GearPlace& slot) {
  // The hero is looked up first, so a missing one is refused before the piece is sought.
  auto* worn = isWorn(slot) ? &heroOf(player, slot.HeroTid).EquipList : nullptr;
  return findPiece(player.data.EquipList, worn, &WornEquip::Equip, slot.EquipId);
}
MowenInfo& mowenOf(Player& player, const GearPlace& slot) {
  auto* worn = isWorn(slot) ? &heroOf(player, slot.HeroTid).MowenList : nullptr;
  return findPiece(player.data.MowenList, worn, &WornMowen::Mowen, slot.MowenId);
}
