// The elite stages: five against five of one famous hero, for equipment.
#pragma once
#include "gamecore/feature/stages.h"

struct ForceEliteBase {
  int constTili{};  // stamina for a fight or a sweep
  FIELDS(constTili)
};
inline BaseTable<ForceEliteBase> kForceEliteBaseTable{"config/forceElite/qn_forceEliteBaseJson"};

struct ForceEliteRow {
  int id{};
  int mainId{};  // the campaign chapter that opens it once passed
  int passNum{};
  std::vector<Award> awardList;
  FIELDS(id, mainId, passNum, awardList)
};
inline Table<ForceEliteRow> mxForceEliteTable{"config/forceElite/qn_forceEliteCsv"};

struct ForceEliteLevelRow {
  int id{}, fid{};
  int index{};  // over all chapters, from 1
  int sceneId{};
  std::vector<Award> awardList;  // each with its chance
  std::vector<int> npcList;
  FIELDS(id, fid, index, sceneId, awardList, npcList)
};
struct ForceEliteLevels : Stages<ForceEliteLevelRow, 1000> {
  using Stages::Stages;
  const ForceEliteLevelRow* getRecordByIndex(int index) const;
};
inline ForceEliteLevels mxForceEliteLevelTable{"config/forceElite/qn_forceEliteLevelCsv", by<&ForceEliteLevelRow::id>,
                                               levelSource<EItemGetWayType::GetWay_ForceElite, &ForceEliteLevelRow::fid,
                                                           &ForceEliteLevelRow::id, &ForceEliteLevelRow::awardList>};
inline NpcTeams mxForceEliteNpcTable{"config/forceElite/qn_forceEliteNpcCsv", by<&NpcTeamRow::id>, fallback(1001)};
