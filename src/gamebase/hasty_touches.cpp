#include "gamebase/hasty_touches.h"

#include "engine/node.h"

namespace {
constexpr char kHasteShield[] = "hasteShield";
constexpr int kAboveAll = 1000;
}  // namespace

void ignoreHastyTouches(Node& window) {
  if (Node* const before = window.find(kHasteShield)) before->remove();
  Node& shield = window.add(make<Node>(), kAboveAll);
  shield.name = kHasteShield;
  shield.modal = true;
  shield.run(sequence({delay(1), removeSelf()}));
}

bool isIgnoringTouches(Node& window) { return window.find(kHasteShield) != nullptr; }
