// The trial bosses: three of them, each on its days of the week, layer above layer.
#pragma once
#include "gamecore/modes/stages.h"

struct TrialBossRow : NpcTeamRow {
  std::vector<int> openWeek;  // 1 for each day that it is there
  Text desc1, desc2;
  FIELDS_OF(NpcTeamRow, openWeek, desc1, desc2)
};
struct TrialBosses : Table<TrialBossRow> {
  using Table::Table;
  int getBossTemplateId(int boss) const;         // -1 for no boss
  std::string getTrialBossName(int boss) const;  // empty for no boss, as are the descriptions
  std::string getTrialBossDesc(int boss) const;
  std::string getTrialBossDesc2(int boss) const;
  std::string getOpenDays(int boss) const;
  bool isTrialBossSkill(int skill) const;
};
extern TrialBosses mxTrialBossTable;

struct TrialBossLayerRow {
  int layer{}, roleLvl{};
  FIELDS(layer, roleLvl)
};
struct TrialBossLayers : Table<TrialBossLayerRow> {
  using Table::Table;
  int getRoleLevelUnlock(int layer) const;  // 0 for no layer
  int getMaxLayer() const { return records.empty() ? 0 : records.back().layer; }
};
extern TrialBossLayers mxTrialBossLayerTable;

struct TrialBossAwardRow {
  int id{}, layer{};             // id: the boss
  std::vector<Award> awardList;  // always
  std::vector<Award> awardshow;  // what may be in the chest
  int awardRandid{-1};           // the group of the chest
  FIELDS(id, layer, awardList, awardshow, awardRandid)
};
extern Table<TrialBossAwardRow> mxTrialBossAwardTable;
