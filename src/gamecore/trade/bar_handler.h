// The tavern, where heroes are drawn.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"
#include "gamecore/trade/bar_tables.h"

// An award for so many draws.
struct BarTarget {
  int Count{}, Target{};
  std::vector<Award> AwardList;
  bool isReached() const { return Target > 0 && Count >= Target; }
  FIELDS(Count, Target, AwardList)
};
struct BarPool {
  int RareHit{};  // draws until an SSR hero is sure
  BarTarget TargetAward;
  int DailyFree{}, TotalCount{};  // of the normal pool
  int Country{}, ChangeDiamon{};  // of the country pool, which is another's from NextTm on
  double NextTm{};
  FIELDS(RareHit, TargetAward, DailyFree, TotalCount, Country, ChangeDiamon, NextTm)
};
struct HopeHero {
  int Index{}, TemplateId{}, State{};
  bool isObtained() const { return State == 1; }
  FIELDS(Index, TemplateId, State)
};
struct HopeInfo {
  std::vector<HopeHero> HopeList;
  double NextRefresh{};
  FIELDS(HopeList, NextRefresh)
};
struct BarInfo {
  Part<BarPool> Normal, Friend, Country;
  Part<::HopeInfo> HopeInfo;
  Part<BarPool>& pool(int type) {
    return type == EBarType::Normal ? Normal : type == EBarType::Friend ? Friend : Country;
  }
  const Part<BarPool>& pool(int type) const { return const_cast<BarInfo&>(*this).pool(type); }
  FIELDS(Normal, Friend, Country, HopeInfo)
};

inline constexpr int kNoviceDraws = 20;  // the first ones of the normal pool
inline constexpr int kHopeSlots = 2;
constexpr int barTabOf(int barType) { return barType + 1; }
constexpr int barTypeOf(int barTab) { return barTab - 1; }
inline constexpr int kSeasonBar =
    barTypeOf(EBarTab::Season);  // no type of the server's: seasons have their own messages
Award barDrawCost(int barType, int count);
// What a draw has brought, before it is the player's: heroes whom he has, or who came earlier in it, are marked.
std::vector<Award> markKnownHeroes(std::vector<Award> drawn);

class mxBarHandler {
 public:
  std::vector<Award> AwardList;  // of the last draw
  bool isAgain = false;          // it was asked for by a result window
  int barTmCool = 0;             // seconds in the tavern until the next draw may be asked for

  void updateBarInfoAwardList(Part<BarInfo> info, std::vector<Award> awards = {});

  bool isXinShouBar() const;  // the tavern of newcomers
  bool isFreeDraw(int barType, int count) const;
  const HopeHero* getBarHopeHero(int slot) const;  // from 1; nothing for an empty one

  bool hasGift(int barType) const;  // a free draw, the means for ten, or a target reached
  bool hasFriendGift() const { return hasGift(EBarType::Friend); }
  bool hasRedPoint() const;
};
