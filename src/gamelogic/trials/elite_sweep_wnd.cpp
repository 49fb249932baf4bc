// What the sweeps of an elite stage, or of a trial boss, have brought.
#include "gamecore/feature/force_elite_handler.h"
#include "gamecore/feature/force_elite_tables.h"
#include "gamecore/feature/trial_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/sweep_wnd.h"
#include "gamelogic/messages/msg_force.h"
#include "gamelogic/messages/msg_trial.h"
#include "gamelogic/trials/screens.h"

class qnForceEliteSweepWnd : public Wnd<qnForceEliteSweepWnd, qnSweepWnd> {
 public:
  void refresh(const std::vector<std::vector<Award>>& sweeps, bool isTrialBoss) {
    reveal(sweeps, isTrialBoss ? ofTrialBoss() : ofElite());
  }

 private:
  static Mode ofElite() {
    return {.batch = 5,
            .batchTitle = text(11717),
            .vigor = kForceEliteBaseTable->constTili,
            .doubledAs = EFuncType::ForceElite,
            .sweep = [](int runs) { GS_ForceElite_SaoDang_Req(g_Self->kForceEliteHandler->curSaoDangId, runs); }};
  }

  static Mode ofTrialBoss() {
    const mxTrialBossHandler& bosses = *g_Self->kTrialBossHandler;
    return {.batch = 5,
            .batchTitle = text(11717),
            .vigor = bosses.getTrialBossCostTili(bosses.lastBossId),
            .doubledAs = 0,
            .sweep = std::bind_front(GS_TrialBoss_SaoDang_Req, bosses.lastBossId, bosses.lastLevel)};
  }
};

void showEliteSweepWnd(const std::vector<std::vector<Award>>& sweeps, bool isTrialBoss) {
  openWnd<qnForceEliteSweepWnd>(sweeps, isTrialBoss);
}
