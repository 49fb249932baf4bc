// The player's guild. Each update posts the event of what it has changed.
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "gamecore/guild/legion_records.h"

class mxLegionHandler {
 public:
  std::vector<LegionBaseInfo> recommendList, searchList;
  std::vector<long long> appliedIdList;

  Part<LegionDetail> legionDetail;  // of the player's own guild, or of his last
  std::vector<LegionMember> memberList;
  std::optional<std::vector<LegionApplicant>> applyList;  // once its answer has come
  std::vector<LegionLogEntry> loglist;
  double lastRefreshTime = -1, lastLogTime = -1;  // when members and log were last asked for
  std::array<bool, 3> partyRequireNotify{};       // a missed feast is still to be told today
  int wantedActivity{};  // ElegionFuncType: what a link was to open when he had no guild; his first visit does

  void refreshSetState();
  void update();

  bool isJoinedLegion() const;
  int getMyLegionLevel() const;  // 0 outside a guild
  ELegionOfficial getOfficeById(long long roleId) const { return legionDetail->LegionSetInfo.officeOf(roleId); }
  ELegionOfficial getSelfOffice() const;
  bool isOfficer() const { return getSelfOffice() != ELegionOfficial::Member; }
  bool isApplied(long long legionId) const;
  bool getLegionBossAward(int bossId) const;  // he has taken it
  bool isDonateTargetGetted(int target) const;

  // After every change of the player's `LegionInfo` that may be a change of his guild.
  void updateLegionDetail(Part<LegionDetail> detail);
  void updateLegionBaseInfo(LegionBaseInfo base);
  void updateLegionSetInfo(LegionSetInfo set);
  void updateRecommendList(std::vector<LegionBaseInfo> guilds);
  void updateMemberList(std::vector<LegionMember> members);
  void deleteMemberList(long long roleId);
  void updateApplyList(std::vector<LegionApplicant> applicants);
  void deleteApplyList(long long roleId);

  bool hasRedPoint() const;
  bool hasRedPointRolling() const;
  bool hasRedPointParty() const;
  bool hasRedPointTask() const;
  bool hasRedPointDonate() const;
  bool hasRedPointBoss() const;
  bool hasBossAward() const;
  bool hasRedLegionApply() const { return isJoinedLegion() && isOfficer() && applyList && !applyList->empty(); }

 private:
  bool isOpenToHim(int legionFunc) const;

  long long listsOf_ = 0;  // the guild that members, applicants and log belong to
};
