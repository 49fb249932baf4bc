#include "engine/app.h"

#include <SDL.h>

#include <algorithm>
#include <memory>

#include "engine/audio.h"
#include "engine/canvas.h"
#include "engine/clock.h"
#include "engine/fingers.h"
#include "engine/guard.h"
#include "engine/renewal.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "engine/text_input.h"

namespace {
double frameInterval = 1.0 / 60;
bool isAway = false;
Fingers fingers;
constexpr SDL_FingerID kMouse = -1;  // it touches as a finger does
Vec2 pointer;                        // for the wheel, whose own place SDL gives in the measures of the window

// The window scales the frame; SDL gives mouse places in the frame's own measures, downwards.
Vec2 frameSpot(int x, int y) { return {float(x) - sideRoom(), frameSize().h - float(y)}; }
// Those of fingers are shares of what is seen.
Vec2 frameSpot(const SDL_TouchFingerEvent& finger) {
  return {finger.x * (frameSize().w + 2 * sideRoom()) - sideRoom(), (1 - finger.y) * frameSize().h};
}
// A slow frame hears of it late.
double whenMade(const SDL_Event& event) {
  return os_timenow() - std::max(0, Sint32(SDL_GetTicks() - event.common.timestamp)) / 1000.0;
}

std::optional<Key> editingKey(const SDL_Keysym& key) {
  if (key.sym == SDLK_v && (key.mod & (KMOD_CTRL | KMOD_GUI))) return Key::Paste;
  switch (key.sym) {
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    default:
      return std::nullopt;
  }
}

TextInput* inputInFocus() { return dynamic_cast<TextInput*>(stage().focus()); }

void keyDown(const SDL_Keysym& key, bool repeats, const AppHooks& hooks) {
  if (key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK) {
    if (hooks.backKey) hooks.backKey();
  } else if (key.sym == SDLK_TAB) {
    focusNextInput();
  } else if (const auto editing = editingKey(key); editing && !(repeats && editing == Key::Enter)) {
    // A held Enter ends one line, not all that follow.
    if (TextInput* const box = inputInFocus()) box->onKey(*editing);
  }
}

// Phones tell of it twice, as an app and as a window; desktops also call a window restored that was never away.
void setAway(bool away, const AppHooks& hooks) {
  if (std::exchange(isAway, away) == away) return;
  if (away) fingers.forget();
  pauseAudio(away);
  away ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
  if (const auto& notice = away ? hooks.enterBackground : hooks.enterForeground) notice();
}

void fingerEvent(const SDL_Event& event) {
  const SDL_TouchFingerEvent& finger = event.tfinger;
  // A touchpad moves the mouse.
  const SDL_TouchDeviceType device = SDL_GetTouchDeviceType(finger.touchId);
  if (device == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || device == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE) return;
  const Vec2 at = frameSpot(finger);
  const double when = whenMade(event);
  if (event.type == SDL_FINGERDOWN) return fingers.down(finger.fingerId, at, when);
  if (event.type == SDL_FINGERUP) return fingers.up(finger.fingerId, at, when);
  fingers.moved(finger.fingerId, at, when);
}

void handle(const SDL_Event& event, const AppHooks& hooks) {
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT)
        fingers.down(kMouse, frameSpot(event.button.x, event.button.y), whenMade(event));
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT)
        fingers.up(kMouse, frameSpot(event.button.x, event.button.y), whenMade(event));
      break;
    case SDL_MOUSEMOTION:
      pointer = frameSpot(event.motion.x, event.motion.y);
      fingers.moved(kMouse, pointer, whenMade(event));
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION:
      fingerEvent(event);
      break;
    case SDL_MOUSEWHEEL:
      stage().wheel(pointer, event.wheel.preciseY);
      break;
    case SDL_TEXTINPUT:
      if (TextInput* const box = inputInFocus()) box->onText(event.text.text);
      break;
    case SDL_TEXTEDITING:
      if (TextInput* const box = inputInFocus()) box->onComposing(event.edit.text);
      break;
    case SDL_TEXTEDITING_EXT: {
      const std::unique_ptr<char, decltype(&SDL_free)> text(event.editExt.text, &SDL_free);
      if (TextInput* const box = inputInFocus()) box->onComposing(text.get());
      break;
    }
    case SDL_KEYDOWN:
      keyDown(event.key.keysym, event.key.repeat != 0, hooks);
      break;
    case SDL_AUDIODEVICEADDED:
    case SDL_AUDIODEVICEREMOVED: {
      const bool isGone = event.type == SDL_AUDIODEVICEREMOVED;
      const bool isOthers = event.adevice.iscapture || (isGone && event.adevice.which == 0);  // not the one that plays
      if (!isOthers) changeAudioDevice(isGone);
      break;
    }
    case SDL_RENDER_DEVICE_RESET:
      renewCanvas();
      break;
    case SDL_APP_LOWMEMORY:
      if (hooks.lowMemory) hooks.lowMemory();
      break;
    case SDL_APP_WILLENTERBACKGROUND:
    case SDL_APP_DIDENTERFOREGROUND:
      setAway(event.type == SDL_APP_WILLENTERBACKGROUND, hooks);
      break;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) setAway(true, hooks);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_MAXIMIZED)
        setAway(false, hooks);
      break;
    default:
      break;
  }
}
}  // namespace

void setFrameInterval(double seconds) { frameInterval = seconds; }
double getFrameInterval() { return frameInterval; }

bool pumpInput(const AppHooks& hooks) {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) return false;
    guarded([&] { handle(event, hooks); });
  }
  return true;
}

void runFrame(const AppHooks& hooks, float seconds, bool drawn) {
  stage().passTime(seconds);
  if (hooks.frame) guarded(hooks.frame);
  scheduler().step(seconds);
  // Actions read the places that boxes give: a frame that nobody sees is laid out like any other.
  if (!drawn) return stage().settle();
  canvas().begin();
  stage().draw();
  canvas().present();
}

void runApp(const AppHooks& hooks, const std::function<bool()>& goOn) {
  double last = os_timenow();
  while (pumpInput(hooks) && goOn()) {
    // As on a phone, nothing goes on while the player is away.
    if (isAway) {
      SDL_WaitEventTimeout(nullptr, 250);
      continue;
    }
    const double start = os_timenow();
    runFrame(hooks, float(std::min(kLongestLeap, start - std::exchange(last, start))));
    const double rest = frameInterval - (os_timenow() - start);
    if (rest > 0) SDL_Delay(Uint32(rest * 1000));
  }
}
