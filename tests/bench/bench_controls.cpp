#include "bench.h"
#include "engine/canvas.h"
#include "gamebase/layout.h"

// Some forty nodes, from nothing to where they stand; the file has been read before.
FIGURE(popup_open_ms, "ms") {
  if (!canvasRenderer()) openCanvas({.headless = true});
  return millisecondsPer([] { LayoutReaderLoad("set_music")->settle(); });
}
