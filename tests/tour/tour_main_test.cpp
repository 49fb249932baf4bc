// The windows around the main window: rules, and functions that open.
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/rule_types.h"
#include "gamelogic/main/screens.h"
#include "tour.h"

TEST_F(Tour, City) {
  const auto openList = [this] {
    showMain();
    tap("btnList/button");
  };
  visit({{"qnMainWnd city", [] { showMain(); }, {.seconds = 1.2}}, {"qnMainWnd list", openList}});
}

TEST_F(Tour, Hub) {
  change(R"({"data": {"RoleBaseInfo": {"Level": 7}, "RoleCommonInfo": {"RoleExp": 20},
                      "FuncAwardInfo": {"FuncList": [54, 95, 53]}}})");
  const auto announce = [](int func) { return [func] { showNewFuncWnd(mxFunctionUnlockTable.getRecord(func)); }; };
  visit({{"qnRuleCommonWnd", [] { showRuleWnd(RuleType_Bgz); }},
         {"qnRuleCommonWnd long", [] { showRuleStringWnd(text(12002) + text(11859) + text(11769) + text(11854)); }},
         {"qnRuleGemWnd", [] { showRuleGemWnd(); }},
         {"qnSkipWnd", [] { showSkipWnd(kIgnored); }},
         {"qnNewFuncWnd", announce(EFuncType::Arena), {.seconds = 2.2}},
         {"qnNewFuncWnd ahead", announce(EFuncType::FormationSkill), {.seconds = 2.2}},
         {"qnNewFuncListWnd", [] { showNewFuncListWnd(); }}});
}

// It names what the level opens, and what the next one does.
TEST_F(Tour, EveryLevelUpCanBeRead) {
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
    setLanguageConfig(language);
    g_Windows.freeAllExistWin();
    for (int level = 2; level <= 80; ++level) {
      g_GameData.edit().RoleBaseInfo.edit().Level = level;
      checkShowLevelUpWnd();
      for (const std::string& fault : proofread(*g_Windows.findExistWin("qnShowLevelUpWnd")))
        ADD_FAILURE() << getLanguageKey() << ", level " << level << ": " << fault;
    }
  }
}
