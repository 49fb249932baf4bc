/*
 * Works out once how the design is scaled to the frame, and shrinks layouts that need more height
 * than the frame has. createLayout() replaces the global layout, which until then describes a
 * frame of exactly the design's size, so it must run before anything is measured by it.
 */
#include "gamebase/screen_fit.h"

#include <algorithm>

#include "engine/box.h"
#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/number_text.h"

mxLayout g_Layout;

mxLayout::mxLayout(Size frame) : FRAME_WIDTH(frame.w), FRAME_HEIGHT(frame.h), FRAME_SCALE(frame.h / frame.w) {
  bWHRatio4_3 = FRAME_SCALE < 1.775f;
  bWHRate2 = FRAME_SCALE >= 2;
  // A broad frame is filled by height, any other by width. 1536 x 2048 gives a scale of about 1.38
  // and margins of about 270; 1080 x 1920 gives 1.5, no margins, a HEIGHT of 1280 and an offsetY
  // of 100.
  SCALE_X = SCALE_Y = bWHRatio4_3 ? frame.h / DESIGN_HEIGHT : frame.w / DESIGN_WIDTH;
  offsetX = (frame.w - DESIGN_WIDTH * SCALE_X) / 2;
  const float height = FRAME_SCALE * DESIGN_WIDTH;
  const bool lacksHeight = !bWHRatio4_3 && !bWHRate2;
  HEIGHT = lacksHeight ? height : DESIGN_HEIGHT;
  offsetY = lacksHeight ? (DESIGN_HEIGHT - height) / 2 : 0;
}

void createLayout() {
  g_Layout = mxLayout(frameSize());
  echoInfo("FRAME_WIDTH=" + numText(int(g_Layout.FRAME_WIDTH)) +
           ", FRAME_HEIGHT=" + numText(int(g_Layout.FRAME_HEIGHT)));
}

namespace {
// A popup stands in the middle, and its title hangs above it.
constexpr float kAbovePopup = 56;

float neededHeight(Node& child, float width) {
  const Place& place = child.place();
  auto* const box = dynamic_cast<Box*>(&child);
  if (!box || !child.visible || place.isPinned()) return 0;
  if (place.height > 0) return place.height;
  const float height = box->wantedSize(place.width > 0 ? place.width : width - place.margin.across()).h;
  // The popup is centred, so the room for its title is needed below as well: 1200 becomes 1312.
  return place.fill.value_or(true) ? height : height + 2 * kAbovePopup;
}
}  // namespace

void fitHeight(Box& layout) {
  const Size area = g_Layout.area();
  if (area.h >= mxLayout::DESIGN_HEIGHT) return;
  float height = area.h;
  if (layout.flow == Flow::Column)
    height = std::max(height, layout.wantedSize(area.w).h);
  else
    for (const auto& child : layout.children()) height = std::max(height, neededHeight(*child, area.w));
  // If the height is the same as last time, the scale and place still hold.
  if (std::exchange(layout.place().height, height) == height) return;
  // At 1080 x 1920 the area is 1280 high. A layout that needs 1480 gets 1.5 * 1280 / 1480, about
  // 1.3, and is moved 73 pixels to the right.
  const float scale = g_Layout.SCALE_X * area.h / height;
  layout.place().changed();
  layout.scale = {scale, scale};
  layout.position.x = (g_Layout.FRAME_WIDTH - area.w * scale) / 2;
}
