/*
 * Asks the player what to do about a saved game that can't be opened. ask chooses the words by the
 * cause of the fault, and the offers also by whether a sound copy exists. A chosen remedy goes
 * through openAfter together with open_; success leads to the login, while a new fault replaces
 * the old one and the question is put again.
 */
#include "gamemain/saved_game_state.h"

#include "engine/log.h"
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/login/login_scene.h"
#include "practice/calendar.h"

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
    case StoreFault::NoRoom:
      return text(13013);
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

void SavedGameState::onExit() { endGateScene(); }

void SavedGameState::ask() {
  // Called only in the branches where a sound copy exists, since it needs that copy's time.
  const auto offer = [this] { return text(13003, SprintfYYYYMMDD(dayOf(copyTime(fault_.file)) * kSecondsPerDay, 0)); };
  const std::string reason = reasonOf(fault_), quit = text(13007);
  const auto replaceBy = [this](void (*mend)(const std::string& file)) { return [this, mend] { openAfter(mend); }; };
  // While the game isn't lost, nothing that would replace it is offered; the player can only quit.
  if (!fault_.isLost()) {
    showMessageBoxWnd(reason, {}, quit).setHideCallback(exitGame);  // however it is closed
  } else if (!hasSoundCopy(fault_.file)) {
    showMessageNewBoxWnd(reason, text(13004), replaceBy(beginAnew), text(13006), exitGame, quit);
  } else if (fault_.cause == StoreFault::Damaged) {
    showMessageNewBoxWnd(reason, offer(), replaceBy(returnToCopy), text(13005), exitGame, quit);
  } else {  // he may have removed it himself
    showMessageNewBoxWnd(reason, offer(), replaceBy(returnToCopy), text(13005), replaceBy(beginAnew), text(13006));
  }
}

void SavedGameState::openAfter(void (*mend)(const std::string& file)) {
  try {
    ::openAfter(fault_, mend, open_);
    g_GameStateMachine->SetState(GameState_Login);
  } catch (const StoreFault& fault) {
    warn(fault.what());
    // The new fault may have another cause, and ask then makes other offers.
    fault_ = fault;
    ask();
  }
}
