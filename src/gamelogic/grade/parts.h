// What several windows of the grade race show.
#pragma once
#include <string>

#include "gamecore/contests/grade_handler.h"

class Node;

mxGradeHandler& gradeRace();
const GradeRaceInfo& raceRecord();

std::string nameWithServer(const RoleBaseInfo& player);  // players of all servers meet here

// Rows of flags.
void showStreak(Node& marks, int wins);
void showSeries(Node& flags, const GradeFightInfo& fight);
// <grade_rise/>. Without a grade to go to, the first one stands alone.
void showGradeRise(Node& rise, int from, int to);
