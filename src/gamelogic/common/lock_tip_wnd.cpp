// What a feature is, and what opens it.
#include "gamebase/base_wnd.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamelogic/common/screens.h"

// One window for both callers below, which differ only in where the three texts come from.
class qnLockTipWnd : public Wnd<qnLockTipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "locktip", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(const std::string& feature, const std::string& about, const std::string& condition) {
    at<Label>("lbTitle").setText(feature);
    at<Label>("lbDesc").setText(about);
    // An empty condition hides this part, so that the lead-in text 10455 needn't stand there
    // alone.
    at("condition").visible = !condition.empty();
    at<Label>("lbCondition").setText(text(10455) + condition);
  }
};

void showLockTipWnd(EFuncType func) {
  // A function without a row in the unlock table opens nothing.
  if (const FunctionRow* const row = mxFunctionUnlockTable.getRecord(func))
    openWnd<qnLockTipWnd>(row->name, row->functionDesc, mxFunctionUnlockTable.getUnlockDesc(func));
}
// Here the texts are fixed and the level comes from kZhlBaseTable, the same value that openUpgrade
// compares with.
void showUpgradeLockTipWnd() {
  openWnd<qnLockTipWnd>(text(11106), text(11325), text(11245, kZhlBaseTable->roleLevel.openLevel));
}
