// The overlord pass.
#pragma once
#include <vector>

#include "gamebase/part.h"

struct OverlordBaseInfo {
  double StartTm{}, EndTm{};
  int HeroTid{};  // the theme hero, 0 before one is chosen
  int Active{}, GoodsId{};
  FIELDS(StartTm, EndTm, HeroTid, Active, GoodsId)
};
struct OverlordInfo {
  Part<OverlordBaseInfo> BaseInfo;
  Json LevelInfo, ScoreInfo;
  FIELDS(BaseInfo, LevelInfo, ScoreInfo)
};

class mxOverlordHandler {
 public:
  int getThemeHeroId() const;

  bool hasOverlordGift() const { return false; }
};
