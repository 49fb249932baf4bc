#include "gamelogic/combat/result/balance_wnd.h"

#include "gamebase/game_state_machine.h"
#include "gamebase/mem_mgr.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/feature/bloody_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/grade/screens.h"
#include "gamelogic/mirage/screens.h"

qnBalanceWnd::qnBalanceWnd(std::string winName, const WndTraits& traits)
    : mxBaseWnd(std::move(winName), traits), scene_(mxCombatScene::create(at("scene"))) {
  button("btnReturn", [this] { onReturn(); });
  closeOutside(at("panel"), [this] { onReturn(); });
}

int qnBalanceWnd::combatType() { return g_CombatSystem->combatData.combatType; }

void qnBalanceWnd::onShow() {
  g_MainScene->hideCombatUI();
  scene_.load(g_CombatSystem->combatSceneId);
  g_MemMgr.testUnusedMem();
}

void qnBalanceWnd::onHide() {
  if (g_CombatSystem) g_CombatSystem->finish();
}

namespace {
// Whatever speed the battle had, what follows it has the ordinary one.
bool endsInVictory() {
  g_GameStateMachine->setTimeScale(1);
  return g_CombatSystem->combatData.result >= EBattleResult::Win1;
}
}  // namespace

void mxMainScene::showBalance() { endsInVictory() ? showBalanceWin() : showBalanceLose(); }
void mxMainScene::showMirageBalance() { endsInVictory() ? showMirageWinWnd() : showMirageLoseWnd(); }
void mxMainScene::showGradeResult() { endsInVictory() ? showGradeWin() : showGradeLose(); }
void mxMainScene::showBloodyBalance() {
  if (endsInVictory()) return showBloodyEffectWnd();
  g_GameData->BloodyBaseInfo->Shiel > 0 ? showBloodyLoseWnd() : showBloodyBalanceWnd();
}
