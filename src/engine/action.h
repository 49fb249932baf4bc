// What nodes do over time.
//
//   node.run(sequence({delay(0.5f), moveTo(0.2f, {100, 40}, easeOut), call([] { … })}));
//
// An action belongs to one node at a time and ends with it.
#pragma once
#include <functional>
#include <vector>

#include "engine/geometry.h"
#include "engine/ref.h"

class Node;

class Action : public RefCounted {
 public:
  // Also begins anew what has run before.
  virtual void start(Node&) {}
  // Moves on by `seconds`. What is left of them once the action is over, a negative number while it runs.
  virtual float step(Node& node, float seconds) = 0;
};

using Ease = float (*)(float);
float linear(float t);
float easeIn(float t);  // square
float easeOut(float t);
float easeInOut(float t);
float easeSine(float t);  // slow at the end, as a quarter wave
float easeBack(float t);  // overshoots a little

Ref<Action> delay(float seconds);
Ref<Action> call(std::function<void()> then);
Ref<Action> sequence(std::vector<Ref<Action>> steps);
Ref<Action> parallel(std::vector<Ref<Action>> parts);
Ref<Action> repeat(int times, Ref<Action> action);
Ref<Action> forever(Ref<Action> action);

Ref<Action> moveTo(float seconds, Vec2 to, Ease ease = linear);
Ref<Action> moveBy(float seconds, Vec2 by, Ease ease = linear);
// A cubic curve; both control points and the end are relative to the start.
Ref<Action> curveBy(float seconds, Vec2 control1, Vec2 control2, Vec2 end, Ease ease = linear);
Ref<Action> scaleTo(float seconds, Vec2 to, Ease ease = linear);
inline Ref<Action> scaleTo(float seconds, float to, Ease ease = linear) { return scaleTo(seconds, Vec2{to, to}, ease); }
Ref<Action> rotateTo(float seconds, float degrees, Ease ease = linear);  // the shorter way round
Ref<Action> rotateBy(float seconds, float degrees, Ease ease = linear);
Ref<Action> fadeTo(float seconds, float opacity, Ease ease = linear);
Ref<Action> show();
Ref<Action> hide();
Ref<Action> removeSelf();
// Anything else: `change` gets the node and how far along the action is, from 0 to 1.
Ref<Action> tween(float seconds, std::function<void(Node&, float)> change, Ease ease = linear);
