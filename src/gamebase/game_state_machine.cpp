/*
 * Runs the client's frames and moves it between its top states. SetState only notes a wish; update
 * carries it out after the frame starts and before the running state's own update, and the
 * services, memory upkeep and back key follow. As switchState sets current_ last, getCurrStateId
 * still names the old state during both onExit and onEnter.
 */
#include "gamebase/game_state_machine.h"

#include <utility>

#include "engine/app.h"
#include "engine/clock.h"
#include "engine/guard.h"
#include "engine/log.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "gamebase/events.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/native.h"

mxGameStateMachine* g_GameStateMachine = nullptr;

mxGameStateMachine::mxGameStateMachine() : lastTime_(getGlobalTime()) {}

void mxGameStateMachine::RegisterState(int id, std::unique_ptr<GameState> state) {
  if (id > GameState_Invalid && id < GameState_Max && state) states_[size_t(id)] = std::move(state);
}

void mxGameStateMachine::SetState(GameStateId id) {
  if (id != current_) next_ = id;
}

// next_ is cleared after onExit has run, so a switch requested from within onExit is dropped too.
void mxGameStateMachine::leaveState() {
  if (GameState* const old = state(current_)) guarded([&] { old->onExit(); });
  current_ = next_ = GameState_Invalid;
}

void mxGameStateMachine::update() {
  updateGlobalTime();
  // A clock that steps back counts as no time. The pulses get the full time and the states a
  // capped one: after seven seconds away, the one-second and five-second pulses both fire, once
  // each.
  const double passed = std::max(0.0, getGlobalTime() - std::exchange(lastTime_, getGlobalTime()));
  for (Pulse* pulse : {&oneSecond_, &fiveSeconds_, &tenSeconds_}) pulse->step(float(passed));
  const auto dt = float(std::min(passed, kLongestLeap));  // a battle leaps no more than its figures do
  for (const auto& start : starts_) guarded(start);
  if (next_ > GameState_Invalid && next_ < GameState_Max && state(next_)) switchState();
  if (GameState* running = state(current_)) guarded([&] { running->onUpdate(dt); });
  for (const auto& service : services_) guarded([&] { service(dt); });
  g_MemMgr.update();
  // The key is deleted before the handler runs, so one press is handled once; without a handler it
  // is simply used up.
  if (!getStringValueByKey("click_back").empty()) {
    delStringValueByKey("click_back");
    if (backKey_) guarded(backKey_);
  }
}

void mxGameStateMachine::switchState() {
  GameState* const old = state(current_);
  GameState* const fresh = state(next_);
  if (old) guarded([&] { old->onExit(); });
  guarded([&] { fresh->onEnter(); });
  current_ = std::exchange(next_, GameState_Invalid);
  g_MemMgr.freeUnusedMem();
  stage().setTouchEnabled(true);
}

void mxGameStateMachine::setTimeScale(float scale) {
  scheduler().setTimeScale(scale);
  if (isFighting()) g_GameEventMgr.sendEvent(Event_Update_CombatSpeed);
}

float mxGameStateMachine::getTimeScale() const { return scheduler().timeScale(); }

void mxGameStateMachine::appDidEnterBackground() {
  echoInfo("appDidEnterBackground");
  if (current_ == GameState_Main) state(current_)->onEnterBackground();
}

void mxGameStateMachine::appWillEnterForeground() {
  echoInfo("appWillEnterForeground");
  if (current_ == GameState_Main) state(current_)->onEnterForeground();
}
