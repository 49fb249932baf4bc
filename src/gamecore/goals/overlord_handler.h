// The overlord pass.
#pragma once
#include <vector>

#include "gamebase/part.h"
#include "gamecore/social/rank_handler.h"

struct OverlordExchangeRow;

struct OverlordBaseInfo {
  double StartTm{}, EndTm{};
  int HeroTid{};  // the theme hero, 0 before one is chosen
  int Active{}, GoodsId{};
  FIELDS(StartTm, EndTm, HeroTid, Active, GoodsId)
};
// Levels for diamonds.
struct OverlordOffer {
  int Index{}, LimitNum{}, BuyCount{};
  int Diamond{};  // for one
  FIELDS(Index, LimitNum, BuyCount, Diamond)
};
struct OverlordLevelInfo {
  int Level{}, Exp{};           // levels beyond the last award count for the ranking
  int LowAward{}, HighAward{};  // up to these the free and the paid awards were taken
  std::vector<OverlordOffer> BuyLevelList;
  FIELDS(Level, Exp, LowAward, HighAward, BuyLevelList)
};
struct OverlordScoreInfo {
  int Score{};
  std::vector<int> Exchange;  // how often each was used
  int getExchangeCount(int index) const {
    return index >= 1 && index <= int(Exchange.size()) ? Exchange[size_t(index) - 1] : 0;
  }
  FIELDS(Score, Exchange)
};
struct OverlordInfo {
  Part<OverlordBaseInfo> BaseInfo;
  Part<OverlordLevelInfo> LevelInfo;
  Part<OverlordScoreInfo> ScoreInfo;
  FIELDS(BaseInfo, LevelInfo, ScoreInfo)
};

class mxOverlordHandler {
 public:
  std::vector<RankDetail> OverlordRankList;  // by the level in the pass
  double lastRefreshTime = 0;                // when it came
  void updateOverlordRankList(std::vector<RankDetail> list);
  int getSelfRank() const;              // 0: not among them
  int getValueByRank(int rank) const;   // 0: nobody holds it
  int getRankByValue(int level) const;  // that a player of this level would take

  bool isOverlordOpen() const;
  bool isOverlordActive() const;  // the paid awards were bought
  double getOverlordLeftTime() const;
  int getThemeHeroId() const;

  bool isExchangeUsedUp(const OverlordExchangeRow& row) const;
  bool hasOverlordLevelGift() const;
  bool hasOverlordExchangeGiftByIndex(int index) const;
  bool hasOverlordExchangeGift() const;
  bool hasOverlordGift() const;
};
