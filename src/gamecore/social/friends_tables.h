// Friends, and the boss who is found and fought among them.
#pragma once
#include "gamebase/table.h"

struct FriendsBase {
  int delDaily{};  // friends that can be removed in a day
  struct BossKind {
    int bossHid{}, bossType{}, weight{};
    int reflushCount{}, stayMinute{};
    std::vector<Award> discoverAward, fightResultAward, passAward;
    FIELDS(bossHid, bossType, weight, reflushCount, stayMinute, discoverAward, fightResultAward, passAward)
  };
  struct Boss {
    std::vector<int> buyCost;
    int reflushCD{};  // seconds
    std::vector<BossKind> bossList;
    FIELDS(buyCost, reflushCD, bossList)
  } boss;
  FIELDS(delDaily, boss)
};
extern BaseTable<FriendsBase> kFriendsBaseTable;
