/*
 * Holds the shared course of the result windows and picks which of them to show. Showing one
 * clears the battle's interface and loads its ground; hiding one finishes the battle and then
 * calls onOver. The show functions all pass through endsInVictory, which also sets the time scale
 * back.
 */
#include "gamelogic/combat/result/balance_wnd.h"

#include "engine/stage.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/contests/bloody_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/grade/screens.h"
#include "gamelogic/mirage/screens.h"
#include "gamelogic/team/battle_modes.h"

qnBalanceWnd::qnBalanceWnd(std::string winName, const WndTraits& traits)
    : mxBaseWnd(std::move(winName), traits), scene_(mxCombatScene::create(at("scene"))) {
  button("btnReturn", [this] { onReturn(); });
  closeOutside(at("panel"));
}

int qnBalanceWnd::combatType() { return g_CombatSystem->combatData.combatType; }

void qnBalanceWnd::onShow() {
  stage().announce(Arrival::Unasked);  // who goes on touching cards while the last enemy falls must see how it ended
  hideCombatUI();
  scene_.load(g_CombatSystem->combatSceneId);
  // Remembered now, because the window of the mode may be closed before leave asks.
  cameFromHome_ = isHomeShown(combatType());
}

void qnBalanceWnd::leave() {
  // Opened again just if it was there at the start and is gone now.
  if (cameFromHome_ && !isHomeShown(combatType())) goHome(combatType(), g_CombatSystem->combatData.stage());
  hide();  // last: what is told now stands above all
}

void qnBalanceWnd::onHide() {
  if (!g_CombatSystem) return;
  // Comes before onOver, so what a window does there finds the battle finished.
  g_CombatSystem->finish();
  onOver();
}

namespace {
// Whatever speed the battle had, what follows it has the ordinary one.
bool endsInVictory() {
  g_GameStateMachine->setTimeScale(1);
  return g_CombatSystem->combatData.result >= EBattleResult::Win1;
}
}  // namespace

void hideBalance() {
  // A copy, so hiding windows doesn't disturb the list that the loop walks.
  const auto all = g_Windows.shown();
  for (const auto& wnd : all)
    if (dynamic_cast<qnBalanceWnd*>(wnd.get()) || wnd->winName() == "qnBloodyBalanceWnd") wnd->hide();
}
void showBalance() { endsInVictory() ? showBalanceWin() : showBalanceLose(); }
void showMirageBalance() { endsInVictory() ? showMirageWinWnd() : showMirageLoseWnd(); }
void showGradeResult() { endsInVictory() ? showGradeWin() : showGradeLose(); }
void showBloodyBalance() {
  if (endsInVictory()) return showBloodyEffectWnd();
  // A defeat with some Shiel left gets the window of a loss; at 0 the other one follows.
  g_GameData->BloodyBaseInfo->Shiel > 0 ? showBloodyLoseWnd() : showBloodyBalanceWnd();
}
