// The running scene: what is drawn, and who gets the touches.
#pragma once
#include <string_view>

#include "engine/clock.h"
#include "engine/flick.h"
#include "engine/haste.h"
#include "engine/node.h"

// What two fingers can zoom.
class Pinchable {
 public:
  virtual void onPinch(Vec2 between, float factor) = 0;  // so many times as far apart as before

 protected:
  ~Pinchable() = default;
};

class Stage {
 public:
  // Never nothing: an empty scene before the first one.
  Node& scene() { return *scene_; }
  // Through a colour when `seconds` is not 0: the old scene fades out, the new one in.
  void replaceScene(Ref<Node> scene, float seconds = 0, Color through = rgb(0));
  // Drawn and touched above every scene: fades, the crash dialog.
  Node& overlay() { return *overlay_; }

  void settle();  // everything that stands in boxes finds its place
  void draw();
  // What goes on at the sides of a wide window, said anew in every frame while the scene is drawn: a landscape, and
  // whatever covers the whole screen above it. Both reach only as far as the nodes around them let them.
  using DrawSide = std::function<void(const Affine& space)>;
  void goOnAtSides(const Node& landscape, DrawSide draw);
  void coverSides(const Node& cover, const Affine& space, DrawSide draw);

  // --- Input, in the frame's coordinates, and when it was made
  void touchDown(Vec2 at, double when = os_timenow());
  void touchMoved(Vec2 at, double when = os_timenow());
  void touchUp(Vec2 at, double when = os_timenow());
  void cancelTouch();
  void cancelTouchIn(const Node& node);  // of the node and all below it: others keep theirs
  void wheel(Vec2 at, float notches);
  bool pinch(Vec2 one, Vec2 other, float factor);  // false where nothing can be zoomed
  void passTime(float seconds);                    // every frame
  void setTouchEnabled(bool enabled);
  // Whom a finger would touch there, topmost first.
  std::vector<Ref<Node>> nodesAt(Vec2 at) const;
  // Who has the touch now; nothing when nobody has.
  const Node* touched() const { return touched_.empty() ? nullptr : touched_.back().get(); }
  bool isTouchEnabled() const { return touchEnabled_ && blockers_ == 0; }
  // The touch, or the last one: where it is, how long it has lasted, as far as frames have made up for it (a long one
  // says nothing about the finger), and how fast it moves, in pixels a second.
  Vec2 lastTouch() const { return touch_.at; }
  float heldFor() const { return heldFor_; }
  Vec2 touchSpeed() const { return flick_.speed(lastFrame_); }
  // Something new has come: a touch that goes on from before isn't taken for it.
  void announce(Arrival arrival);
  // The last touch was one of many: as long as its button stands there, nothing holds the next one back.
  void takeStroke() { wasStroke_ = true; }
  bool hearsAll() const { return isTouchEnabled() && haste_.isOver(os_timenow()); }

  // The box that is being typed into; nothing when there is none. Typing ends when the box leaves the screen.
  void setFocus(Node* node);
  Node* focus();
  bool shows(const Node& node) const;  // it stands on the stage, and nothing around it is hidden

 private:
  friend class TouchBlocker;
  void drawSides();
  std::vector<DrawSide> sides_;  // the lowest first
  bool strikesOn(Vec2 at) const;
  void offer(const Touch& touch);
  Ref<Node> takerOf(const Node& touched) const;

  Ref<Node> scene_ = make<Node>(), overlay_ = make<Node>();
  Ref<Node> focus_;
  std::vector<Ref<Node>> touched_;  // who has claimed the touch, topmost first
  std::vector<Ref<Node>> around_;   // where they stood: their handlers count on it, even if it has left the screen
  Touch touch_;
  Flick flick_;
  Haste haste_;
  float heldFor_ = 0, lastFrame_ = 0;
  bool touching_ = false, touchEnabled_ = true;
  Ref<Node> pressed_;  // by the last touch
  bool wasStroke_ = false, followsStroke_ = false;
  int blockers_ = 0;
};

Stage& stage();

// No touch is taken while one lives, however its owner ends.
class TouchBlocker {
 public:
  TouchBlocker();
  ~TouchBlocker();
  TouchBlocker(const TouchBlocker&) = delete;
  TouchBlocker& operator=(const TouchBlocker&) = delete;
};
