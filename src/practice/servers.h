// The game servers that players can choose from. They are one program, but each has players of its own.
#pragma once
#include "practice/refusal.h"

enum ServerStatus { Maintenance = 0, Busy = 1, Smooth = 2, Full = 3 };
struct Server {
  int id;
  ServerStatus status;
};
inline constexpr Server servers[] = {{1, Full},   {2, Maintenance}, {3, Busy},    {4, Busy},
                                     {5, Smooth}, {6, Busy},        {7, Smooth},  {8, Busy},
                                     {9, Smooth}, {10, Smooth},     {11, Smooth}, {12, Smooth}};
inline constexpr int defaultServer = 12;

inline ServerStatus statusOf(int serverId) {
  for (const Server& server : servers)
    if (server.id == serverId) return server.status;
  return Maintenance;
}
