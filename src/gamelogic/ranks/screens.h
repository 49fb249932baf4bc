// The screens of the rankings. Kinds are ERankType; each screen shows what its answer has brought.
#pragma once
#include <vector>

struct ReachAward;

void showRankWnd();
void showRankListWnd(int kind);
void showRankAwardWnd(int kind, const std::vector<ReachAward>& awards);
