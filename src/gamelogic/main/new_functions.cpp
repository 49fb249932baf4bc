#include "gamelogic/main/new_functions.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/guide.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/player_key.h"
#include "gamelogic/main/screens.h"

namespace {
constexpr const char *kWaiting = "1", *kAnnounced = "0";
constexpr int kQuickLevels = 15;  // below it one fight may bring up to three levels
constexpr int kGuidedLevels = 5;  // up to it the tutorial is not interrupted

std::string keyOf(const FunctionRow& func) { return playerKey("_newfun_", func.id); }
}  // namespace

void NewFunctions::readLocalWaitFunShowList() {
  *this = {};
  for (const FunctionRow& func : mxFunctionUnlockTable.records)
    if (getConfigValue(keyOf(func)) == kWaiting) waiting_.push_back(&func);
  std::ranges::sort(waiting_, {}, &FunctionRow::id);
}

void NewFunctions::pushHomeFunShow(const FunctionRow& func) {
  if (getConfigValue(keyOf(func)) == kAnnounced || contains(waiting_, &func)) return;
  waiting_.push_back(&func);
  setConfigValue(keyOf(func), kWaiting);
}

void NewFunctions::popHomeFunShow(const FunctionRow& func) {
  setConfigValue(keyOf(func), kAnnounced);
  std::erase(waiting_, &func);
}

void NewFunctions::checkNewLevel() {
  const int reached = g_Self->getLevel();
  for (int level = reached < kQuickLevels ? reached - 2 : reached; level <= reached; ++level) announce(level);
}

void NewFunctions::announce(int level) {
  const FunctionRow* const func = mxFunctionUnlockTable.getCurNewFunction(level);
  if (!func) return;
  if (func->showTime == EFunShowTime::Home ? !g_MainScene->isAtHome() : g_Windows.isShown("qnShowLevelUpWnd"))
    pushHomeFunShow(*func);
  else
    showNewFuncWnd(func, true);
}

void NewFunctions::update() {
  const bool isAtHome = g_MainScene->isAtHome();
  if (std::exchange(wasAtHome_, isAtHome) || !isAtHome) return;
  if (g_Guide->isGuiding() && g_Self->getLevel() <= kGuidedLevels) return;
  for (const FunctionRow* const func : std::vector(waiting_)) {
    // Taken from the list, or on another device.
    if (g_Self->isFuncAwardGetted(func->id)) {
      popHomeFunShow(*func);
      continue;
    }
    // Not open after all, or not yet: it can't be taken, and would come again for ever.
    if (mxFunHelper.isLockNoTip(func->id)) continue;
    showNewFuncWnd(func, true);
    wasAtHome_ = g_MainScene->isAtHome();
    return;
  }
}
