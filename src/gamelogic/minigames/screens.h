// The screens of the events that are played: those of this folder, of mine/ and of festivals/.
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

// ---- The endless mine, once its map has come
void showEndlessMineWnd();
void showEndlessMineTargeWnd();
void showEndlessMineExchangeWnd();

// ---- The claw machine
void showOperateTimeCatcherWnd(const std::string& uuid);
void showTimeCatcherAwardWnd(const std::vector<CatcherToken>& drops);

// ---- Draws
void showOperatePrayLanternWnd(const std::string& uuid);
void showPrayLanternWnd(const std::string& uuid);  // to choose the ultimate prize
void showPrayLanternPreviewWnd(const std::string& uuid);
void showOperateVipHeroWnd(const std::string& uuid);
void showVipHeroAwardWnd(const std::string& uuid);  // of the last draw

// ---- Events of one page
void showOperateScratchWnd(const std::string& uuid);
void showOperateCipherBoxWnd(const std::string& uuid);
void showOperateRedBagWnd(const std::string& uuid);
void showOperateDailyActiveWnd(const std::string& uuid);
void showOperateDoubleDropWnd(const std::string& uuid);
void showOperateLimitHeroWnd(const std::string& uuid);
void showOperateSuperCardWnd(const std::string& uuid);
