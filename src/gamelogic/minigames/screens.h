// The screens of the merge puzzle and the claw machine.
#pragma once
#include <string>
#include <vector>

struct CatcherToken;
struct RankDetail;

// ---- The merge puzzle
void showFusionEnterWnd();
void showFusionWnd();  // with the saved board, or a new one
void showFusionAwardWnd();
void showFusionRankWnd(const std::vector<RankDetail>& ranking);

// ---- The claw machine
void showOperateTimeCatcherWnd(const std::string& uuid);
void showTimeCatcherAwardWnd(const std::vector<CatcherToken>& drops);
