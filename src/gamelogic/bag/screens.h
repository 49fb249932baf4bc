// The screens of the bag.
#pragma once
#include <functional>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/types.h"

struct BagEntry;

void showBagWnd(int tab = 0);  // a BagTab of bag_entry.h; 0: the one that he left
void showBagItemDetailWnd(const BagEntry& entry);
void showBagItemSellWnd(EResourceType type, int id);
void showBagItemExpireTmWnd();
// `chosen` hears of 0 when the player leaves without choosing.
void showBagItemCountSelWnd(const Award& stack, std::function<void(int count, const Award& stack)> chosen);
void showBagBoxOpenWnd(int boxId);
void showComposeBoxWnd(int boxId);
void showBagBoxPreViewWnd(int boxId, const std::vector<Award>& choices);
void showFragComposeWnd(int id, int kind);  // EEquipSlotType: Hero, or Bag for equipment
