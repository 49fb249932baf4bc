// What a request names of the player's own. Whatever he does not have, or has not opened, is refused.
#pragma once
#include "gamebase/types.h"
#include "gamecore/player/owned_list.h"
#include "practice/player.h"

bool isOpenFor(const Player& player, EFuncType func);
void needOpen(const Player& player, EFuncType func);
HeroInfo& heroOf(Player& player, int heroTid);

// What is given once: refused when `id` is among those taken already; now it is.
void claimOnce(std::vector<int>& taken, int id);

// Where a piece of gear is: on a hero, or in the bag.
struct GearPlace {
  int SlotType{}, HeroTid{};  // EEquipSlotType
  std::string EquipId, MowenId;
  FIELDS(SlotType, HeroTid, EquipId, MowenId)
};
EquipInfo& equipOf(Player& player, const GearPlace& slot);
MowenInfo& mowenOf(Player& player, const GearPlace& slot);

// Raises something step by step, as often as was asked for and as far as it may and the player can pay. The first step
// must do: `why` says what it means when it may not.
template <class May, class Price, class Step>
void raise(Player& player, int times, ERefusal why, May may, Price price, Step step) {
  refuseIf(times < 1, ERefusal::IllegalRequest);
  refuseIf(!may(), why);
  do {
    player.pay(price());
    step();
  } while (--times > 0 && may() && player.canPay(price()));
}
