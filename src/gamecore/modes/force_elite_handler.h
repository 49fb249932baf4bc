// The elite stages.
#pragma once
#include <vector>

#include "gamebase/record.h"

struct ForceEliteChapterState {
  int ForceId{};
  FIELDS(ForceId)
};
struct ForceEliteInfo {
  int LevelId{};  // the last stage beaten, 0 before the first
  std::vector<ForceEliteChapterState> ForceEliteList;
  FIELDS(LevelId, ForceEliteList)
};

class mxForceEliteHandler {
 public:
  bool resultNewLevel = false;  // the last fight was won, on the stage to be played next

  int getCurForceEliteLevelId() const;  // the stage to be played next
  struct Rights {
    bool canFight, canSweep;  // by the order of the stages alone: the chapter may be closed all the same
  };
  Rights getForceEliteCanFightSweep(int levelId) const;
  bool isForceUnLock(int chapter) const;
  bool hasRedPoint() const;
  void updateForceEliteInfoData(const Json& info);
};
