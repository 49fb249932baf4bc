// Awards for everybody once somebody on the server has reached something.
#pragma once
#include "gamebase/enum.h"
#include "gamebase/table.h"

ENUM(ERankType, RoleLevel = 1, Force, Idle, Arena, Pata, FV, HeroSoul, WorldBoss, MaxNum = 8);
// Those of the window of rankings, each a board there: all but the world boss's, which stands with him.
inline constexpr ERankType kRankBoards[] = {ERankType::RoleLevel, ERankType::Force, ERankType::Idle,
                                            ERankType::Arena,     ERankType::Pata,  ERankType::FV,
                                            ERankType::HeroSoul};

struct RankAwardRow {
  int type{}, id{};  // type: ERankType
  int value{};
  std::vector<Award> awardList;
  FIELDS(type, id, value, awardList)
};
// getRecords(type): those of a board.
extern Table<RankAwardRow> mxRankAwardTable;
