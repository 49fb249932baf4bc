// Halls of the hero souls: each country has one, where its heroes are activated and raised for everybody's good.
#pragma once
#include <vector>

#include "gamebase/attr.h"

struct HeroSoulRow;
struct HeroBaseInfo;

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

class mxHeroSoulHandler {
 public:
  int activeHeroId = -1;  // whose activation was asked for; its window plays for him once

  const SoulHallInfo* getHallDetail(int country) const;
  const SoulHeroInfo* getHallHeroDetail(int country, int heroTid) const;
  int getActiveCount(int country) const;
  std::vector<const HeroBaseInfo*> getCountryHeroList(int country) const;  // the owned heroes of a hall, in its order

  bool hasHeroSoulCanActive(const HeroSoulRow& soul) const;
  bool hasHeroSoulCanUp(const HeroSoulRow& soul) const;
  bool hasCountryNewByCountry(int country) const;  // someone can be activated
  bool hasCountryRedPoint(int country) const;      // someone can be raised
  // The same for all halls, once they are open.
  bool hasCountry() const;
  bool hasRedPoint() const;
};
