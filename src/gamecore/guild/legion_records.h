// Guilds as the server tells of them.
#pragma once
#include <algorithm>
#include <vector>

#include "engine/lists.h"
#include "gamebase/enum.h"
#include "gamebase/part.h"
#include "gamebase/text.h"
#include "gamecore/modes/boss_hurt.h"
#include "gamecore/social/player_card.h"

ENUM(ELegionOfficial, Member = 1, Adviser, Leader);

// ---- The player's own part ----
struct LegionDonation {
  int DailyCount{}, WeekDonate{};
  std::vector<int> WeekTarget;  // those whose award he has taken
  FIELDS(DailyCount, WeekDonate, WeekTarget)
};
struct LegionMeal {
  int Index{}, State{};  // from 1; ECommonState: END once it is eaten
  double StartTm{}, EndTm{};
  bool isEaten() const { return State == ECommonState::END; }
  FIELDS(Index, State, StartTm, EndTm)
};
inline constexpr int kReels = 5, kReelHit = 7;
struct LegionRolls {
  int OpenState{};                // a game is under way
  std::vector<int> RollingState;  // each reel from 1 to 7, 0 at rest
  int RollingCount{};             // today
  int hits() const { return int(std::ranges::count(RollingState, kReelHit)); }
  FIELDS(OpenState, RollingState, RollingCount)
};
struct LegionBossTries {
  int DailyCount{}, CombatCount{}, BuyCombat{};  // fights today: allowed, made, bought
  double MaxHurt{};
  std::vector<int> PassAward;  // bosses whose award he has taken
  int left() const { return std::max(DailyCount - CombatCount, 0); }
  FIELDS(DailyCount, CombatCount, BuyCombat, MaxHurt, PassAward)
};
struct LegionErrand {
  std::vector<int> HeroIds;
  double EndTm{};
  FIELDS(HeroIds, EndTm)
};
struct LegionErrands {
  std::vector<LegionErrand> TaskList;
  FIELDS(TaskList)
};
struct LegionInfo {
  long long LegionId{};  // 0: in no guild
  double JoinTm{};       // until then he can join none
  LegionDonation Donate;
  std::vector<LegionMeal> DinnerList;
  LegionRolls RollingInfo;
  LegionBossTries BossInfo;
  LegionErrands TaskInfo;
  FIELDS(LegionId, JoinTm, Donate, DinnerList, RollingInfo, BossInfo, TaskInfo)
};

// ---- A guild ----
struct LegionBaseInfo {
  long long LegionId{};
  std::string LegionName{};
  int Level{}, Icon{}, MemberCount{}, MemberMax{};
  double Active{};
  int JoinLvl{}, Confirm{};  // 1: an officer accepts each who applies
  FIELDS(LegionId, LegionName, Level, Icon, MemberCount, MemberMax, Active, JoinLvl, Confirm)
};
struct LegionSetInfo {
  long long LeaderId{};
  std::vector<long long> Adviser;
  int LegionExp{};  // towards the next level
  std::string LegionSign;
  double LeaderChangeCD{};  // until then it can't be handed over again
  int KickCount{};          // today
  ELegionOfficial officeOf(long long roleId) const {
    if (roleId == LeaderId && roleId != 0) return ELegionOfficial::Leader;
    return contains(Adviser, roleId) ? ELegionOfficial::Adviser : ELegionOfficial::Member;
  }
  FIELDS(LeaderId, Adviser, LegionExp, LegionSign, LeaderChangeCD, KickCount)
};
struct LegionBossInfo : BossDetail {
  int PassState{};     // ECommonState: YES when this one is felled too
  double HurtCount{};  // of all members together
  int passedCount() const { return std::max(PassState == ECommonState::YES ? BossId : BossId - 1, 0); }
  FIELDS_OF(BossDetail, PassState, HurtCount)
};
struct LegionDetail {
  Part<::LegionBaseInfo> LegionBaseInfo;
  ::LegionSetInfo LegionSetInfo;
  ::LegionBossInfo LegionBossInfo;
  FIELDS(LegionBaseInfo, LegionSetInfo, LegionBossInfo)
};
// What outsiders see of it.
struct LegionTipsInfo {
  ::LegionBaseInfo LegionBaseInfo;
  ::LegionSetInfo LegionSetInfo;
  std::vector<RoleBaseInfo> MemberList;
  FIELDS(LegionBaseInfo, LegionSetInfo, MemberList)
};

struct LegionMember {
  ::RoleBaseInfo RoleBaseInfo;
  ::RoleStateInfo RoleStateInfo;
  int Active{};
  long long id() const { return RoleBaseInfo.RoleId; }
  FIELDS(RoleBaseInfo, RoleStateInfo, Active)
};
struct LegionApplicant {
  ::RoleBaseInfo RoleBaseInfo;
  double ApplyTm{};  // without the offset of the server's zone
  long long id() const { return RoleBaseInfo.RoleId; }
  FIELDS(RoleBaseInfo, ApplyTm)
};
struct LegionLogEntry {
  double LogTm{};
  ContentRecord Content;  // its label is the number of a row of mxLogTempTable
  FIELDS(LogTm, Content)
};
