/*
 * Loads the tables of the idle fight and finds levels, drops and hints in them. Level ids are made
 * of chapter and place, so the level before follows from arithmetic, while the one after is
 * searched for in the sorted ids. The loaders also register awards under the idle way of getting
 * goods.
 */
#include "gamecore/modes/idle_tables.h"

#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/resource_view.h"
#include "gamecore/hero/hero_table.h"

BaseTable<IdleBase> kIdleBaseTable{"config/idle/qn_idleBaseJson"};
IdleChapters mxIdleChapterTable{"config/idle/qn_idleChapterCsv",
                                source<EItemGetWayType::GetWay_Idle, &IdleChapterRow::awardList>};
IdleLevels mxIdleLevelTable{"config/idle/qn_idleLevelCsv", by<&IdleLevelRow::id>,
                            source<EItemGetWayType::GetWay_Idle, &IdleLevelRow::awardList>};
NpcTeams mxIdleNpcTable{"config/idle/qn_idleNpcCsv", by<&NpcTeamRow::id>};
IdleRandoms mxIdleRandomTable{"config/idle/qn_idleRandomCsv", by<&IdleRandomRow::id>,
                              [](std::vector<IdleRandomRow>& rows) {
                                // The award is put together from several columns, so each row is
                                // registered by hand.
                                for (const IdleRandomRow& row : rows)
                                  addSource(EItemGetWayType::GetWay_Idle, row.award());
                              }};
Table<IdleSceneRow> mxIdleSceneTable{"config/idle/qn_idleSceneCsv", fallback(1)};
IdleTalks mxIdleTalkTable{"config/idle/qn_idleTalkCsv", fallback(1)};

const IdleChapterRow* IdleChapters::getNextQualityRecord(int chapter) const {
  const IdleChapterRow* now = getRecord(chapter);
  // An unknown chapter counts as quality 0, so the first row above 0 is the answer.
  const int quality = now ? now->quality : 0;
  return findIf(records, [&](const IdleChapterRow& row) { return row.quality > quality; });
}

static constexpr int kLevels = 5;  // of a chapter
// Level 2 of chapter 3 is 3002.
static constexpr int idOf(int chapter, int index) { return chapter * 1000 + index; }

const IdleLevelRow* IdleLevels::getRecordByChapterAndIndex(int chapter, int index) const {
  return getRecord(idOf(chapter, index));
}

const IdleLevelRow* IdleLevels::getLastRecord(int id) const {
  const IdleLevelRow* level = getRecord(id);
  if (!level || id == 0) return nullptr;
  // 3002 leads to 3001, 3001 to 2005, and 1001 to level 0, which has none before it.
  if (level->index > 1) return getRecord(id - 1);
  return getRecord(level->chapterId == 1 ? 0 : idOf(level->chapterId - 1, kLevels));
}

int IdleLevels::getNextId(int id) const {
  // The records must be in rising order of id. The search steps over the gap between chapters,
  // from 1005 to 2001.
  const auto next = std::ranges::upper_bound(records, id, {}, &IdleLevelRow::id);
  return next == records.end() ? id : next->id;
}

int IdleLevels::getPassChapterId(int id) const {
  const IdleLevelRow* level = getRecord(id);
  // 3004 gives 2, as chapter 3 still lacks its fifth level; 3005 gives 3.
  return level ? std::max(level->chapterId - (level->index < kLevels), 0) : 0;
}

// Heroes before all things.
static int qualityOf(const IdleRandomRow& row) {
  if (row.awardType == EResourceType::Money) return 0;
  if (row.awardType == EResourceType::Hero || row.awardType == EResourceType::HeroFrag)
    return EQuality::Max + mxHeroTable.getHeroRarity(row.templateId);
  return resourceView(row.awardType, row.templateId).quality;
}

std::vector<const IdleRandomRow*> IdleRandoms::getRecords(int group) const {
  std::vector<const IdleRandomRow*> rows;
  // The base class must be named here, or the method would call itself.
  for (const IdleRandomRow& row : Table::getRecords(group)) rows.push_back(&row);
  // Rows of equal quality keep the order of the table.
  std::ranges::stable_sort(rows, std::greater(), [](const IdleRandomRow* row) { return qualityOf(*row); });
  return rows;
}

const IdleTalkRow* IdleTalks::getRandomRecord() const {
  // The number drawn is used as an id, not as a position, so the ids have to run from 1 without
  // gaps.
  return getRecord(commonRandom().range(1, static_cast<int>(records.size())));
}
