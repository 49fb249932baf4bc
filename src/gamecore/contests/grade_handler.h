// The grade race: points lead a player to the threshold of the next grade, and a series of fights over it.
//
//   Grade -> Upgrading -> UpgradSucess or UpgradFail -> (confirmed) -> Grade
//
// The record that a confirmation brings is held back while popups tell of the new grade.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"
#include "gamecore/combat/result_info.h"

ENUM(EGradeFightType, Random = 1, Select, Upgrade);
ENUM(EGradeRaceState, Grade = 1, Upgrading, UpgradSucess, UpgradFail);
ENUM(EUpgradeRaceState, Win = 1, Fail);
ENUM(EGradeAwardState, NotReached, Waiting, Taken);

inline constexpr int kGradeStreak = 3;      // wins in a row that earn a bonus
inline constexpr int kGradeSeriesWins = 3;  // as many defeats end a series too

struct GradeOpenInfo {
  double StartTm{}, EndTm{};
  int RaceYm{}, Season{};
  int month() const { return RaceYm % 100; }
  FIELDS(StartTm, EndTm, RaceYm, Season)
};
struct GradeAwardState {
  int GradeId{}, State{};
  std::vector<Award> AwardList;
  bool waits() const { return GradeId > 0 && State == EGradeAwardState::Waiting; }
  FIELDS(GradeId, State, AwardList)
};
struct GradeSelfInfo {
  GradeAwardState TargetAward, SeasonAward;  // the highest target taken; what the last season left
  std::optional<GradeAwardState> HistoryAward;
  int SelectMax{}, SelectNum{}, SelectBuy{}, SelectCost{};  // today's fights: allowed, made, bought; the price of one
  FIELDS(TargetAward, SeasonAward, HistoryAward, SelectMax, SelectNum, SelectBuy, SelectCost)
};
struct GradeFightInfo {
  int RaceState{}, UpgradeBuffId{}, VictoryCount{};
  std::vector<int> UpgradeRecord{};  // EUpgradeRaceState, fight by fight
  bool isSeriesOver() const { return RaceState != EGradeRaceState::Grade && RaceState != EGradeRaceState::Upgrading; }
  int count(EUpgradeRaceState outcome) const;
  FIELDS(RaceState, UpgradeBuffId, UpgradeRecord, VictoryCount)
};
struct GradeAchieveInfo {
  int GradeId{1}, Score{}, HistoryBest{}, FightCount{}, WinCount{};
  FIELDS(GradeId, Score, HistoryBest, FightCount, WinCount)
};
struct GradeRaceInfo {
  std::optional<GradeOpenInfo> OpenInfo;
  GradeSelfInfo SelfInfo;
  std::optional<GradeFightInfo> FightInfo;
  GradeAchieveInfo AchieveInfo;
  GradeOpenInfo season() const { return OpenInfo.value_or(GradeOpenInfo()); }
  GradeFightInfo fight() const { return FightInfo.value_or(GradeFightInfo()); }
  FIELDS(OpenInfo, SelfInfo, FightInfo, AchieveInfo)
};

// A number before and after, sent as a list of the two.
struct GradeStep {
  int before{}, after{};
};
template <>
struct RecordCodec<GradeStep> {
  static void read(GradeStep& step, const Json& value);
  static Json write(const GradeStep& step) { return json::array{step.before, step.after}; }
};
struct GradeFightResult {
  GradeStep ScoreChange, VictoryChange;
  int ScoreProtect{};  // 1: a card has saved the points
  FIELDS(ScoreChange, VictoryChange, ScoreProtect)
};
struct UpgradeInfo {
  GradeStep GradeChange, ScoreChange;
  bool isDrop() const { return GradeChange.before > GradeChange.after; }
  FIELDS(GradeChange, ScoreChange)
};

struct GradeOpponent {
  ::RoleBaseInfo RoleBaseInfo;
  GradeAchieveInfo AchieveInfo;
  FIELDS(RoleBaseInfo, AchieveInfo)
};
struct GradeLogEntry {
  double Time{};
  std::optional<::ResultInfo> ResultInfo;
  FIELDS(Time, ResultInfo)
};

class mxGradeHandler {
 public:
  std::vector<GradeOpponent> combatList;
  Json matchFightData;  // the answer that lets a matched fight start, until the match window takes it
  GradeFightResult resultFightInfo;
  std::optional<GradeRaceInfo> conGradeRaceData;  // confirmed, and not shown yet

  // Whatever was held back is older than this, and forgotten.
  void updateGradeRaceInfo(GradeRaceInfo info);
  void applyHeldRecord();

  bool isGradeRaceOpen() const;
  std::string getGradeRaceTimeDesc() const;
  bool isTargetGetted(int gradeId) const;
  bool hasGradeAwardNotify() const;
  bool hasGradeNotify() const;
};
