// Live events: how the hub names them, and the prizes of the wishing lanterns.
#pragma once
#include "gamebase/table.h"

struct OperateClientRow {
  int id{};  // EOperateType
  Text name, desc;
  std::string banner, icon;
  int host{};  // the hero who stands in its banner
  FIELDS(id, name, desc, banner, icon, host)
};
struct OperateClients : Table<OperateClientRow> {
  using Table::Table;
  std::string getName(int kind) const;  // empty for an unknown kind, as is the description
  std::string getDesc(int kind) const;
  std::string getBannerPath(int kind) const;
};
extern OperateClients mxOperateClientTable;

struct LanternRow {
  int id{};
  int floor{1};
  Award award;
  FIELDS(id, floor, award)
};
struct Lanterns : Table<LanternRow> {
  using Table::Table;
  int getFloorById(int id) const;  // 1 for an unknown prize
  std::vector<int> getIdsByFloor(int floor) const;
};
extern Lanterns mxPrayLanternAwardTable;

// Pictures that greet a player who comes in, one after the other.
struct SubjectRow {
  std::string spritePath;
  std::string startTime, endTime;  // "2026-01-31 08:00:00", by the server's clock
  int startServer{}, endServer{};  // from one number to another, both included
  int stringTableId{};
  FIELDS(spritePath, startTime, endTime, startServer, endServer, stringTableId)
};
struct Subjects {
  std::vector<SubjectRow> list;
  FIELDS(list)
};
extern BaseTable<Subjects> subjectTable;
