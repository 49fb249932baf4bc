// What the sweeps of a stage of the campaign have brought.
#include "gamebase/text.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/campaign/sweep_wnd.h"

// The inherited reveal does the showing; this class only supplies the campaign's stamina price,
// titles and request.
class qnForceSweepWnd : public Wnd<qnForceSweepWnd, qnSweepWnd> {
 public:
  void refresh(int levelId, const std::vector<std::vector<Award>>& sweeps) {
    // The stage id is captured by value, because the sweep callback may run after refresh has
    // returned. It receives the number of sweeps as its argument.
    reveal(sweeps, {.batch = 10,
                    .batchTitle = getLayoutTextTable("扫荡十次"),
                    .vigor = FORCE_TILI,
                    .doubledAs = EFuncType::Force,
                    .sweep = [levelId](int times) { GS_Force_SaoDang_Req(levelId, times); }});
  }
};

void showLevelSweepWnd(int levelId, const std::vector<std::vector<Award>>& sweeps) {
  openWnd<qnForceSweepWnd>(levelId, sweeps);
}
