/*
 * Builds changes of a node over time from actions that share one contract: `start` rewinds an
 * action, and `step` spends seconds and gives back what it had no use for, or a negative number
 * while it still runs. The containers pass that remainder on to what comes next, so a chain loses
 * no time between its steps. Tween does the timing for moves, turns, fades and delays alike; these
 * differ in what is read from the node first and written at each step.
 */
#include "engine/action.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/node.h"

float linear(float t) { return t; }
float easeIn(float t) { return t * t; }
float easeOut(float t) { return 1 - (1 - t) * (1 - t); }
float easeInOut(float t) { return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t); }
float easeSine(float t) { return std::sin(t * std::numbers::pi_v<float> / 2); }
// Runs from 0 to 1 but goes beyond on the way: at 0.5 it gives 1 - 0.3375 + 0.425 = 1.0875.
float easeBack(float t) { return 1 + 2.7f * std::pow(t - 1, 3.f) + 1.7f * (t - 1) * (t - 1); }

namespace {
struct Call final : Action {
  explicit Call(std::function<void()> then) : then(std::move(then)) {}
  float step(Node&, float seconds) override {
    // The callee may end this very action.
    const Ref<Action> self(this);
    if (then) then();
    return seconds;
  }
  std::function<void()> then;
};

// With delays of 0.5 and 0.2, a step of 0.6 ends the first, starts the second with the 0.1 left
// over and returns -1. An empty list hands all its seconds back.
struct InTurn final : Action {
  explicit InTurn(std::vector<Ref<Action>> steps) : steps(std::move(steps)) {}
  void start(Node& node) override {
    current = 0;
    if (!steps.empty()) steps[0]->start(node);
  }
  float step(Node& node, float seconds) override {
    while (current < steps.size()) {
      const Ref<Action> running = steps[current];
      seconds = running->step(node, seconds);
      if (seconds < 0) return seconds;
      if (++current < steps.size()) steps[current]->start(node);
    }
    return seconds;
  }
  std::vector<Ref<Action>> steps;
  size_t current = 0;
};

// `parts` stays whole for the next start, while `running` loses those that are over.
struct Parallel final : Action {
  explicit Parallel(std::vector<Ref<Action>> parts) : parts(std::move(parts)) {}
  void start(Node& node) override {
    running = parts;
    for (const auto& part : running) part->start(node);
  }
  float step(Node& node, float seconds) override {
    float left = seconds;
    std::erase_if(running, [&](const Ref<Action>& part) {
      const float rest = part->step(node, seconds);
      // The part that ends last decides: with lengths of 0.3 and 0.5, a step of 0.6 leaves 0.3 and
      // 0.1, and 0.1 is passed on.
      if (rest >= 0) left = std::min(left, rest);
      return rest >= 0;
    });
    return running.empty() ? left : -1;
  }
  std::vector<Ref<Action>> parts, running;
};

struct Repeat final : Action {
  Repeat(int times, Ref<Action> action) : times(times), action(std::move(action)) {}
  void start(Node& node) override {
    // A negative count never reaches 0 and so goes on for ever; 0 ends at the first step.
    left = times;
    action->start(node);
  }
  float step(Node& node, float seconds) override {
    // An action without length goes round once a frame; else it would never give the frame back.
    while (left != 0) {
      const float rest = action->step(node, seconds);
      if (rest < 0) return rest;
      if (left > 0) --left;
      if (left != 0) action->start(node);
      // Such a rest means that the round used no time. Counted repeats may go through several
      // rounds like that in one frame, as their count ends them.
      if (left < 0 && rest >= seconds) return -1;
      seconds = rest;
    }
    return seconds;
  }
  int times, left = 0;
  Ref<Action> action;
};

struct Tween final : Action {
  // `begin` reads where the node stands and gives the change from there.
  using Change = std::function<void(Node&, float)>;
  Tween(float length, Ease ease, std::function<Change(Node&)> begin)
      : length(length), ease(ease), begin(std::move(begin)) {}
  void start(Node&) override {
    time = 0;
    // Makes a repeated action read the node again: three rounds of moving by 10 end 30 further on.
    change = nullptr;
  }
  float step(Node& node, float seconds) override {
    if (!change) change = begin(node);
    time += seconds;
    // True at once for a length of 0, which keeps the division below from ever seeing it.
    const bool over = time >= length;
    change(node, over ? ease(1) : ease(time / length));
    return over ? time - length : -1;
  }
  float length, time = 0;
  Ease ease;
  std::function<Change(Node&)> begin;
  Change change;
};

template <class Begin>
Ref<Action> makeTween(float seconds, Ease ease, Begin begin) {
  return make<Tween>(seconds, ease, std::move(begin));
}
}  // namespace

Ref<Action> delay(float seconds) {
  return makeTween(seconds, linear, [](Node&) { return [](Node&, float) {}; });
}
Ref<Action> call(std::function<void()> then) { return make<Call>(std::move(then)); }
Ref<Action> sequence(std::vector<Ref<Action>> steps) { return make<InTurn>(std::move(steps)); }
Ref<Action> parallel(std::vector<Ref<Action>> parts) { return make<Parallel>(std::move(parts)); }
// Repeat takes a negative count for endless, so it is cut to 0 here.
Ref<Action> repeat(int times, Ref<Action> action) { return make<Repeat>(std::max(0, times), std::move(action)); }
Ref<Action> forever(Ref<Action> action) { return make<Repeat>(-1, std::move(action)); }

Ref<Action> moveTo(float seconds, Vec2 to, Ease ease) {
  return makeTween(seconds, ease, [to](Node& node) {
    return [from = node.position, to](Node& node, float t) { node.position = between(from, to, t); };
  });
}
// Each step writes a place reckoned from the start, so two moves at once don't add up: the later
// write wins.
Ref<Action> moveBy(float seconds, Vec2 by, Ease ease) {
  return makeTween(seconds, ease, [by](Node& node) {
    return [from = node.position, by](Node& node, float t) { node.position = from + by * t; };
  });
}
Ref<Action> curveBy(float seconds, Vec2 control1, Vec2 control2, Vec2 end, Ease ease) {
  return makeTween(seconds, ease, [=](Node& node) {
    return [=, from = node.position](Node& node, float t) {
      const float u = 1 - t;
      node.position = from + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
    };
  });
}
Ref<Action> scaleTo(float seconds, Vec2 to, Ease ease) {
  return makeTween(seconds, ease, [to](Node& node) {
    return [from = node.scale, to](Node& node, float t) { node.scale = between(from, to, t); };
  });
}
Ref<Action> rotateTo(float seconds, float degrees, Ease ease) {
  return makeTween(seconds, ease, [degrees](Node& node) {
    // Between -180 and 180. From 350 to 10 the difference of -340 becomes 20, so the node ends at
    // 370, not at 10.
    const float by = std::remainder(degrees - node.rotation, 360.f);
    return [from = node.rotation, by](Node& node, float t) { node.rotation = from + by * t; };
  });
}
Ref<Action> rotateBy(float seconds, float degrees, Ease ease) {
  return makeTween(seconds, ease, [degrees](Node& node) {
    return [from = node.rotation, degrees](Node& node, float t) { node.rotation = from + degrees * t; };
  });
}
Ref<Action> fadeTo(float seconds, float opacity, Ease ease) {
  return makeTween(seconds, ease, [opacity](Node& node) {
    return [from = node.opacity, opacity](Node& node, float t) { node.opacity = std::lerp(from, opacity, t); };
  });
}
Ref<Action> tween(float seconds, std::function<void(Node&, float)> change, Ease ease) {
  return makeTween(seconds, ease, [change = std::move(change)](Node&) { return change; });
}

namespace {
// A length of 0 is over at the first step: the change happens once, and all the seconds go on to
// what follows.
Ref<Action> once(void (*change)(Node&)) {
  return makeTween(0, linear, [change](Node&) { return [change](Node& node, float) { change(node); }; });
}
}  // namespace
Ref<Action> show() {
  return once([](Node& node) { node.visible = true; });
}
Ref<Action> hide() {
  return once([](Node& node) { node.visible = false; });
}
Ref<Action> removeSelf() {
  return once([](Node& node) { node.remove(); });
}
