// The activities that are always on: sign-in, meals, lucky diamond, level pass, art vote.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"

struct NoviceLoginDay {
  int Day{}, State{};  // 0 not reached, 1 its award can be taken, 2 taken
  FIELDS(Day, State)
};
struct NoviceLogin {
  double StartTm{};
  std::vector<NoviceLoginDay> DayList;
  FIELDS(StartTm, DayList)
};
struct SignDay {
  int Day{}, State{};  // EDailySignState
  FIELDS(Day, State)
};
struct DailySign {
  int Month{}, TodayDays{}, SignDays{}, TotalDays{}, DailyRepair{}, RepairCount{};
  std::vector<SignDay> SignList;
  std::vector<int> TargetAward;  // targets whose award was taken
  FIELDS(Month, TodayDays, SignDays, TotalDays, DailyRepair, RepairCount, SignList, TargetAward)
};
struct TiliMeal {
  int Index{}, State{};  // 0: not taken
  double StartTm{}, EndTm{};
  int Cost{}, Tili{};
  FIELDS(Index, State, StartTm, EndTm, Cost, Tili)
};
struct DailyTili {
  std::vector<TiliMeal> TiliList;
  FIELDS(TiliList)
};
struct LuckyDiamond {
  int Diamond{}, NeedVip{}, MaxIncome{};
  FIELDS(Diamond, NeedVip, MaxIncome)
};
// The level pass.
struct Zhanling {
  int Reach{}, LowAward{}, HighAward{}, Active{}, GoodsId{};
  FIELDS(Reach, LowAward, HighAward, Active, GoodsId)
};
struct SuperCard {
  int State{}, GoodsId{};
  double EndTm{};
  std::vector<Award> AwardList;
  FIELDS(State, GoodsId, EndTm, AwardList)
};
struct ActivityInfo {
  Part<::NoviceLogin> NoviceLogin;
  Part<::DailySign> DailySign;
  Part<::DailyTili> DailyTili;
  Part<::LuckyDiamond> LuckyDiamond;
  Part<::Zhanling> Zhanling;
  Part<::SuperCard> SuperCard;
  Json Turntable;
  FIELDS(NoviceLogin, DailySign, DailyTili, LuckyDiamond, Zhanling, SuperCard, Turntable)
};
struct AccountAwardInfo {
  int BindState{};  // 1: the award for binding the account was taken
  FIELDS(BindState)
};

class mxActivityHandler {
 public:
  std::array<bool, 3> tiliRequireNotify{};  // a missed meal can still be made up today

  void refreshSetState();
  void update();

  // ---- The awards of the first thirty days
  int getCreateDay() const;                // the player's day among them, from 1
  int getNoviceLoginState(int day) const;  // ECommonState; a day that the server doesn't name counts as taken
  bool isNoviceLoginOpen() const;          // some award is still to come
  bool getNoviceLoginNotify() const;
  int getNoviceLoginMainDay() const;           // the one that matters now
  std::string getNoviceLoginNextTime() const;  // until the next award; empty after the last

  // ---- The level pass
  const Zhanling* getZhanlingData() const;  // nothing before it has opened
  bool hasZhanlingNotify() const;

  bool hasAccountBindNotify() const;         // the account is bound, and the award for that still waits
  int getHeroArtSceneId(int heroTid) const;  // -1 while his picture is not to be had
  bool isArtVoteShow() const { return false; }
};
