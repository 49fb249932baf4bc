// The card of a row in a list, for Box::setGround.
#pragma once

// Pale for what is done, lit for what can be done now.
constexpr const char* rowGround(bool isDone, bool isOn = false) {
  return isDone ? "parts/row_done" : isOn ? "parts/row_on" : "kit/row";
}
