// The bloody battle: a team bought and merged within the event.
#pragma once
#include "gamebase/table.h"

ENUM(EBloodyShopSlotType, Hero = 1, Ability);

struct BloodyBase {
  struct Attack {
    int initNum{}, maxNum{};
    int recover{};  // seconds for one
    int buyCost{};
    int foodRetain{};  // diamonds for keeping the food
    FIELDS(initNum, maxNum, recover, buyCost, foodRetain)
  } attack;
  struct Slot {
    int type{};                     // EBloodyShopSlotType
    int activeWin{}, activeCost{};  // wins and diamonds that open it
    FIELDS(type, activeWin, activeCost)
  };
  struct Shop {
    std::vector<int> refeshFood;
    std::vector<Slot> slot;
    FIELDS(refeshFood, slot)
  } shop;
  FIELDS(attack, shop)
};
extern BaseTable<BloodyBase> kBloodyBaseTable;

struct BloodyHeroStarRow {
  int star{};
  int heroNum{};  // copies from the star below
  double rate{1};
  int sellFood{};
  int shopBuyRate{}, shopWeight{}, shopWin{};
  FIELDS(star, heroNum, rate, sellFood, shopBuyRate, shopWeight, shopWin)
};
struct BloodyStar {
  int star{}, starLevel{};  // starLevel: copies towards the next star
  bool operator==(const BloodyStar&) const = default;
};
struct BloodyHeroStars : Table<BloodyHeroStarRow> {
  using Table::Table;
  int calStarToFrag(int star) const;  // the copies that a hero of that star is worth
  BloodyStar calFragToStar(BloodyStar hero, int copies) const;
};
extern BloodyHeroStars mxBloodyHeroStarTable;

struct BloodyLevelRow {
  int id{}, initFood{};
  double revise{1};
  int win{};  // wins to pass
  std::vector<Award> awardList;
  FIELDS(id, initFood, revise, win, awardList)
};
extern Table<BloodyLevelRow> mxBloodyLevelTable;

struct BloodySettleRow {
  int win{};
  int lose{};  // shields that a defeat takes after so many wins
  int food{}, resetFood{};
  FIELDS(win, lose, food, resetFood)
};
struct BloodySettles : Table<BloodySettleRow> {
  using Table::Table;
  int getSettleLose(int wins) const {
    const BloodySettleRow* row = getRecord(wins);
    return row ? row->lose : 5;
  }
};
extern BloodySettles mxBloodySettleTable;

struct BloodyRankAwardRow {
  int rank{};
  std::vector<Award> awardList;
  FIELDS(rank, awardList)
};
extern Table<BloodyRankAwardRow> mxBloodyRankAwardTable;
