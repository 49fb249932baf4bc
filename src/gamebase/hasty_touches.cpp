#include "gamebase/hasty_touches.h"

#include <algorithm>

#include "engine/canvas.h"
#include "engine/lists.h"
#include "engine/stage.h"

namespace {
constexpr char kShield[] = "hasteShield";
constexpr int kAboveAll = 1000;
constexpr float kBlink = 0.25f;  // seconds: a touch that follows sooner was under way when the window came
constexpr float kMoment = 1;     // seconds without a touch, and the player has seen what has come
constexpr float kPatience = 3;   // who still touches then wants it to go

// Lies over a window and takes its touches.
class Shield : public Node {
 public:
  // Each touch makes it last for `quiet` seconds more.
  Shield(float seconds, float quiet) : Node(frameSize()), left_(seconds), quiet_(quiet) {
    name = kShield;
    touchable = modal = true;
    startUpdates();
  }

  bool onTouchBegan(const Touch&) override {
    left_ = std::max(left_, quiet_);
    return true;
  }
  void update(float seconds) override {
    if (!std::exchange(isSeen_, true)) return;  // it is drawn after this
    left_ -= seconds;
    shown_ += seconds;
    if (left_ <= 0 || shown_ >= kPatience) remove();
  }

 private:
  float left_, shown_ = 0;
  const float quiet_;
  bool isSeen_ = false;
};

void shield(Node& window, float seconds, float quiet) {
  if (Node* const before = window.find(kShield)) before->remove();
  window.add(make<Shield>(seconds, quiet), kAboveAll);
}
}  // namespace

void ignoreEarlyTouches(Node& window) {
  const float waited = float(stage().justWaited());
  shield(window, waited > 0 ? std::clamp(waited, kBlink, kMoment) : 0, 0);
}
void ignoreHastyTouches(Node& window) { shield(window, kMoment, kMoment); }

bool isIgnoringTouches(const Node& window) {
  return contains(
      window.children(), kShield, [](const auto& child) -> auto& { return child->name; });
}
