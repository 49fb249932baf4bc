// The windows around the main window: rules, and functions that open.
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/rule_types.h"
#include "gamelogic/main/screens.h"
#include "tour.h"

TEST_F(Tour, City) {
  // The list opens from a button on the main window, so that window is shown first.
  const auto openList = [this] {
    showMain();
    tap("btnList/button");
  };
  visit({{"qnMainWnd city", [] { showMain(); }, {.seconds = 1.2}}, {"qnMainWnd list", openList}});
}

TEST_F(Tour, Hub) {
  // Level, experience and the functions already awarded are fixed before the visit, so the
  // function windows start from a known state.
  change(R"({"data": {"RoleBaseInfo": {"Level": 7}, "RoleCommonInfo": {"RoleExp": 20},
                      "FuncAwardInfo": {"FuncList": [54, 95, 53]}}})");
  // Takes the function's id and looks up its row only when the stop runs.
  const auto announce = [](int func) { return [func] { showNewFuncWnd(mxFunctionUnlockTable.getRecord(func)); }; };
  visit({{"qnRuleCommonWnd", [] { showRuleWnd(RuleType_Bgz); }},
         {"qnRuleCommonWnd long", [] { showRuleStringWnd(text(12002) + text(11859) + text(11769) + text(11854)); }},
         {"qnRuleGemWnd", [] { showRuleGemWnd(); }},
         {"qnSkipWnd", [] { showSkipWnd(kIgnored); }},
         {"qnNewFuncWnd", announce(EFuncType::Arena), {.seconds = 2.2}},
         {"qnNewFuncWnd ahead", announce(EFuncType::FormationSkill), {.seconds = 2.2}},
         {"qnNewFuncListWnd", [] { showNewFuncListWnd(); }}});
}
