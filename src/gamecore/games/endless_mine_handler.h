// The digging event.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"
#include "gamecore/goals/progress.h"
#include "gamecore/player/held_answer.h"

struct MineExchange {
  int Index{}, Cost{}, Count{}, Limit{};  // a limit of 0: none
  std::vector<Award> AwardList;
  FIELDS(Index, Cost, Count, Limit, AwardList)
};
struct MineProps {
  int PropsId{}, Count{}, DailyCount{}, BuyCount{};
  FIELDS(PropsId, Count, DailyCount, BuyCount)
};
struct EndlessMineBaseInfo {
  double StartTm{}, EndTm{};
  int Depth{};
  std::vector<TargetEntry> TargetList;
  std::vector<MineExchange> ExchangeList;
  std::vector<MineProps> PropsList;
  FIELDS(StartTm, EndTm, Depth, TargetList, ExchangeList, PropsList)
};

struct MineCell {
  int Index{}, Plot{}, Prog{}, Visible{};
  FIELDS(Index, Plot, Prog, Visible)
};
struct MineRow {
  int Row{};
  std::vector<MineCell> CellList;
  FIELDS(Row, CellList)
};
struct EndlessMineInfo {
  ::EndlessMineBaseInfo EndlessMineBaseInfo;
  std::vector<MineRow> EndlessMineMap;
  FIELDS(EndlessMineBaseInfo, EndlessMineMap)
};

inline constexpr int kMineOre = 1000002, kMinePickaxe = 1000003, kMineDrill = 1000004, kMineBomb = 1000005;

class qnEndlessMineHandler {
 public:
  Part<::EndlessMineInfo> EndlessMineInfo;  // the whole mine, once it has been asked for
  HeldAnswer toolAnswer;                    // of a dig, a drill or a bomb, until the board has played it

  int getEndlessCurDepth() const { return EndlessMineInfo->EndlessMineBaseInfo.Depth; }
  int getNextTargetDepth() const;  // one that is reached stays the goal until it is claimed
  const MineProps* getPropsInfoById(int propsId) const;
  int affordable(const MineExchange& entry) const;  // times, with the ore that he has

  bool hasEndlessTargetAward() const;
  bool hasEndlessExchangeAward() const;
  bool hasEndlessAward() const { return hasEndlessTargetAward() || hasEndlessExchangeAward(); }

 private:
  const EndlessMineBaseInfo& base() const;
};
