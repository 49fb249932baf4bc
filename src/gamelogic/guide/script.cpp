/*
 * Drives the tutorial's scripts, which are coroutines, and makes the steps that they await. The
 * owner of the outermost script calls `update`, which polls the current step and resumes the
 * coroutine once that step is done. Scripts played inside others register their steps in the same
 * `Place`, so one `update` drives them all. Steps keep their state in their poll closures and
 * watch the windows, so dropping a script drops its step with it.
 */
#include "gamelogic/guide/script.h"

#include "engine/canvas.h"
#include "engine/stage.h"
#include "engine/strings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/guide/hand.h"
#include "gamelogic/guide/screens.h"

Script& Script::operator=(Script&& other) noexcept {
  // `old` destroys the former coroutine on return, when the new handle is already in place.
  const Script old(std::move(*this));
  handle_ = std::exchange(other.handle_, {});
  return *this;
}

Script::~Script() {
  // A script awaited inside this one lives in its frame, so destroying the outermost takes the
  // whole chain along.
  if (handle_) handle_.destroy();
}

bool Script::update(float dt) {
  while (handle_ && !handle_.done()) {
    Place& place = handle_.promise().own;
    // Before the first step there is no poll, which counts as done and starts the coroutine. Steps
    // that finish at once follow each other in the same update, but the elapsed time goes to the
    // first alone; the others get 0.
    const StepState state = place.poll ? place.poll(std::exchange(dt, 0)) : StepState::Done;
    // A lost step leaves the coroutine suspended short of its end, which is how `isLost` tells it
    // from a finished one.
    if (state != StepState::Done) return state == StepState::Waiting;
    place.poll = nullptr;
    place.next.resume();
  }
  return false;
}

Script::Handle Script::await_suspend(Handle caller) {
  // The steps of the inner script thus land where the outermost `update` looks. The caller is kept
  // for `final_suspend`, and the returned handle starts the inner script right away.
  handle_.promise().place = caller.promise().place;
  handle_.promise().caller = caller;
  return handle_;
}

namespace {
// How long a script waits for what should be there. Answers on their way and battles don't count.
class Patience {
 public:
  StepState wait(float dt) {
    // The six seconds are a total for the step: they don't start anew when the control appears and
    // vanishes again.
    if (stage().isTouchEnabled() && !g_GameStateMachine->isFighting()) left_ -= dt;
    return left_ > 0 ? StepState::Waiting : StepState::Lost;
  }

 private:
  float left_ = 6;
};

Node* findVisible(Node& node, std::string_view name) {
  if (!node.visible) return nullptr;
  if (node.name == name) return &node;
  for (const auto& child : node.children())
    if (Node* const found = findVisible(*child, name)) return found;
  return nullptr;
}

bool isCovered(std::string_view window) {
  const auto& all = g_Windows.shown();
  // Goes from the top down to the window. The finger's own window is left out, or it would count
  // as covering its target.
  for (auto above = all.rbegin(); above != all.rend() && (*above)->winName() != window; ++above)
    if ((*above)->wndTraits().modal && (*above)->winName() != "qnGuideWnd") return true;
  return false;
}

// What the player has just won is seen before anybody speaks.
GuideStep tell(const char* window, std::function<void()> open) {
  const auto hasBegun = std::make_shared<bool>();
  // The callback holds only a weak pointer: if the script is dropped before the awards are over,
  // the lock fails and no window opens.
  afterAwards([open = std::move(open), step = std::weak_ptr(hasBegun)] {
    const auto begins = step.lock();
    if (!begins) return;
    *begins = true;
    open();
  });
  return GuideStep(
      [=](float) { return !*hasBegun || g_Windows.isShown(window) ? StepState::Waiting : StepState::Done; });
}

GuideStep finger(const char* window, std::string control, bool taps) {
  return GuideStep([=, pressed = std::make_shared<bool>(), patience = Patience()](float dt) mutable {
    // Under another modal window the finger hides and waits without limit; a window or control
    // that is missing altogether uses up the patience.
    const bool waitsBelow = g_Windows.isShown(window) && isCovered(window);
    const Node* const target = waitsBelow ? nullptr : findShown(window, control);
    if (!target) {
      *pressed = false;
      g_MainScene->hideGuideWnd();
      return waitsBelow ? StepState::Waiting : patience.wait(dt);
    }
    // Until the press, each update aims again, so the finger follows a control that moves. A press
    // is acted on only once touch is enabled.
    if (!*pressed || !stage().isTouchEnabled()) {
      showGuideWnd(placeOf(*target), [pressed] { *pressed = true; });
      return StepState::Waiting;
    }
    // The finger lies on top and must be gone first, or it would catch the tap meant for the
    // control.
    g_MainScene->hideGuideWnd();
    if (taps) tapOn(window, control);
    return StepState::Done;
  });
}
}  // namespace

Node* findShown(const char* window, std::string_view control) {
  Node* node = g_Windows.isShown(window) ? g_Windows.findExistWin(window) : nullptr;
  if (node) node->settle();
  for (const std::string_view name : split(control, "/"))
    if (node) node = findVisible(*node, name);
  if (!node) return nullptr;
  const Vec2 at = node->middle();
  // A control whose middle is outside the frame, such as one scrolled away, counts as not found.
  return at.x >= 0 && at.y >= 0 && at.x <= frameSize().w && at.y <= frameSize().h ? node : nullptr;
}

void tapOn(const char* window, std::string_view control) {
  const Node* const target = findShown(window, control);
  if (!target) return;
  const Vec2 at = target->middle();
  // Ends a touch still in progress, so that the one made here starts afresh.
  stage().cancelTouch();
  stage().touchDown(at);
  stage().touchUp(at);
}

GuideStep tip(int talkId, float height) {
  return tell("qnGuideTipWnd", [=] { showGuideTipWnd({}, talkId, height); });
}

GuideStep tipOn(const char* window, const char* control, int talkId, float height) {
  return tell("qnGuideTipWnd", [=] {
    // Looked up when the tip opens, not when the step is made, since awards may come in between.
    // If the control is not found, the tip comes without the light.
    const Node* const spot = findShown(window, control);
    showGuideTipWnd(spot ? std::optional(spot->middle()) : std::nullopt, talkId, height);
  });
}

GuideStep talk(int talkId) {
  return tell("qnGuideTalkWnd", [=] { showGuideTalkWnd(talkId); });
}

GuideStep press(const char* window, std::string control) { return finger(window, std::move(control), true); }
GuideStep point(const char* window, std::string control) { return finger(window, std::move(control), false); }

GuideStep pause(float seconds) {
  return GuideStep([=](float dt) mutable { return (seconds -= dt) > 0 ? StepState::Waiting : StepState::Done; });
}

GuideStep home() {
  return GuideStep([](float) {
    if (g_MainScene->isAtHome()) return StepState::Done;
    const mxBaseWnd* const top = g_Windows.top();
    // A full window on top means the player has gone elsewhere, and the script is lost; anything
    // smaller is waited out, however long it takes.
    return top && top->wndTraits().full ? StepState::Lost : StepState::Waiting;
  });
}

GuideStep shown(const char* window) {
  // While the condition fails the window is not shown either, so this wait is bound by the
  // patience.
  return until(window, [window] { return g_Windows.isShown(window); });
}

GuideStep until(const char* window, std::function<bool()> holds) {
  return GuideStep([=, patience = Patience()](float dt) mutable {
    if (holds()) return StepState::Done;
    return g_Windows.isShown(window) ? StepState::Waiting : patience.wait(dt);
  });
}
