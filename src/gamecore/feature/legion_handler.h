// The player's guild.
#pragma once
#include <array>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"
#include "gamecore/feature/feature_handler.h"

struct LegionInfo {
  long long LegionId{};  // 0: in no guild
  double JoinTm{};
  Json Donate, DinnerList, BlessList, RollingInfo, BossInfo, TaskInfo;
  FIELDS(LegionId, JoinTm, Donate, DinnerList, BlessList, RollingInfo, BossInfo, TaskInfo)
};

struct LegionBaseInfo {
  long long LegionId{};
  std::string LegionName;
  int Level{}, Icon{}, MemberCount{}, MemberMax{};
  double Active{};
  FIELDS(LegionId, LegionName, Level, Icon, MemberCount, MemberMax, Active)
};
struct LegionDetail {
  Part<::LegionBaseInfo> LegionBaseInfo;
  Json LegionSetInfo, LegionBossInfo;
  FIELDS(LegionBaseInfo, LegionSetInfo, LegionBossInfo)
};

class mxLegionHandler : public FeatureHandler {
 public:
  Part<LegionDetail> legionDetail;           // the player's own guild
  std::array<bool, 3> partyRequireNotify{};  // a missed feast is still to be told today

  void refreshSetState();
  void update();
  int getMyLegionLevel() const;               // 0 outside a guild
  int getOfficeById(long long roleId) const;  // ELegionOfficial, in his own guild
};
