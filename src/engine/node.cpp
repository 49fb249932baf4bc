/*
 * Keeps the node tree: who holds whom, where things stand, and how time and drawing pass through
 * it. Parents own their children through Ref, while the way back is a plain pointer that has to be
 * cleared whenever the two part. Changes of z only mark the list as unsorted, and it is sorted
 * when children or visit next needs the order. run and startUpdates enter a node in the scheduler,
 * and step then advances its actions and calls update.
 */
#include "engine/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/canvas.h"
#include "engine/guard.h"
#include "engine/lists.h"
#include "engine/look_up.h"
#include "engine/scheduler.h"

namespace {
void stopAllBelow(Node& node) {
  node.stopActions();
  for (const auto& child : node.children()) stopAllBelow(*child);
}
}  // namespace

Node::~Node() {
  if (scheduled_) scheduler().forget(*this);
  // Children that someone else still holds outlive this node and must not keep a pointer to it.
  for (const auto& child : children_) child->parent_ = nullptr;
}

void Node::addChild(Ref<Node> child, int z) {
  child->detach();
  child->parent_ = this;
  if (child->place_) child->place_->box = nullptr;
  child->z_ = z;
  // Compares with the last child only: after z values 0 and 5, another 5 keeps the order, while a
  // 3 calls for sorting. Equal values stay in the order in which they were added.
  if (!children_.empty() && children_.back()->z_ > z) sorted_ = false;
  children_.push_back(std::move(child));
}

Ref<Node> Node::detach() {
  // Taken before the erase, because the parent's list may hold the last reference to this node.
  Ref<Node> self(this);
  if (Node* parent = std::exchange(parent_, nullptr)) std::erase(parent->children_, self);
  return self;
}

// What is below stays in place: whoever holds the node, or runs in it just now, may still reach its controls.
void Node::remove() {
  const Ref<Node> self = detach();
  stopAllBelow(*this);
}

void Node::removeChildren() {
  // The list is emptied first, so nothing that runs during the removal finds it half cleared. With
  // parent_ unset, remove also skips searching the parent's list for each child.
  const auto leaving = std::exchange(children_, {});
  for (const auto& child : leaving) {
    child->parent_ = nullptr;
    child->remove();
  }
}

void Node::setZ(int z) {
  z_ = z;
  if (parent_) parent_->sorted_ = false;
}

void Node::sortChildren() const {
  if (sorted_) return;
  std::ranges::stable_sort(children_, {}, [](const auto& child) { return child->z_; });
  sorted_ = true;
}

const std::vector<Ref<Node>>& Node::children() const {
  sortChildren();
  return children_;
}

Node* Node::find(std::string_view path) {
  // The first part is looked up from here and the rest from the node it gives. Only that first
  // match is tried: if "award2/count" finds an award2 without a count, no other award2 is
  // searched.
  if (const size_t slash = path.find('/'); slash != path.npos) {
    Node* const first = find(path.substr(0, slash));
    return first ? first->find(path.substr(slash + 1)) : nullptr;
  }
  // Goes depth first, a node before its children. It reads children_ as it lies, so a lookup does
  // not sort.
  const auto below = [path](const auto& search, Node& node) -> Node* {
    if (node.name == path) return &node;
    for (const auto& child : node.children_)
      if (Node* const found = search(search, *child)) return found;
    return nullptr;
  };
  Node* const found = below(below, *this);
  if (found && g_OnFound) g_OnFound(*this, *found);
  return found;
}

Node* Node::findTag(int wanted) {
  if (tag == wanted) return this;
  for (const auto& child : children_)
    if (Node* found = child->findTag(wanted)) return found;
  return nullptr;
}

void Node::reportMissing(std::string_view wanted) const {
  std::string path = name;
  // Nameless ancestors are left out: "count" in a nameless node in "panel" reads "panel/count".
  for (const Node* node = parent_; node; node = node->parent_)
    if (!node->name.empty()) path = node->name + "/" + path;
  warnOnce("no control \"" + std::string(wanted) + "\" in " + (path.empty() ? "a nameless layout" : path));
}

// Scales, turns clockwise, then moves the anchor point onto `position`. A node of 100 by 40 at
// 300,200 with its anchor in the middle and scale 2 has its pivot at 100,40, so its corner lands
// at 200,160. Turned by 90 degrees, the same corner lands at 260,300.
Affine Node::toParent() const {
  const Vec2 pivot{anchor.x * size.w * scale.x, anchor.y * size.h * scale.y};
  if (rotation == 0) return {scale.x, 0, 0, scale.y, position.x - pivot.x, position.y - pivot.y};
  const float angle = rotation * std::numbers::pi_v<float> / 180;
  const float c = std::cos(angle), s = std::sin(angle);
  return {c * scale.x,
          -s * scale.x,
          s * scale.y,
          c * scale.y,
          position.x - c * pivot.x - s * pivot.y,
          position.y + s * pivot.x - c * pivot.y};
}

Affine Node::toWorld() const { return parent_ ? parent_->toWorld() * toParent() : toParent(); }

Rect Node::box() const {
  const float w = size.w * std::abs(scale.x), h = size.h * std::abs(scale.y);
  // Mirroring swaps the sides of the anchor. With width 100, scale -1, anchor 0.25 and position
  // 50, the box runs from -25 to 75. Rotation is not considered.
  const float ax = scale.x < 0 ? 1 - anchor.x : anchor.x, ay = scale.y < 0 ? 1 - anchor.y : anchor.y;
  return {position.x - ax * w, position.y - ay * h, w, h};
}

// What covers the whole frame goes on at the sides of a wide window, and is touched there, too.
bool Node::covers(Vec2 world) const {
  const Rect own{0, 0, size.w, size.h};
  if (own.contains(localOf(world))) return true;
  const auto [width, height] = frameSize();
  // Beyond the sides, a node counts when it holds both opposite corners of the frame. They are
  // taken one pixel inwards, so an edge that falls a fraction short does no harm.
  return (world.x < 0 || world.x > width) && own.contains(localOf({1, 1})) &&
         own.contains(localOf({width - 1, height - 1}));
}

bool Node::isShown() const {
  for (const Node* node = this; node; node = node->parent_)
    if (!node->visible) return false;
  return true;
}

bool Node::isWithin(const Node& outer) const {
  const Node* node = this;
  while (node && node != &outer) node = node->parent_;
  return node;
}

Place& Node::place() {
  if (!place_) place_ = std::make_unique<Place>();
  return *place_;
}

// While the size is still the one last given, the natural size is the answer. A size set by hand
// since then differs from it and becomes the wish itself.
Size Node::wantedSize(float) { return place_ && size == place_->given ? place_->natural : size; }

bool Node::settleIn(bool) {
  // By index: a list may make cells while it settles.
  for (size_t i = 0; i < children_.size(); ++i)
    if (const Ref<Node> child = children_[i]; child->visible) child->settleIn(false);
  return place_ && (place_->stale || size != place_->given);
}

void Node::run(Ref<Action> action) {
  action->start(*this);
  actions_.push_back(std::move(action));
  // The flag keeps a node from being entered twice, whether run or startUpdates comes first.
  if (!std::exchange(scheduled_, true)) scheduler().add(*this);
}

void Node::stopActions() { actions_.clear(); }

void Node::startUpdates() {
  updates_ = true;
  if (!std::exchange(scheduled_, true)) scheduler().add(*this);
}

void Node::step(float seconds) {
  // Paces multiply up the tree: 0.5 here under a parent at 2 gives normal speed. A single 0 stops
  // actions and update alike.
  for (const Node* node = this; node; node = node->parent_) {
    if (node->pace <= 0) return;
    seconds *= node->pace;
  }
  // Actions may stop each other, add new ones or let go of the node itself.
  const Ref<Node> self(this);
  // The loop walks a copy, as the list may change under it. Actions stopped meanwhile are skipped
  // by the check below, and new ones start with the next step.
  const auto running = actions_;
  for (const auto& action : running) {
    if (!contains(actions_, action)) continue;
    // One that fails is over, too: else it would fail again in every frame.
    bool isOver = true;
    // A negative result means that the action goes on.
    guarded([&] { isOver = action->step(*this, seconds) >= 0; });
    if (isOver) std::erase(actions_, action);
  }
  if (updates_) update(seconds);
}

void Node::visit(Canvas& canvas, const Paint& parent) {
  if (!visible || !drawn || parent.opacity * opacity <= 0) return;
  const Paint paint{parent.space * toParent(), parent.opacity * opacity, parent.gray || gray};
  if (clips) canvas.clip(paint.space, clipBox());
  sortChildren();
  size_t next = 0;
  // Children with a negative z lie behind the node's own picture, the others in front of it. The
  // sort above lets one index serve both loops.
  for (; next < children_.size() && children_[next]->z_ < 0; ++next) children_[next]->visit(canvas, paint);
  draw(canvas, paint);
  for (; next < children_.size(); ++next) children_[next]->visit(canvas, paint);
  if (clips) canvas.unclip();
}
