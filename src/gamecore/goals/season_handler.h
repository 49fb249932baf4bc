// Seasons: their heroes, tasks and shop.
#pragma once
#include <optional>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/enum.h"
#include "gamecore/goals/progress.h"

ENUM(ESeasonHeroType, First = 1);

// What the score of a draw buys.
struct SeasonScore {
  int Index{};
  int Score{};              // the price
  int Count{}, LimitNum{};  // 0: no limit
  std::vector<Award> AwardList;
  Award price() const { return coins(EMoneyType::SeasonHeroScore, Score); }
  bool isSoldOut() const { return LimitNum > 0 && Count >= LimitNum; }
  FIELDS(Index, Score, Count, LimitNum, AwardList)
};
struct SeasonDraw {
  int DrawType{};  // ESeasonHeroType
  int Id{};        // in mxSeasonHeroListTable
  int RareHit{};   // draws until a hero of the season is sure
  std::optional<double> ActStart, ActEnd;
  std::vector<SeasonScore> ScoreList;
  FIELDS(DrawType, Id, RareHit, ActStart, ActEnd, ScoreList)
};
struct SeasonGoods {
  int Id{}, State{};  // 1: bought
  bool isBought() const { return State == 1; }
  FIELDS(Id, State)
};
struct SeasonShop {
  std::vector<SeasonGoods> RecordList;
  std::vector<SeasonGoods> getSeasonShopList(int layer) const;
  bool isSeasonShopLayerLock(int layer) const;  // something of the layer below is still to be bought
  FIELDS(RecordList)
};
struct SeasonInfo {
  int RaceYm{};  // 202403
  double EndTm{};
  std::vector<SeasonDraw> SeasonHero;
  ::SeasonShop SeasonShop;
  int MonthAward{};  // 0: not taken yet
  FIELDS(RaceYm, EndTm, SeasonHero, SeasonShop, MonthAward)
};
struct MonthTaskInfo : TaskProgress {};

inline constexpr int kSeasonGiftLayer = 5;  // of the shop: its great gift

class mxSeasonHandler {
 public:
  std::vector<Award> AwardList;  // of the last draw
  bool isFirstShop = true;       // the player has not looked into the shop since he entered the game

  // Until that draw ends; without a type, until the season does.
  double getSeasonLeftTime(int drawType = 0) const;
  const SeasonDraw* getSeasonHeroDrawInfo(int drawType = ESeasonHeroType::First) const;  // nothing out of its time

  bool isReminding(const SeasonScore& offer) const;  // it can be had, and the player wants to hear of that
  bool hasSeasonHeroScoreNotify(int drawType = ESeasonHeroType::First) const;
  bool hasDrawNotify() const;  // that, or the means for ten draws
  bool hasTaskNotify() const;
  bool hasSeasonShopNotify() const;
  bool hasRedPoint() const;
};
