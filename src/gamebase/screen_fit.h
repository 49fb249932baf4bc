// How the portrait design of 720 x 1480 stands on this screen. Scenes are measured in the frame's own pixels.
#pragma once
#include "engine/geometry.h"

struct mxLayout {
  static constexpr float DESIGN_WIDTH = 720, DESIGN_HEIGHT = 1480;

  mxLayout() : mxLayout({DESIGN_WIDTH, DESIGN_HEIGHT}) {}
  explicit mxLayout(Size frame);

  float FRAME_WIDTH, FRAME_HEIGHT, FRAME_SCALE;
  float SCALE_X, SCALE_Y;  // from the design to the frame, both the same
  float HEIGHT;            // of the frame in design units, where it is less than the design's
  float offsetX, offsetY;  // the margins at the sides in pixels; half of what the frame lacks in height
  bool bWHRatio4_3, bWHRate2;

  bool isWHRatio4_3() const { return bWHRatio4_3; }
  bool isWHRate2() const { return bWHRate2; }
  float fullScreenWndOffsetY() const { return bWHRatio4_3 ? 0 : offsetY; }
  // The frame between its margins, in design units: what a window can fill.
  Size area() const { return {(FRAME_WIDTH - 2 * offsetX) / SCALE_X, FRAME_HEIGHT / SCALE_Y}; }
};

class Box;

extern mxLayout g_Layout;
// Once, when the frame is known.
void createLayout();
// On a screen that is lower than the design, what needs more height is drawn smaller, in the middle: a column, and what
// stands in a stack by its own height or by what it holds. A layout that is made for the whole height of the design
// says so: <stack height="1480"/>.
void fitHeight(Box& layout);
