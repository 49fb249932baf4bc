// Who a player is: the record that also stands for other players, in lists and chats.
#pragma once
#include <string>
#include <vector>

#include "gamebase/record.h"

struct RoleBaseInfo {
  long long RoleId{};
  std::string RoleName;
  int Level{}, VipLevel{};
  double FV{};
  int AvatarId{}, HeadId{}, HeadFrameId{}, StyleId{}, PeerageId{}, ServerId{};
  FIELDS(RoleId, RoleName, Level, VipLevel, FV, AvatarId, HeadId, HeadFrameId, StyleId, PeerageId, ServerId)
};

struct RoleCommonInfo {
  double NextRefresh{};  // server time of the next daily refresh
  long long RoleExp{};
  int RolenameChange{};
  FIELDS(NextRefresh, RoleExp, RolenameChange)
};

struct VipExpInfo {
  long long VipExp{}, NextExp{};
  FIELDS(VipExp, NextExp)
};
