// The way of a light that runs round a ring of cells, numbered from 1, until it stops on what has been won.
#pragma once
#include <vector>

// From where it last stopped to the top, a whole lap, and on to `stop`.
std::vector<int> lightRun(int from, int top, int stop);
// For each stop the cells that lead to it. The first is reached as above; to stop where it stands takes a lap.
std::vector<std::vector<int>> lightRuns(int from, int top, const std::vector<int>& stops);
