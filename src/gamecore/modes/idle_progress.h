// How far a player has come on the idle road, and what waits for him there.
#pragma once
#include "gamebase/award.h"
#include "gamebase/record.h"

struct IdleGain {
  double GainTm{};  // gains grow from this server time on
  std::vector<Award> AwardList;
  FIELDS(GainTm, AwardList)
};

struct IdleChapterState {
  int ChapterId{}, PassAward{};  // ECommonState: not earned, earned, taken
  FIELDS(ChapterId, PassAward)
};

struct IdleInfo {
  int LevelId{};  // the last one beaten
  IdleGain GainInfo;
  int FastGain{};  // used today
  std::vector<IdleChapterState> ChapterList;
  FIELDS(LevelId, GainInfo, FastGain, ChapterList)
};

struct IdleLevel {
  int level{};       // whose boss is fought next
  int chapter{};     // that the screens show
  bool open = true;  // false: the level lies in the next chapter, for which the player is too low
  bool allPassed = false;
  bool operator==(const IdleLevel&) const = default;
};

struct IdleProgress {
  static constexpr double kMostGainTime = 12 * 3600;
  static constexpr double kLeastToClaim = 60, kLeastToLook = 720;

  const IdleInfo& info;
  int playerLevel;
  double now;

  // A level that the tables don't know counts as beyond their last.
  IdleLevel current() const;
  bool isChapterPass(int chapter) const;
  int getFirstAwardState(int chapter) const;
  bool hasFirstAwardNotify() const;

  double gainTime() const;  // from 0 to twelve hours; nothing grows before the first win
  bool isFull() const { return gainTime() >= kMostGainTime; }
  int chestStage() const;  // how full the chest looks, 1 to 4
  int fastGainPrice() const;
};
