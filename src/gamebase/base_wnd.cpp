/*
 * Carries windows from their first opening to their release. show and hide move a window in and
 * out of the scene and of shown_, while existing_ keeps the hidden ones for reuse; freeDestroy
 * takes it out of both and parks it in freed_ until the next updateExistWinTable. The order of
 * shown_ decides what is on top, what is covered and whom the back key asks. Loops that call into
 * windows run over copies of the lists, because the handlers may change them.
 */
#include "gamebase/base_wnd.h"

#include <algorithm>

#include "engine/box.h"
#include "engine/canvas.h"
#include "engine/clock.h"
#include "engine/guard.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/bubble.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"
#include "gamebase/layout.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/screen_fit.h"
#include "gamebase/text.h"

namespace {
constexpr double kLv2Seconds = 30;

template <class List>
void drop(List& list, const mxBaseWnd* wnd) {
  std::erase_if(list, [wnd](const auto& known) { return known.get() == wnd; });
}

// What is typed must not go to a window that has been covered meanwhile.
void endTypingBelow(const mxBaseWnd& wnd) {
  // A focused box inside the window itself keeps the focus, and a window that isn't modal takes it
  // from nobody.
  const Node* const box = stage().focus();
  if (box && wnd.modal && !box->isWithin(wnd)) stage().setFocus(nullptr);
}

// In each frame: what the layout holds isn't searched.
void fitLayout(mxBaseWnd& wnd) {
  const char* const layout = wnd.wndTraits().layout;
  if (!layout) return;
  for (const auto& child : wnd.children())
    if (child->name == layout)
      if (auto* const root = dynamic_cast<Box*>(child.get())) return fitHeight(*root);
}
}  // namespace

WndList& g_Windows = *new WndList;

// ---- The window ----

mxBaseWnd::mxBaseWnd(std::string winName, const WndTraits& traits)
    : Node(frameSize()), traits_(traits), lastHideTime_(getGlobalTime()) {
  name = std::move(winName);
  modal = traits.modal;
  if (traits.layout) addChild(LayoutReaderLoad(traits.layout));
  fitLayout(*this);  // before anything in it looks for its place
  if (auto* close = dynamic_cast<Button*>(find("btnClose"))) {
    close->soundTag = SOUNDTAG_CANCEL;
    close->onTap([this] { hide(); });
  }
  if (traits.popIn && !traits.stays) closeOutside(at("panel"));
}

void mxBaseWnd::show() {
  const Ref<mxBaseWnd> self(this);
  // Asked before the lists change: a window that is in front already, or only floats by, is not
  // announced.
  if (!floatsBy() && !(isShow_ && g_Windows.front() == this)) stage().announce(Arrival::Window);
  visible = true;
  detach();
  if (Node* scene = g_Windows.scene()) scene->addChild(self, z());
  isShow_ = true;
  // Taken out and appended again, so a window stands in shown_ once, at the top.
  drop(g_Windows.shown_, this);
  g_Windows.shown_.push_back(self);
  endTypingBelow(*this);
  if (traits_.popIn) setScaleAnim(at("panel"));
  if (traits_.full) g_MemMgr.testUnusedMem();
  // openWnd calls refresh only after show returns, so onShow can't count on what refresh fills in.
  onShow();
}

void mxBaseWnd::hide() {
  // Keeps the object alive through onHide and the callback, even if one of them frees the window.
  const Ref<mxBaseWnd> self(this);
  stage().cancelTouchIn(*this);  // a held button would count on unseen, and act when the finger is lifted
  // Who touches it twice means nothing that lies below. The guide's own touches follow at once, and are meant.
  if (g_Windows.front() == this && !g_Guide->isGuiding()) stage().announce(Arrival::Window);
  // From here on front() names another window, which is why it had to be asked above.
  drop(g_Windows.shown_, this);
  if (const auto below = std::exchange(prevWnd_, nullptr)) below->visible = true;
  detach();
  isShow_ = false;
  lastHideTime_ = getGlobalTime();
  onHide();
  // Emptied before the call, so the callback may show this window again and set a new callback
  // without losing it.
  if (const auto then = std::exchange(hideCB_, nullptr)) then();
}

void mxBaseWnd::freeDestroy() {
  const Ref<mxBaseWnd> self(this);
  stage().cancelTouchIn(*this);
  drop(g_Windows.shown_, this);
  drop(g_Windows.existing_, this);
  remove();
  isShow_ = false;
  // Unlike hide, this runs neither onHide nor the hide callback, and a window put aside by
  // setPrevWnd stays invisible.
  events_.clear();
  hideCB_ = nullptr;
  prevWnd_ = nullptr;
  g_Windows.freed_.push_back(self);
}

void mxBaseWnd::setPrevWnd(mxBaseWnd* wnd) {
  prevWnd_ = wnd;
  if (wnd) wnd->visible = false;
}

Button& mxBaseWnd::button(std::string_view path, std::function<void()> onTap) {
  auto& found = at<Button>(path);
  found.onTap(std::move(onTap));
  return found;
}

void mxBaseWnd::closeOutside(Node& panel) {
  auto& catcher = add(make<Control>(), -1);
  catcher.anchor = {};
  catcher.place().width = size.w;
  catcher.place().height = size.h;
  catcher.on(ControlEvent::UpInside, [this, &catcher, &panel] {
    // Both ends of the touch count: a drag that starts in the panel and is let go beside it closes
    // nothing.
    if (!panel.covers(catcher.touch().start) && !panel.covers(catcher.touch().at)) onOutside();
  });
}

// ---- The lists ----

mxBaseWnd* WndList::findExistWin(std::string_view winName) const {
  const auto found = findIn(
      existing_, winName, [](const auto& wnd) -> auto& { return wnd->winName(); });
  return found ? found->get() : nullptr;
}

bool WndList::isShown(std::string_view winName) const {
  const mxBaseWnd* const wnd = findExistWin(winName);
  return wnd && wnd->isShow() && wnd->visible;
}

void WndList::updateExistWinTable(float dt) {
  // Lets go of the windows freed since the last call, before any hook of this frame runs.
  freed_.clear();
  g_EnableWndScaleAnim = true;
  const bool second = g_GameStateMachine && g_GameStateMachine->isOneSecondPassed();
  // The hooks open, hide and free windows.
  const auto all = existing_;
  for (const auto& wnd : all) {
    // Read anew for each window, since an earlier hook in this loop may have hidden or freed it;
    // the copy keeps the object alive meanwhile.
    if (!wnd->isShow() || !wnd->visible) continue;
    guarded([&] {
      fitLayout(*wnd);  // what it holds may have changed
      wnd->onFrameUpdate(dt);
      // onFrameUpdate may just have hidden the window, so isShow is asked again.
      if (second && wnd->isShow()) wnd->onSecond();
    });
  }
}

void WndList::checkTopFullWnd() {
  // The uppermost full window that is visible; full windows further down are covered like the
  // rest.
  const auto cover =
      std::find_if(shown_.rbegin(), shown_.rend(), [](const auto& wnd) { return wnd->traits_.full && wnd->visible; });
  const auto all = shown_;
  bool covered = cover != shown_.rend();
  const mxBaseWnd* const top = covered ? cover->get() : nullptr;
  // Goes from bottom to top. With A, B and C shown and only B full, A is left undrawn, and B and C
  // are drawn.
  for (const auto& wnd : all) {
    if (wnd.get() == top) covered = false;
    wnd->drawn = !covered;
    // wasCovered_ holds the result of the last call, so onRestoreRender runs once, at the change
    // from covered to drawn.
    if (std::exchange(wnd->wasCovered_, covered) && !covered) guarded([&] { wnd->onRestoreRender(); });
  }
}

void WndList::checkFreeLowLevelWnd() {
  const double now = getGlobalTime();
  auto idle = existing_;
  // What stays in idle is freed. An Lv2 window hidden at 100 is kept through 130; one that was
  // never shown counts from its construction, where lastHideTime_ is first set.
  std::erase_if(idle, [now](const auto& wnd) {
    const ERetainLevel keep = wnd->traits_.keep;
    return wnd->isShow() || keep == ERetainLevel::Lv3 ||
           (keep == ERetainLevel::Lv2 && now - wnd->lastHideTime() <= kLv2Seconds);
  });
  for (const auto& wnd : idle) {
    echo("---------- release low wnd: " + wnd->winName());
    wnd->freeDestroy();
  }
}

void WndList::hide(std::string_view winName) {
  if (mxBaseWnd* const wnd = findExistWin(winName); wnd && wnd->isShow()) wnd->hide();
}

void WndList::hideAllWnd(const mxBaseWnd* keep) {
  const auto all = shown_;
  // From the top down, over a copy, because hide takes windows out of shown_.
  for (auto wnd = all.rbegin(); wnd != all.rend(); ++wnd)
    if (wnd->get() != keep) (*wnd)->hide();
}

void WndList::freeAllExistWin() {
  const auto all = existing_;
  for (const auto& wnd : all) wnd->freeDestroy();
}

void WndList::clickBackSDK() {
  if (!g_GameStateMachine || g_GameStateMachine->getCurrStateId() == GameState_Logo) return;
  if (g_Guide->isGuiding()) return g_Bubble.bubbleInfo(getStringTable(11517));
  if (!stage().hearsAll()) return;
  mxBaseWnd* const asked = front();
  // A front window without `back` still uses up the key: no window below is asked in its place.
  if (asked && asked->traits_.back) asked->onBackspace();
}

mxBaseWnd* WndList::front() const {
  const auto found = std::find_if(shown_.rbegin(), shown_.rend(), [](const auto& wnd) { return !wnd->floatsBy(); });
  return found == shown_.rend() ? nullptr : found->get();
}

// ---- Ways to appear ----

void setScaleAnim(Node& panel) {
  if (!g_EnableWndScaleAnim || g_Guide->isGuiding()) return;
  // Reopening during the jump starts it over from 1.1, with no older action pulling at the scale.
  panel.stopActions();
  panel.scale = {1.1f, 1.1f};
  panel.run(sequence({scaleTo(0.12f, 0.95f), scaleTo(0.02f, 1)}));
}

void setShowNodesAnim(const std::vector<Node*>& nodes, float step) {
  // Three visible nodes with a step of 0.1 appear after 0.4, 0.5 and 1.0 seconds. Nodes that are
  // invisible at the call stay so and take up no time.
  float wait = 0.4f;
  for (size_t i = 0; i < nodes.size(); ++i) {
    Node& node = *nodes[i];
    if (!node.visible) continue;
    node.visible = false;
    node.stopActions();
    node.run(sequence({delay(wait), show()}));
    if (i + 2 == nodes.size()) step = 0.5f;  // the last one comes with a pause before it
    wait += step;
  }
}
