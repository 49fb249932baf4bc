// The window in which every battle is watched and steered.
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/music_state.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"

namespace {
class mxCombatWnd : public Wnd<mxCombatWnd> {
 public:
  static constexpr WndTraits traits{.full = true};
  void onFrameUpdate(float dt) override { g_CombatSystem->update(dt); }
  void onBackspace() override {}
  void hideUI() {}

 private:
  void onShow() override { g_MusicState.randomCombatMusic(); }
  void onHide() override { g_GameStateMachine->setTimeScale(1); }
};
}  // namespace

void mxMainScene::showCombat() { openWnd<mxCombatWnd>(); }

void mxMainScene::hideCombatUI() {
  if (auto* const wnd = findWnd<mxCombatWnd>()) wnd->hideUI();
}
