// The screens of events that are played on one page.
#pragma once
#include <string>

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
