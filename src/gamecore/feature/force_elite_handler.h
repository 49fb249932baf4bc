// The elite stages.
#pragma once
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct ForceEliteChapterState {
  int ForceId{};
  FIELDS(ForceId)
};
struct ForceEliteInfo {
  int LevelId{};  // the last stage beaten, 0 before the first
  std::vector<ForceEliteChapterState> ForceEliteList;
  FIELDS(LevelId, ForceEliteList)
};

class mxForceEliteHandler : public FeatureHandler {};
