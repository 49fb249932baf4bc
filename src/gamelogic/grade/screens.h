// The screens of the grade race.
#pragma once
#include <vector>

struct GradeLogEntry;
struct UpgradeInfo;

void showGradeWnd();
void showGradeSubjectWnd();  // in its place, while the award of the last season waits
void showGradeFirstWnd();
void showGradeFormationWnd();
void showGradeLogWnd(const std::vector<GradeLogEntry>& log);
void showGradeAwardWnd();
void showGradeHistoryWnd();

// Before a fight.
void showGradeBuffWnd();
void showGradeMatchWnd(int kind);  // EGradeFightType

// After it. `kept`: a lost series has cost points, but not the grade.
void showGradeWin();
void showGradeLose(const UpgradeInfo* kept = nullptr);
void showGradeChangeWnd(const UpgradeInfo& outcome);
void showGradeChangeBigWnd(const UpgradeInfo& outcome);
