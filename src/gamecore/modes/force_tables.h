// The campaign: chapters with their stages and chests, the teams that wait there, and awards for perfect chapters.
#pragma once
#include "gamecore/modes/stages.h"

struct HeroRow;

struct ForceRow {
  int id{};
  int roleLvl{};    // the player's level that opens the chapter
  int awardStar{};  // stars that open its chest
  int bgId{};       // the layout of its map, "force_" and this number
  Text desc;        // what the chapter unlocks
  std::vector<Award> awardList;
  FIELDS(id, roleLvl, awardStar, bgId, desc, awardList)
};
struct Forces : Table<ForceRow> {
  using Table::Table;
  int getAllStars(int chapter) const;
  int getVersionMax() const;  // the last chapter that players can reach in this version
};
extern Forces mxForceTable;

struct ForceLevelRow {
  int id{}, fid{};
  int sceneId{};
  int symbol{};    // 0 plain, 1 with a general, 2 with a boss; only these two have stars and can be swept
  int bossShow{};  // 1: the boss of the last wave is introduced
  std::vector<Award> awardList;
  std::vector<int> npcList;  // a team for each wave
  std::vector<int> talkId;
  FIELDS(id, fid, sceneId, symbol, bossShow, awardList, npcList, talkId)
};
extern Stages<ForceLevelRow, 10'000> mxForceLevelTable;
extern NpcTeams mxForceNpcTable;
// Who leads the last wave of a stage, if it is a general: troops have no leader.
const HeroRow* generalOf(const ForceLevelRow& stage);

struct ForceTalkRow {
  int talkId{}, turn{}, avatarId{};
  int camp{};  // the speaker's side
  Text npcName, desc;
  FIELDS(talkId, turn, avatarId, camp, npcName, desc)
};
extern Table<ForceTalkRow> mxForceTalkTable;

struct ForceTargetRow {
  int target{};  // perfect chapters
  std::vector<Award> awardList;
  FIELDS(target, awardList)
};
struct ForceTargets : Table<ForceTargetRow> {
  using Table::Table;
  // The three targets shown together while `claimed` is the last one taken.
  std::span<const ForceTargetRow> getListByTarget(int claimed) const;
  // The first target above `claimed` that `reached` reaches.
  const ForceTargetRow* getRecordBetween(int claimed, int reached) const;
};
extern ForceTargets mxForceTargetTable;
