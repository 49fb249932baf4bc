/*
 * Works out where a player stands on the idle road and what he may collect, from the last level
 * beaten, his own level and the time. The base is current(): isChapterPass reads the next level
 * from it, and the award checks build on that.
 */
#include "gamecore/modes/idle_progress.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/known_row.h"
#include "gamecore/goods/price_list.h"
#include "gamecore/modes/idle_tables.h"

IdleLevel IdleProgress::current() const {
  const IdleLevelRow* const beaten = mxIdleLevelTable.getRecord(info.LevelId);
  if (!beaten) warnOnce("the idle level " + numText(info.LevelId) + " was not found");
  const IdleLevelRow& next = beaten ? knownRow(mxIdleLevelTable.getRecord(mxIdleLevelTable.getNextId(beaten->id)))
                                    : mxIdleLevelTable.records.back();
  // getNextId gives the same id back after the last level, so an unchanged row means that the road
  // is done.
  if (!beaten || &next == beaten) return {next.id, next.chapterId, true, true};

  const IdleChapterRow* const chapter = mxIdleChapterTable.getRecord(next.chapterId);
  // Only the first level of a chapter can be closed. After 1005, with chapter 2 asking for level
  // 20, a player of level 15 gets level 2001 but still chapter 1.
  const bool open = beaten->id == 0 || next.index > 1 || (chapter && chapter->roleLvl <= playerLevel);
  return {next.id, open ? next.chapterId : beaten->chapterId, open};
}

bool IdleProgress::isChapterPass(int chapter) const {
  const IdleLevel next = current();
  // With 3001 next, chapters 1 and 2 are passed. When all is won, the next level stays in the last
  // chapter, so allPassed adds one to count that chapter too.
  return chapter < next.level / 1000 + next.allPassed;
}

int IdleProgress::getFirstAwardState(int chapter) const {
  const auto known = findIn(info.ChapterList, chapter, &IdleChapterState::ChapterId);
  // An entry in the record goes before what the levels say, or a taken award would look earned
  // again.
  if (known) return known->PassAward;
  return isChapterPass(chapter) ? ECommonState::YES : ECommonState::NO;
}

bool IdleProgress::hasFirstAwardNotify() const {
  return std::ranges::any_of(mxIdleChapterTable.records, [this](const IdleChapterRow& chapter) {
    return getFirstAwardState(chapter.id) == ECommonState::YES;
  });
}

double IdleProgress::gainTime() const {
  return info.LevelId == 0 ? 0 : std::clamp(now - info.GainInfo.GainTm, 0., kMostGainTime);
}

// Before the first win it shows what is to come.
int IdleProgress::chestStage() const {
  const double time = gainTime();
  // Each mark that is reached adds one: two hours pass 720 and 3600 seconds, which gives 3.
  return info.LevelId == 0 ? 4 : 1 + (time >= kLeastToLook) + (time >= 3600) + (time >= 4 * 3600);
}

int IdleProgress::fastGainPrice() const { return stepPrice(kIdleBaseTable->fastGain.cost, info.FastGain + 1); }
