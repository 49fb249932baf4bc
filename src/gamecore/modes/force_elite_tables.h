// The elite stages: five against five of one famous hero, for equipment.
#pragma once
#include "gamecore/modes/stages.h"

struct ForceEliteBase {
  int constTili{};  // stamina for a fight or a sweep
  FIELDS(constTili)
};
extern BaseTable<ForceEliteBase> kForceEliteBaseTable;

struct ForceEliteRow {
  int id{};
  int mainId{};  // the campaign chapter that opens it once passed
  int passNum{};
  std::vector<Award> awardList;
  FIELDS(id, mainId, passNum, awardList)
};
extern Table<ForceEliteRow> mxForceEliteTable;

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
extern ForceEliteLevels mxForceEliteLevelTable;
extern NpcTeams mxForceEliteNpcTable;
