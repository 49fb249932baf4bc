/*
 * Each call goes through a fixed list of modes and starts at most one tutorial: the first whose
 * mode is unlocked, whose key is not set to 1, and which execFirstEntry accepts.
 */
#include "gamelogic/main/first_entry.h"

#include "engine/settings.h"
#include "gamebase/guide.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/player_key.h"
#include "gamelogic/main/main_page.h"

bool onTestExecGuide() {
  if (!knowsHisWay()) return false;
  if (g_Guide->isGuiding()) return true;
  for (const int func : {EFuncType::ForceElite, EFuncType::Arena, EFuncType::Bgz, EFuncType::TrialRoundKill,
                         EFuncType::Pata, EFuncType::Idle}) {
    const std::string key = playerKey("_guide_", func);
    if (!mxFunHelper.isLockNoTip(func) && toInt(getConfigValue(key)) != 1 && g_Guide->execFirstEntry(func)) return true;
  }
  return false;
}
