// The game servers, as the account service lists them.
#pragma once
#include <string>
#include <vector>

#include "gamebase/record.h"

class Node;

struct ServerEntry {
  int ServerId{};
  int SortId{};  // the number that players know it by
  int Status{};  // 0: closed
  FIELDS(ServerId, SortId, Status)
};
struct RoleEntry {
  int ServerId{}, HeadId{}, HeadFrameId{}, Level{};
  std::string RoleName;
  long long FV{};
  FIELDS(ServerId, HeadId, HeadFrameId, Level, RoleName, FV)
};
struct AreaInfo {
  std::vector<ServerEntry> ServerList;
  std::vector<RoleEntry> RoleList;  // of the account that asked
  int DefaultSid{};
  FIELDS(ServerList, RoleList, DefaultSid)

  const ServerEntry* server(int serverId) const;
  const RoleEntry* role(int serverId) const;
};

// Fills a layout's "lbServer" and "state".
void showServer(Node& view, const ServerEntry& server);
