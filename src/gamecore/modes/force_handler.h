// The campaign.
#pragma once
#include <vector>

#include "gamebase/record.h"

inline constexpr int FORCE_TILI = 5;            // stamina for a fight or a sweep
inline constexpr int FORCE_TARGET_HERO = 3014;  // whom the campaign's targets promise

struct ForceLevelState {
  int LevelId{}, Star{};
  FIELDS(LevelId, Star)
};
struct ForceChapterState {
  int ForceId{};
  std::vector<ForceLevelState> LevelList{};
  int StarAward{}, StarCount{};  // StarAward: ECommonState
  FIELDS(ForceId, LevelList, StarAward, StarCount)
};
struct ForceTarget {
  int TargetAward{}, PerfectCount{};  // the last target taken, and what targets are measured against
  FIELDS(TargetAward, PerfectCount)
};
struct ForceInfo {
  int LevelId{};  // the last level beaten, 0 before the first
  std::vector<ForceChapterState> ForceList;
  ::ForceTarget ForceTarget;
  FIELDS(LevelId, ForceList, ForceTarget)

  int starsOf(int level) const;
};

struct ForceLevel {
  int level{}, chapter{};
};
struct ForceSweep {
  bool canFight{}, passed{}, threeStars{};
};

class mxForceHandler {
 public:
  // What requests and answers leave for the windows.
  int lastChapterId = 0;        // the chapter to play before its result came
  int announcedLevelId = 0;     // whose boss has been introduced last: not again at a retry
  bool targetAwardSun = false;  // the last target brought its hero

  // The level to be played next; after the very last one, that one again.
  ForceLevel getCurForceLevelId() const;
  bool isForcePass(int chapter) const;
  bool isForceUnLock(int chapter) const;  // passed, or the player's level opens it
  int getPassLevelsByForceId(int chapter) const;
  ForceSweep getForceCanFightSweep(int level) const;

  const ForceChapterState* getForceState(int chapter) const;  // nothing before its first level is beaten
  int getStarsByLevelId(int level) const;
  int getStarsByForceId(int chapter) const;
  bool isForcePerfect(int chapter) const;

  bool hasChest(int chapter) const;             // that has not been taken yet
  bool hasForceAwardNotify(int chapter) const;  // its chest can be opened
  bool hasForceTargetNotify() const;
  bool hasRedPoint() const;

  void updateForceInfoData(const Json& info);
};
