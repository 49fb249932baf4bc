// Halls of the hero souls: each country has one, where its heroes are activated and raised for everybody's good.
#pragma once
#include <vector>

#include "gamebase/attr.h"

struct SoulHeroInfo {
  int TemplateId{}, Level{};
  FIELDS(TemplateId, Level)
};
struct SoulHallInfo {
  int Country{};
  std::vector<SoulHeroInfo> HeroList;  // the activated ones
  FIELDS(Country, HeroList)
};
struct HeroSoulInfo {
  std::vector<SoulHallInfo> HallList;
  std::vector<Attr> AttrList;  // of all halls together
  FIELDS(HallList, AttrList)
};
