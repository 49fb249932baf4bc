// Artifacts: what they are, which three share a fate, what their levels and stars cost and bring.
#pragma once
#include "gamebase/table.h"

struct ArtifactRow {
  int id{};
  Text name, desc;
  std::string icon;
  int quality{}, propsId{};  // propsId: what activates it
  int buffId{};
  double phaseBase{}, phaseGrowth{};  // the buff's strength at level 1 and with every further one
  double fvBase{}, fvGrowth{};
  FIELDS(id, name, desc, icon, quality, propsId, buffId, phaseBase, phaseGrowth, fvBase, fvGrowth)
};
extern Table<ArtifactRow> mxArtifactTable;

struct ArtifactFateRow {
  int id{};
  Text name;
  std::string icon;
  std::vector<int> setList;
  int buffId{};
  double phaseBase{}, phaseGrowth{};
  int fvBase{}, fvGrowth{};
  FIELDS(id, name, icon, setList, buffId, phaseBase, phaseGrowth, fvBase, fvGrowth)
};
struct ArtifactFates : Table<ArtifactFateRow> {
  using Table::Table;
  int maxId() const { return std::max(1, static_cast<int>(records.size())); }
};
extern ArtifactFates mxArtifactFateTable;

struct ArtifactQualityRow {
  int quality{};
  int atk{}, def{}, hp{};
  int atkGrowth{}, defGrowth{}, hpGrowth{};
  FIELDS(quality, atk, def, hp, atkGrowth, defGrowth, hpGrowth)
};
extern Table<ArtifactQualityRow> mxArtifactQualityTable;

struct ArtifactStarRow {
  int star{};
  double attrRate{1};
  int unlockLvl{};  // the artifact's level that lets it seek the next star
  FIELDS(star, attrRate, unlockLvl)
};
struct ArtifactStars : Table<ArtifactStarRow> {
  using Table::Table;
  int maxStar() const { return records.empty() ? 1 : records.back().star; }
};
extern ArtifactStars mxArtifactStarTable;

struct ArtifactLevelRow {
  int lvl{};
  int costSelf{};  // of the artifact's own props
  std::vector<Award> costList;
  int phase{}, playerLV{};
  FIELDS(lvl, costSelf, costList, phase, playerLV)
};
struct ArtifactLevels : Table<ArtifactLevelRow> {
  using Table::Table;
  int maxLevel() const { return std::max(1, static_cast<int>(records.size())); }
};
extern ArtifactLevels mxArtifactUpgradeTable;
