// What the sweeps of an elite stage, or of a trial boss, have brought.
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/sweep_wnd.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/trials/screens.h"

// One window serves elite stages and trial bosses alike. What differs, the cost of a run,
// `doubledAs` and the request for another sweep, comes in through refresh.
class qnForceEliteSweepWnd : public Wnd<qnForceEliteSweepWnd, qnSweepWnd> {
 public:
  void refresh(const std::vector<std::vector<Award>>& sweeps, int vigor, int doubledAs,
               std::function<void(int times)> sweep) {
    reveal(sweeps,
           {.batch = 5, .batchTitle = text(11717), .vigor = vigor, .doubledAs = doubledAs, .sweep = std::move(sweep)});
  }
};

void showEliteSweepWnd(int levelId, const std::vector<std::vector<Award>>& sweeps) {
  // The stage id is bound in already, so the window has just the number of sweeps to pass on.
  openWnd<qnForceEliteSweepWnd>(sweeps, kForceEliteBaseTable->constTili, EFuncType::ForceElite,
                                std::bind_front(GS_ForceElite_SaoDang_Req, levelId));
}
void showTrialBossSweepWnd(int bossId, int layer, const std::vector<std::vector<Award>>& sweeps) {
  // Here two ids are bound ahead of the count, and the cost is looked up for this boss, while
  // elite stages share one constant.
  openWnd<qnForceEliteSweepWnd>(sweeps, g_Self->kTrialBossHandler->getTrialBossCostTili(bossId), 0,
                                std::bind_front(GS_TrialBoss_SaoDang_Req, bossId, layer));
}
