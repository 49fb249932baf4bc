#include "gamebase/screen_fit.h"

#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/number_text.h"

mxLayout g_Layout;

mxLayout::mxLayout(Size frame) : FRAME_WIDTH(frame.w), FRAME_HEIGHT(frame.h), FRAME_SCALE(frame.h / frame.w) {
  bWHRatio4_3 = FRAME_SCALE < 1.775f;
  bWHRate2 = FRAME_SCALE >= 2;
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
