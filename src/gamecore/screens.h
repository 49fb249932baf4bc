// The screens that the player's model opens. The main scene answers; as long as there is none, nothing is shown.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "gamebase/award.h"

class Screens {
 public:
  using Then = std::function<void()>;  // runs when the window closes
  virtual ~Screens() = default;

  virtual void showFightPowerUpWnd() {}
  virtual bool checkShowLevelUpWnd() { return false; }
  virtual void showVipLevelUpWnd(int /*oldVipLevel*/) {}

  virtual void showAwardWnd(const std::vector<Award>& /*awards*/) {}
  virtual void showAwardMuchWnd(const std::vector<Award>& /*awards*/) {}
  virtual void showBarGetHeroCardWnd(const std::vector<Award>& /*heroes*/, Then then) { then(); }
  virtual void showBarGetNewHeroWnd(const std::vector<Award>& /*heroes*/, Then then) { then(); }
  virtual void showNewEquipWnd(const std::vector<int>& /*equipTids*/, Then then) { then(); }

  virtual bool isShown(std::string_view /*window*/) const { return false; }
};

inline Screens g_NoScreens;
inline Screens* g_Screens = &g_NoScreens;
