// The player's inscriptions: a hero wears one in each of six slots.
#pragma once
#include <array>
#include <span>

#include "gamecore/player/owned_goods.h"

// An inscription, and the hero who wears it; 0 while it lies in the bag. None: it is nowhere.
struct FoundMowen {
  const MowenInfo* mowen{};
  int heroTid{};
};
// Slot types and qualities to show; an empty list shows all.
struct MowenFilter {
  std::vector<int> types, qualities;
  int suitId{};  // 0: any
};

class mxMowenHandler : public OwnedGoods<MowenInfo> {
 public:
  mxMowenHandler() : OwnedGoods(&GameData::MowenList, Event_Update_Mowen) {}

  FoundMowen getMowenById(const std::string& mowenId) const;
  // How many pieces of each suit a hero wears, by suit from 1 on.
  static std::array<int, 10> caclHeroMowenSuit(const HeroInfo& hero);

  // Pointers hold until the player's goods change.
  using Mowens = std::vector<const MowenInfo*>;
  Mowens getHeroMowenList(const MowenFilter& filter, int exceptHeroTid = 0) const;  // worn, by hero
  Mowens getUnHeroMowenList(const MowenFilter& filter) const;                       // in the bag, the best first
  Mowens getBagMowenList(const MowenFilter& filter, int exceptHeroTid = 0) const;   // both

  bool hasMowenFor(int mowenType) const;  // in the bag
  bool getMowenCanUpgrade(const MowenInfo* mowen) const;
};
