/*
 * Finds the window that belongs to a combat type, tells whether it is shown and takes the player
 * back to it. Both public functions rely on homeOf(), and a type without a row has no home: it is
 * never shown, and going there does nothing.
 */
#include "gamelogic/team/mode_home.h"

#include "gamebase/base_wnd.h"
#include "gamecore/combat/combat_define.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/bosses/screens.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/doors/screens.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/mirage/screens.h"
#include "gamelogic/trials/screens.h"

namespace {
// The window's name serves to ask whether it is shown, while open brings it up; the two must mean
// the same window.
struct ModeHome {
  int first, last;  // combat types
  std::string_view window;
  void (*open)(int stage);
  std::string_view detail{};  // of one opponent there: it may no longer hold
};
// Types that differ only in their opponent share a row, as the four trials do. Only the campaign's
// row uses the stage.
constexpr ModeHome homes[] = {
    {COMBAT_TYPE_FORCE, COMBAT_TYPE_FORCE, "qnForceLevelWnd", [](int stage) { showForceLevelWnd(stage / 10'000); }},
    {COMBAT_TYPE_FORCEELITE, COMBAT_TYPE_FORCEELITE, "qnForceEliteWnd", [](int) { showForceEliteWnd(); }},
    {COMBAT_TYPE_IDLE, COMBAT_TYPE_IDLE, "qnIdleForceWnd", [](int) { showIdleForceWnd(); }},
    {COMBAT_TYPE_ARENA, COMBAT_TYPE_ARENA, "qnArenaWnd", [](int) { showArenaWnd(); }},
    {COMBAT_TYPE_FRIEND, COMBAT_TYPE_FRIEND, "qnFriendWnd", [](int) { showFriendWnd(); }},
    {COMBAT_TYPE_BGZ, COMBAT_TYPE_BGZ, "qnBgzWnd", [](int) { showBgzWnd(); }},
    {COMBAT_TYPE_PATA, COMBAT_TYPE_PATA, "qnPataWnd", [](int) { showPataWnd(); }},
    {COMBAT_TYPE_TRIAL1, COMBAT_TYPE_TRIAL4, "qnTrialWnd", [](int) { showTrialWnd(); }, "qnTrialDetailWnd"},
    {COMBAT_TYPE_TRIALBOSS1, COMBAT_TYPE_TRIALBOSS3, "qnTrialBossWnd", [](int) { showTrialBossWnd(); },
     "qnTrialBossDetailWnd"},
    {COMBAT_TYPE_WORLDBOSS, COMBAT_TYPE_WORLDBOSS, "qnWorldBossWnd", [](int) { showWorldBossWnd(); }},
    {COMBAT_TYPE_LEGIONBOSS, COMBAT_TYPE_LEGIONBOSS, "qnLegionBossWnd", [](int) { showLegionBossWnd(); }},
    {COMBAT_TYPE_MIRAGE, COMBAT_TYPE_MIRAGE, "qnMirageWnd", [](int) { showMirageWnd(); }},
};

// Both ends of a range count, and null means that no row takes in the type.
const ModeHome* homeOf(int combatType) {
  const auto home = std::ranges::find_if(
      homes, [=](const ModeHome& one) { return combatType >= one.first && combatType <= one.last; });
  return home == std::end(homes) ? nullptr : home;
}
}  // namespace

bool isHomeShown(int combatType) {
  const ModeHome* const home = homeOf(combatType);
  // The null check has to stay in front, as it keeps the name from being read without a row.
  return home && g_Windows.isShown(home->window);
}

void goHome(int combatType, int stage) {
  const ModeHome* const home = homeOf(combatType);
  if (!home) return;
  // The detail window goes before the home is opened, so that an outdated opponent is not left on
  // view.
  g_Windows.hide(home->detail);
  home->open(stage);
}
