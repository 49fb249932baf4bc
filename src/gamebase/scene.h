// What every scene can have around its windows.
#pragma once
#include <functional>
#include <string>

#include "engine/node.h"

class SceneExtend : public Node {
 public:
  explicit SceneExtend(std::string name = "<unknown-scene>");

  // On broad screens the design leaves room at the sides: black bars cover it, and take its touches.
  void addLeftRightBorder();
  // The night over the city, behind every window.
  void addUpDownBorder();
  // A spark wherever a finger leaves the screen. `touched` hears of each touch, too.
  void addTouchEffect(std::function<void()> touched = {});
};
