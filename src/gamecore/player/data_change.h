// Applies what an answer changes to the player's state, shows what it awards, and tells the windows.
#pragma once
#include "gamebase/award.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/owned_list.h"

class CountedGoods;

struct DataChange {
  Part<::RoleBaseInfo> RoleBaseInfo;
  Part<::RoleCommonInfo> RoleCommonInfo;
  Part<::VipExpInfo> VipExpInfo;
  std::optional<ListChange<ResourceStack>> Money, Props, Item, Box, Gem, EquipFrag, HeroFrag;
  std::optional<ListChange<HeroInfo>> Hero;
  std::optional<ListChange<EquipInfo>> Equip;
  std::optional<ListChange<MowenInfo>> Mowen;
  std::optional<ListChange<TalismanInfo>> Talisman;
  FIELDS(RoleBaseInfo, RoleCommonInfo, VipExpInfo, Money, Props, Item, Box, Gem, EquipFrag, HeroFrag, Hero, Equip,
         Mowen, Talisman)
};

// How the awards of an answer come up.
struct AwardStyle {
  bool quiet = false;       // not at all: another window presents them
  float after = 0;          // so many seconds later: an animation of the answer goes first
  bool withRepeats = true;  // with what comes of heroes that he has already
  bool withEquips = true;   // with good equipment piece by piece
};

// Awards by the windows that present them, one after the other.
struct AwardShow {
  std::vector<Award> heroes;  // cards, marked when the player had the hero before
  std::vector<Award> again;   // what comes of heroes that he has, one entry for each
  std::vector<int> equips;    // good equipment, piece by piece
  std::vector<Award> others;
};

class mxDataChange {
 public:
  // `answer` as it came. Each event is posted as its part is done: a window that refreshes on it still sees the parts
  // below as they were.
  void update(const Json& answer, const AwardStyle& style = {});
  // Judged by what the player owns now.
  static AwardShow sortAwards(const std::vector<Award>& awards, const AwardStyle& style = {});
  // For who shows them when they are his: what the awards of the last answer have come to. A hero whom he had before is
  // fragments.
  std::vector<Award> received(const std::vector<Award>& awards) const;

  // For what is counted: money, props, items, boxes, gems and fragments. Anything else is never enough, and 0.
  bool hasEnoughCount(int type, int id, double n) const;
  long long getResourceByType(int type, int id) const;
  bool hasEnough(const Award& cost) const { return hasEnoughCount(cost.type, cost.id, cost.count); }
  // Is all of it owned? As opposed to hasEnough, 0 of something never held is owned.
  bool owns(const std::vector<Award>& costs) const;

 private:
  static void showAwardWnd(const std::vector<Award>& awards, const AwardStyle& style);
  static const CountedGoods* goods(int type);

  std::vector<int> heroesBefore_;  // the last answer
};
Award fragmentsFor(const Award& hero);  // what comes in place of one whom he has
