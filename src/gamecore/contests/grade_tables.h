// The grade race: a ladder climbed by score, month after month.
#pragma once
#include "gamebase/table.h"
#include "gamecore/events/month_awards.h"

struct GradeBase {
  struct Score {
    int gradeWin{}, gradeFail{};
    int upgradeWin{}, upgradeFail{};  // of fights for promotion
    int victory3{};                   // on top for the third win in a row
    FIELDS(gradeWin, gradeFail, upgradeWin, upgradeFail, victory3)
  } score;
  struct Random {
    int initNum{}, recover{};
    FIELDS(initNum, recover)
  } random;
  struct Select {
    int initNum{}, buyCost{};
    FIELDS(initNum, buyCost)
  } select;
  struct Upgrade {
    int buffCost{};
    std::vector<int> buffList;
    FIELDS(buffCost, buffList)
  } upgrade;
  FIELDS(score, random, select, upgrade)
};
extern BaseTable<GradeBase> kGradeBaseTable;

struct GradeRow {
  int id{};
  Text name;
  int score{};     // that reaches it
  int star{};      // within its tier
  int bigGrade{};  // above 0: the last one of its tier
  int quality{};
  std::string icon, spine, spine2;
  std::vector<Award> settleAward;
  FIELDS(id, name, score, star, bigGrade, quality, icon, spine, spine2, settleAward)
};
struct Grades : Table<GradeRow> {
  using Table::Table;
  std::string getNameById(int id) const;  // empty for no grade
  int getScoreById(int id) const;         // 0 for no grade
  bool isBigGrade(int id) const;
};
void addGradeSources(std::vector<GradeRow>& rows);
extern Grades mxGradeTable;

// For reaching a grade within the month.
struct GradeTargetAwardRow : MonthAwards<std::vector<Award>> {
  int id{};
  int reward{};  // above 0: a big target
  FIELDS_OF(MonthAwards, id, reward)
};
struct GradeTargetAwards : Table<GradeTargetAwardRow> {
  using Table::Table;
  std::span<const Award> getAwardList(int id, int month) const;
  int getBigGradeId(int id) const;  // the next big target above a grade; the top of the ladder after the last
};
void addGradeTargetSources(std::vector<GradeTargetAwardRow>& rows);
extern GradeTargetAwards mxGradeTargetAwardTable;
