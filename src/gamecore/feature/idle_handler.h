// The idle battle.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/feature/feature_handler.h"

struct IdleGain {
  double GainTm{};
  std::vector<Award> AwardList;
  FIELDS(GainTm, AwardList)
};
struct IdleChapterState {
  int ChapterId{}, PassAward{};
  FIELDS(ChapterId, PassAward)
};
struct IdleInfo {
  int LevelId{};  // the last one beaten
  IdleGain GainInfo;
  int FastGain{};  // used today
  std::vector<IdleChapterState> ChapterList;
  FIELDS(LevelId, GainInfo, FastGain, ChapterList)
};

class mxIdleHandler : public FeatureHandler {
 public:
  Json PlayerList;  // others on the same road
};
