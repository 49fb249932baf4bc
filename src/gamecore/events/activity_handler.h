// The activities that are always on: sign-in, meals, lucky diamond, level pass, art vote.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/enum.h"
#include "gamebase/part.h"
#include "gamecore/player/held_answer.h"

ENUM(EDailySignState, Signing = 1, Signed, Repair);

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
  bool isServed(double now) const { return State == 0 && StartTm < now && now < EndTm; }
  bool isMissed(double now) const { return State == 0 && EndTm < now; }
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
struct LuckyRecord {
  std::string RoleName;
  int Diamond{};
  FIELDS(RoleName, Diamond)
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

struct VotedArt {
  int AvatarId{}, VoteCount{};
  FIELDS(AvatarId, VoteCount)
};
struct VoteRound {
  int Round{};
  double StartTm{}, EndTm{};
  int VoteId{}, AwardState{};  // the art that has his vote, or 0; ECommonState
  std::vector<VotedArt> ArtList;
  bool isRunning(double now) const { return StartTm < now && now < EndTm; }
  FIELDS(Round, StartTm, EndTm, VoteId, AwardState, ArtList)
};
struct VoteSeason {
  int Index{};
  std::vector<int> ArtList;  // heroes whose portraits have won
  FIELDS(Index, ArtList)
};
struct ArtVote {
  int State{};  // 0: there is no vote
  std::vector<VoteRound> RoundList;
  std::vector<VoteSeason> VoteHistory;
  FIELDS(State, RoundList, VoteHistory)
};

class mxActivityHandler {
 public:
  std::array<bool, 3> tiliRequireNotify{};  // a missed meal can still be made up today

  int HitDiamond = 0;                   // what the last lucky draw has won
  std::vector<LuckyRecord> RecordList;  // and those of others
  HeldAnswer luckData;                  // until the reels stand
  ::ArtVote ArtVote;

  void refreshSetState();
  void update();

  // ---- Signing in
  int getSignStateByDay(int day) const;  // EDailySignState; -1 for a day that the server doesn't name
  bool isSignTodayCanGet() const;
  bool isSignCanRequire() const;  // a missed day can be made up
  bool isSignTargetGetted(int days) const;
  bool hasSignNotify() const;

  bool hasTiliNotify() const;
  bool isLuckyDiamondShow() const;
  bool hasLuckyDiamondNotify() const;
  bool hasSuperCardGift() const;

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

  bool hasAccountBindNotify() const;  // the account is bound, and the award for that still waits

  // ---- The vote on portraits
  bool isArtVoteShow() const;
  const VoteRound* getArtVoteRound(int round) const;
  double getArtVoteLeftTime() const;  // of the round that runs; 0 between them
  bool isArtVoteUnlock(int heroTid) const;
  int getHeroArtSceneId(int heroTid) const;  // -1 while his picture is not to be had
  bool hasArtVoteNotify() const;
};

mxActivityHandler& activity();  // the player's
