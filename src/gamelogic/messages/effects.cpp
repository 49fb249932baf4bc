/*
 * Carries out the effects of answers on the real client, each by one call to the bubble, window,
 * audio, game state or login code.
 */
#include "gamelogic/messages/effects.h"

#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamelogic/login/screens.h"

void Effects::toast(const std::string& text) { g_Bubble.bubbleInfo(text); }
void Effects::toastError(const std::string& text, int code) { g_Bubble.bubbleErrorCode(text, code); }
// The opener's name is not used here. SHOW captures its arguments by reference, so `show` has to
// run before this returns.
void Effects::open(std::string_view, const std::function<void()>& show) { show(); }
void Effects::hide(std::string_view window) { g_Windows.hide(window); }
bool Effects::isShown(std::string_view window) const { return g_Windows.isShown(window); }
void Effects::playSound(std::string_view path) { g_Audio.playSound(path); }
void Effects::setState(GameStateId state) { g_GameStateMachine->SetState(state); }
void Effects::enterGame() { onRoleReadyAck(); }
