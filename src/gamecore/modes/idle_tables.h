// The idle fight: chapters of five levels, what they bring by the hour, and what may drop there.
#pragma once
#include "gamebase/table.h"
#include "gamecore/modes/stages.h"

struct IdleBase {
  // Gains of some hours at once.
  struct FastGain {
    int hour{};
    std::vector<int> cost;  // diamonds for the n-th of a day (stepPrice)
    FIELDS(hour, cost)
  } fastGain;
  FIELDS(fastGain)
};
extern BaseTable<IdleBase> kIdleBaseTable;

struct IdleChapterRow {
  int id{};
  int roleLvl{};  // the player's level that opens it
  int quality{};  // of what drops
  int sceneId{};
  int damageShow{};            // the size of the numbers over the fighters
  std::vector<int> idleEnemy;  // who comes in waves
  std::vector<Award> awardList;
  int bigMapId{}, talkId{};
  FIELDS(id, roleLvl, quality, sceneId, damageShow, idleEnemy, awardList, bigMapId, talkId)
};
struct IdleChapters : Table<IdleChapterRow> {
  using Table::Table;
  // The first chapter that drops better things than this one; nothing when none does.
  const IdleChapterRow* getNextQualityRecord(int chapter) const;
};
extern IdleChapters mxIdleChapterTable;

// Level 0 is what holds before any level is beaten.
struct IdleLevelRow {
  int id{}, chapterId{}, index{};
  int sceneId{};
  int gold{}, roleExp{}, heroExp{}, sp{};  // by the hour
  int randomId{};                          // the group of what drops
  std::vector<int> heroSet;                // the team to beat
  std::vector<Award> awardList;
  FIELDS(id, chapterId, index, sceneId, gold, roleExp, heroExp, sp, randomId, heroSet, awardList)
};
struct IdleLevels : Table<IdleLevelRow> {
  using Table::Table;
  const IdleLevelRow* getRecordByChapterAndIndex(int chapter, int index) const;
  const IdleLevelRow* getLastRecord(int id) const;  // the level before
  int getNextId(int id) const;                      // after the very last level, that one again
  int getPassChapterId(int id) const;               // the last chapter that is passed with this level beaten, from 0
};
extern IdleLevels mxIdleLevelTable;
extern NpcTeams mxIdleNpcTable;

struct IdleRandomRow {
  int id{};  // the group
  int awardType{}, templateId{}, count{1};
  int weight{};
  Award award() const { return {static_cast<EResourceType>(awardType), templateId, double(count)}; }
  FIELDS(id, awardType, templateId, count, weight)
};
struct IdleRandoms : Table<IdleRandomRow> {
  using Table::Table;
  std::vector<const IdleRandomRow*> getRecords(int group) const;  // the best first
};
extern IdleRandoms mxIdleRandomTable;

// Where the levels of a chapter stand on its picture: from the left, and from the top of a page of 980.
struct IdleSceneRow {
  int id{};
  std::vector<int> position1, position2, position3, position4, position5;
  FIELDS(id, position1, position2, position3, position4, position5)
};
extern Table<IdleSceneRow> mxIdleSceneTable;

// Hints that heroes give while they fight.
struct IdleTalkRow {
  int id{};
  Text desc;
  FIELDS(id, desc)
};
struct IdleTalks : Table<IdleTalkRow> {
  using Table::Table;
  const IdleTalkRow* getRandomRecord() const;
};
extern IdleTalks mxIdleTalkTable;
