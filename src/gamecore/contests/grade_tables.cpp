/*
 * Looks up the ladder of grades and its monthly target awards by id, with a plain fallback where
 * there is no record. The two source functions are handed to the table constructors; once the
 * version manager has the race open, they pass the award lists on under GetWay_Grade.
 */
#include "gamecore/contests/grade_tables.h"

#include "gamebase/version.h"

BaseTable<GradeBase> kGradeBaseTable{"config/crossRace/qn_gradeBaseJson"};
Grades mxGradeTable{"config/crossRace/qn_gradeCsv", addGradeSources};
GradeTargetAwards mxGradeTargetAwardTable{"config/crossRace/qn_gradeTargetAwardCsv", by<&GradeTargetAwardRow::id>,
                                          addGradeTargetSources};

std::string Grades::getNameById(int id) const {
  const GradeRow* grade = getRecord(id);
  return grade ? grade->name.str() : "";
}
int Grades::getScoreById(int id) const {
  const GradeRow* grade = getRecord(id);
  return grade ? grade->score : 0;
}
bool Grades::isBigGrade(int id) const {
  const GradeRow* grade = getRecord(id);
  return grade && grade->bigGrade > 0;
}

std::span<const Award> GradeTargetAwards::getAwardList(int id, int month) const {
  const GradeTargetAwardRow* target = getRecord(id);
  const std::vector<Award>* awards = target ? target->ofMonth(month) : nullptr;
  return awards ? std::span(*awards) : std::span<const Award>();
}

// Takes the first rewarded row whose id is strictly higher, so rows have to stand in ascending id
// order. With rewards at 3 and 6, grade 3 gives 6. Past the last one the row count of mxGradeTable
// serves as the top id, which holds while grades are numbered from 1 without gaps.
int GradeTargetAwards::getBigGradeId(int id) const {
  for (const GradeTargetAwardRow& target : records)
    if (target.id > id && target.reward > 0) return target.id;
  return static_cast<int>(mxGradeTable.records.size());
}

static constexpr EItemGetWayType kWay = EItemGetWayType::GetWay_Grade;

void addGradeSources(std::vector<GradeRow>& rows) {
  if (g_VersionMgr.isOpen_CrossGradeRace()) source<kWay, &GradeRow::settleAward>(rows);
}
void addGradeTargetSources(std::vector<GradeTargetAwardRow>& rows) {
  if (!g_VersionMgr.isOpen_CrossGradeRace()) return;
  for (const GradeTargetAwardRow& target : rows)
    for (int month = 1; month <= 12; ++month) addSource(kWay, *target.ofMonth(month));
}
