#include "gamemain/saved_game_state.h"

#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/login/login_scene.h"

namespace {
std::string reasonOf(const StoreFault& fault) {
  switch (fault.cause) {
    case StoreFault::Damaged:
      return text(13002);
    case StoreFault::Gone:
      return text(13012);
    case StoreFault::InUse:
      return text(13008);
    case StoreFault::FromLaterVersion:
      return text(13009);
    case StoreFault::NoAccess:
      return text(13010, fault.file);
    default:
      return text(13011, fault.what());
  }
}
}  // namespace

void SavedGameState::onEnter() {
  beginGateScene("mxLogoScene");
  ask();
}

void SavedGameState::onExit() {
  if (mxBaseWnd* const box = g_Windows.top()) box->setHideCallback({});
  endGateScene();
}

void SavedGameState::ask() {
  const std::string reason = reasonOf(fault_), goOn = text(13005), beginAnew = text(13006), quit = text(13007);
  const auto replace = [this] { openAfter(returnToCopy); };
  if (fault_.cause == StoreFault::Gone) {
    showMessageNewBoxWnd(
        reason, text(13003), replace, goOn, [this] { openAfter(removeCopy); }, beginAnew);
  } else if (fault_.cause == StoreFault::Damaged) {
    const bool isCopied = hasCopy(fault_.file);
    showMessageNewBoxWnd(reason, text(isCopied ? 13003 : 13004), replace, isCopied ? goOn : beginAnew, exitGame, quit);
  } else {
    showMessageBoxWnd(reason, {}, quit);
    g_Windows.top()->setHideCallback(exitGame);  // however it is closed
  }
}

void SavedGameState::openAfter(void (*mend)(const std::string& file)) {
  mend(fault_.file);
  try {
    open_();
    g_GameStateMachine->SetState(GameState_Login);
  } catch (const StoreFault& fault) {
    fault_ = fault;
    ask();
  }
}
