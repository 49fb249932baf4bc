/*
 * Pairs a condition already worked out with what to do when it fails, then runs either the action
 * or the first failing check's refusal. The builders here make the Checks; attempt() takes them in
 * the order given.
 */
#include "gamelogic/common/attempt.h"

#include <algorithm>

#include "gamebase/award.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
void showWayTo(const Award& lacking) {
  if (lacking.type == EResourceType::Money && lacking.id == EMoneyType::Diamond)
    return showUnDiamondBoxWnd([] { showVipWnd(); });
  showGetWayWnd(lacking.type, lacking.id, lacking.count);
}
}  // namespace

Check need(bool holds, int toast) { return need(holds, getStringTable(toast)); }
Check need(bool holds, std::string toast) {
  return {holds, [toast = std::move(toast)] { g_Bubble.bubbleInfo(toast); }};
}

Check unlocked(int func) {
  return {!mxFunHelper.isLockNoTip(func), [func] { mxFunHelper.isLockAndTip(func); }};
}

Check afford(const std::vector<Award>& costs) {
  // Merged first, so that two costs of 30 and 40 of one item ask for 70 together; 50 in hand would
  // pass each by itself.
  for (const Award& cost : mergeAwards(costs))
    if (!g_Self->kDataChange->owns({cost})) return {false, [cost] { showWayTo(cost); }};
  return {true, {}};
}
Check afford(const std::vector<Award>& costs, int toast) { return need(afford(costs).holds, toast); }
Check affordDiamonds(double price) { return afford({diamonds(price)}); }

bool attempt(std::initializer_list<Check> checks, const std::function<void()>& act) {
  const Check* const failed = std::ranges::find(checks, false, &Check::holds);
  const bool allHold = failed == checks.end();
  // Either function may be empty, as `act` is by default, and calling an empty std::function
  // throws.
  if (const auto& then = allHold ? act : failed->refuse) then();
  return allHold;
}
