#include "engine/stage.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas.h"
#include "engine/guard.h"
#include "engine/lists.h"
#include "engine/sprite.h"
#include "engine/text_input.h"

Stage& stage() {
  static auto& instance = *new Stage;
  return instance;
}

void Stage::replaceScene(Ref<Node> scene, float seconds, Color through) {
  cancelTouch();
  pressed_ = nullptr;
  setFocus(nullptr);
  // A fade that is still under way must not bring its scene after this one.
  if (Node* fading = overlay_->find("sceneVeil")) fading->remove();
  const auto swap = [this, scene = std::move(scene)] { std::exchange(scene_, scene)->remove(); };
  if (seconds <= 0) return swap();
  auto& veil = overlay_->add(make<ColorLayer>(frameSize(), through), 1000);
  veil.name = "sceneVeil";
  veil.opacity = 0;
  veil.modal = true;
  veil.run(sequence({fadeTo(seconds / 2, 1), call(swap), fadeTo(seconds / 2, 0), removeSelf()}));
}

void Stage::settle() {
  focus();  // a phone's keyboard goes with the box
  scene_->settle();
  overlay_->settle();
}

// Clips are whole pixels of the window. The one that the frame's left edge cuts belongs to the sides: what covers the
// frame doesn't fill it, and the landscape would shine there.
constexpr float kSeam = 2;

void Stage::draw() {
  settle();
  const bool isWide = sideRoom() > 0;
  if (isWide) {
    drawSides();
    canvas().clip({}, {kSeam, 0, frameSize().w - kSeam, frameSize().h});
  }
  scene_->visit(canvas(), {});
  overlay_->visit(canvas(), {});
  canvas().flush();
  if (isWide) canvas().unclip();
}

namespace {
// What is cut to a picture in a frame does not reach the sides.
bool isCut(const Node& node) {
  for (const Node* around = node.parent(); around; around = around->parent())
    if (around->clips && around->size.h < node.size.h) return true;
  return false;
}
}  // namespace

void Stage::goOnAtSides(const Node& landscape, DrawSide draw) {
  if (sideRoom() > 0 && !isCut(landscape)) sides_.push_back(std::move(draw));
}

void Stage::coverSides(const Node& cover, const Affine& space, DrawSide draw) {
  const Vec2 low = space * Vec2{}, high = space * Vec2{cover.size.w, cover.size.h};
  const bool isWhole = low.x <= 0 && low.y <= 0 && high.x >= frameSize().w && high.y >= frameSize().h;
  if (isWhole && sideRoom() > 0 && !isCut(cover)) sides_.push_back(std::move(draw));
}

// Mirrored at every seam the landscape has no end. It lies in the shade, like the wings of a stage. It is as the last
// frame has told it, so that the scene can cover where the two meet.
void Stage::drawSides() {
  // A landscape may be no wider than the frame: it is drawn a little wider than what is seen of it. Clips are rounded
  // to units and then to pixels, which are larger than those in most windows.
  constexpr float overlap = kSeam + 3, reach = overlap + kSeam;
  const auto sides = std::exchange(sides_, {});
  const auto [width, height] = frameSize();
  const int copies = int(std::ceil(sideRoom() / width));
  const float wider = 1 + 2 * reach / width;
  for (int copy = -copies; copy <= copies; ++copy) {
    if (copy == 0) continue;
    const float x = float(copy) * width;
    canvas().clip({}, {x - overlap, 0, width + 2 * overlap, height});
    for (const DrawSide& draw : sides)
      draw(copy % 2 ? Affine{-wider, 0, 0, 1, x + width + reach} : Affine{wider, 0, 0, 1, x - reach});
    canvas().unclip();
  }
  for (const float x : {-sideRoom(), width - overlap})
    canvas().fill({}, {x, 0, sideRoom() + overlap, height}, rgb(0x1f0f1c), 0.5f);
}

namespace {
// The nodes under a point, topmost first. False once a modal layer has closed what lies below it.
bool collect(Node& node, Vec2 at, std::vector<Ref<Node>>& found) {
  if (!node.visible) return true;
  const bool inside = node.covers(at);
  if (node.clips && !inside) return !node.modal;
  const auto& children = node.children();
  size_t i = children.size();
  for (; i > 0 && children[i - 1]->z() >= 0; --i)
    if (!collect(*children[i - 1], at, found)) return false;
  if (inside && node.touchable) found.emplace_back(&node);
  for (; i > 0; --i)
    if (!collect(*children[i - 1], at, found)) return false;
  return !node.modal;
}
}  // namespace

std::vector<Ref<Node>> Stage::nodesAt(Vec2 at) const {
  std::vector<Ref<Node>> found;
  if (collect(*overlay_, at, found)) collect(*scene_, at, found);
  return found;
}

void Stage::touchDown(Vec2 at, double when) {
  if (touching_) return;
  if (!isTouchEnabled()) return haste_.inVain(at, when);
  const bool strikes = strikesOn(at);
  if (!haste_.hears(at, when) && !strikes) return;
  settle();
  touching_ = true;
  touch_ = {at, at, at};
  flick_.begin(at, when);
  heldFor_ = 0;
  if (Node* const typed = focus(); typed && !typed->covers(at)) setFocus(nullptr);
  pressed_ = nullptr;
  followsStroke_ = strikes;
  wasStroke_ = false;
  offer(touch_);
}

// Where another button has come at the end of many touches, some more follow.
void Stage::announce(Arrival arrival) {
  haste_.comes(wasStroke_ || followsStroke_ ? std::max(arrival, Arrival::Told) : arrival, os_timenow());
}

bool Stage::strikesOn(Vec2 at) const { return wasStroke_ && contains(nodesAt(at), pressed_); }

void Stage::offer(const Touch& touch) {
  for (const auto& node : nodesAt(touch.at)) {
    bool claimed = false;
    guarded([&] { claimed = node->onTouchBegan(touch); });
    if (!claimed) continue;
    touched_.push_back(pressed_ = node);
    for (Node* around = node->parent(); around; around = around->parent()) around_.emplace_back(around);
    if (!node->passesTouches) return;
  }
}

void Stage::touchMoved(Vec2 at, double when) {
  if (!touching_) return;
  flick_.add(at, when);
  touch_.previous = std::exchange(touch_.at, at);
  std::vector<Ref<Node>> losers, touched;
  for (const auto& node : touched_) {
    const Ref<Node> taker = takerOf(*node), next = taker ? taker : node;
    if (taker) losers.push_back(node);
    // A touch that was passed on may come back to the same list.
    if (!contains(touched, next)) touched.push_back(next);
  }
  touched_ = touched;
  // Any handler may end the touch.
  for (const auto& node : losers) guarded([&] { node->onTouchCancelled(); });
  for (const auto& node : touched)
    if (contains(touched_, node)) guarded([&] { node->onTouchMoved(touch_); });
}

// What lies around the node and wants the touch for itself.
Ref<Node> Stage::takerOf(const Node& touched) const {
  for (Node* around = touched.parent(); around && !touched.keepsTouch; around = around->parent())
    if (around->touchable && around->takesOver(touch_)) return around;
  return nullptr;
}

void Stage::touchUp(Vec2 at, double when) {
  if (!std::exchange(touching_, false)) return;
  flick_.add(at, when);
  touch_.previous = std::exchange(touch_.at, at);
  const auto around = std::exchange(around_, {});
  for (const auto& node : std::exchange(touched_, {})) guarded([&] { node->onTouchEnded(touch_); });
}

void Stage::cancelTouch() {
  touching_ = false;
  const auto around = std::exchange(around_, {});
  for (const auto& node : std::exchange(touched_, {})) guarded([&] { node->onTouchCancelled(); });
}

void Stage::cancelTouchIn(const Node& node) {
  std::vector<Ref<Node>> lost;
  std::ranges::copy_if(touched_, std::back_inserter(lost), [&](const auto& one) { return one->isWithin(node); });
  std::erase_if(touched_, [&](const auto& one) { return contains(lost, one); });
  for (const auto& one : lost) guarded([&] { one->onTouchCancelled(); });
}

void Stage::wheel(Vec2 at, float notches) {
  if (!isTouchEnabled()) return;
  for (const auto& node : nodesAt(at))
    for (Node* around = node.get(); around; around = around->parent())
      if (around->onWheel(notches)) return;
}

bool Stage::pinch(Vec2 one, Vec2 other, float factor) {
  if (!isTouchEnabled()) return false;
  const auto below = nodesAt(other);
  for (const auto& node : nodesAt(one))
    if (auto* const zoomed = dynamic_cast<Pinchable*>(node.get()); zoomed && contains(below, node)) {
      cancelTouch();  // neither finger taps or drags any more
      zoomed->onPinch(between(one, other, 0.5f), factor);
      return true;
    }
  return false;
}

void Stage::passTime(float seconds) {
  haste_.passFrame(os_timenow());
  lastFrame_ = seconds;
  if (touching_) heldFor_ += seconds;
}

void Stage::setTouchEnabled(bool enabled) {
  touchEnabled_ = enabled;
  if (!enabled) cancelTouch();
}

bool Stage::shows(const Node& node) const {
  return node.isShown() && (node.isWithin(*scene_) || node.isWithin(*overlay_));
}

Node* Stage::focus() {
  if (focus_ && !shows(*focus_)) setFocus(nullptr);
  return focus_.get();
}

void Stage::setFocus(Node* node) {
  if (node == focus_) return;
  const Ref<Node> before = std::exchange(focus_, node);
  if (auto* input = dynamic_cast<TextInput*>(before.get())) input->onFocus(false);
  if (auto* input = dynamic_cast<TextInput*>(node)) input->onFocus(true);
}

namespace {
void collectInputs(Node& node, std::vector<Node*>& found) {
  if (!node.visible) return;
  if (dynamic_cast<TextInput*>(&node)) found.push_back(&node);
  for (const auto& child : node.children()) collectInputs(*child, found);
}
}  // namespace

void focusNextInput() {
  Node* const focus = stage().focus();
  if (!focus) return;
  Node* window = focus;
  while (!window->modal && window->parent()) window = window->parent();
  std::vector<Node*> inputs;
  collectInputs(*window, inputs);
  if (inputs.empty()) return;
  const auto here = std::ranges::find(inputs, focus);
  stage().setFocus(here == inputs.end() || here + 1 == inputs.end() ? inputs.front() : here[1]);
}

TouchBlocker::TouchBlocker() {
  ++stage().blockers_;
  stage().cancelTouch();
}
TouchBlocker::~TouchBlocker() { --stage().blockers_; }
