// The tree of everything that is seen. A node stands in its parent's space: pixels to the right and upwards from the
// parent's lower left corner. Its own lower left corner is the origin for its children.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/action.h"
#include "engine/geometry.h"
#include "engine/log.h"
#include "engine/place.h"
#include "engine/ref.h"

class Canvas;

// A finger, in the coordinates of the frame.
struct Touch {
  Vec2 start, previous, at;
  Vec2 moved() const { return at - start; }
};

// What a node hands down to its children while drawing.
struct Paint {
  Affine space;
  float opacity = 1;
  bool gray = false;
};

class Node : public RefCounted {
 public:
  Node() = default;
  explicit Node(Size size) : size(size) {}
  ~Node() override;

  Vec2 position;
  Vec2 anchor;         // the point of the node that stands at `position`: 0,0 lower left, 1,1 upper right
  Vec2 scale{1, 1};    // a negative scale mirrors
  float rotation = 0;  // degrees, clockwise, about the anchor
  Size size;
  Color color;        // tints the node itself, not its children
  float opacity = 1;  // holds for the children too
  bool visible = true;
  bool drawn = true;   // false: lives and answers, but something covers it whole
  bool gray = false;   // in faded colours, the children too
  bool clips = false;  // children show only inside the node's box
  bool modal = false;  // no touch reaches what is drawn below this node
  bool touchable = false;
  std::string name;
  int tag = 0;

  // --- The tree
  void addChild(Ref<Node> child, int z = 0);
  template <class T>
  T& add(Ref<T> child, int z = 0) {
    addChild(child, z);
    return *child;
  }
  // Leaves the parent for good: the actions of the node and of all below it end.
  void remove();
  // Leaves the parent with its actions running on, to be added elsewhere or again.
  Ref<Node> detach();
  void removeChildren();
  Node* parent() const { return parent_; }
  const std::vector<Ref<Node>>& children() const;  // in drawing order
  int z() const { return z_; }
  void setZ(int z);

  // The first node of that name below this one, this one included; nothing when there is none. "award2/count" is the
  // count below award2.
  Node* find(std::string_view path);
  Node* findTag(int tag);
  // The same for code that relies on it: a missing or different node is logged, and a dummy takes the calls.
  template <class T = Node>
  T& at(std::string_view name) {
    if (T* found = dynamic_cast<T*>(find(name))) return *found;
    reportMissing(name);
    static const Ref<T> dummy = make<T>();
    return *dummy;
  }

  // --- Places
  Affine toParent() const;
  Affine toWorld() const;
  Vec2 worldOf(Vec2 local) const { return toWorld() * local; }
  Vec2 middle() const { return worldOf({size.w / 2, size.h / 2}); }  // in the world
  Vec2 localOf(Vec2 world) const { return toWorld().inverse() * world; }
  Rect box() const;  // in the parent's space, upright
  virtual bool covers(Vec2 world) const;
  bool isShown() const;                    // visible, and so is everything above it
  bool isWithin(const Node& outer) const;  // the outer one itself counts

  // --- Room: boxes place their children and size them (see box.h)
  Place& place();  // what the box around the node goes by
  // What the node needs when it can be at most `width` wide (0: as wide as it likes).
  virtual Size wantedSize(float width);
  virtual void takeSize(Size given) { size = given; }
  // How much of its width it can do without when room is short.
  virtual float spareWidth() { return 0; }
  virtual bool fillsBox() const { return false; }
  virtual bool takesRoom() { return visible; }
  // Places anew what stands in boxes here and below, as far as anything has changed. The stage does it before every
  // frame and touch; only code that reads places right after a change needs to call it.
  void settle() { settleIn(false); }

  // --- Actions and time (the engine's clock, which the battle speed scales)
  void run(Ref<Action> action);
  void after(float seconds, std::function<void()> then) { run(sequence({delay(seconds), call(std::move(then))})); }
  void stopActions();
  void stopAction(const Ref<Action>& action) { std::erase(actions_, action); }
  bool isRunning() const { return !actions_.empty(); }
  // How fast time passes for the actions and updates of this node and all below it. At 0 they stand still.
  float pace = 1;
  // From now on `update` is called every frame, shown or not.
  void startUpdates();
  virtual void update(float /*seconds*/) {}

  // --- Touch: whoever answers true to the first call gets the rest.
  virtual bool onTouchBegan(const Touch&) { return false; }
  virtual void onTouchMoved(const Touch&) {}
  virtual void onTouchEnded(const Touch&) {}
  virtual void onTouchCancelled() {}
  // Asked of everything around the touched node while the finger moves: true takes the touch over (lists do).
  virtual bool takesOver(const Touch&) { return false; }
  virtual bool onWheel(float /*notches*/) { return false; }
  // A touch that this node claims goes on to what lies below as well.
  bool passesTouches = false;
  // While true nothing around the node takes its touch over, such as a list that is being dragged.
  bool keepsTouch = false;

  // --- Drawing
  void visit(Canvas& canvas, const Paint& parent);

 protected:
  virtual void draw(Canvas&, const Paint&) {}
  // Where children show when the node clips them.
  virtual Rect clipBox() const { return {0, 0, size.w, size.h}; }
  // True when the box around it must place the node anew.
  virtual bool settleIn(bool inBox);
  // The node's text or picture has changed: it may need other room.
  void wantsRoom() {
    if (place_) place_->changed();
  }

 private:
  friend class Box;
  friend class Scheduler;
  void step(float seconds);
  void sortChildren() const;
  void reportMissing(std::string_view name) const;

  Node* parent_ = nullptr;
  mutable std::vector<Ref<Node>> children_;
  mutable bool sorted_ = true;
  int z_ = 0;
  std::unique_ptr<Place> place_;
  std::vector<Ref<Action>> actions_;
  bool updates_ = false, scheduled_ = false;
};
