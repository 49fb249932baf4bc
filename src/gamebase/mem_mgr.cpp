/*
 * Frees unused figures, pictures and effects when a request is pending, and logs the resident
 * memory before and after. Requests only raise flags, so several of them before one update cost a
 * single pass.
 */
#include "gamebase/mem_mgr.h"

#include <cstdio>
#include <utility>

#include <malloc.h>
#include <unistd.h>

#include "engine/audio.h"
#include "engine/glyph_page.h"
#include "engine/log.h"
#include "engine/pictures.h"
#include "gamebase/figures.h"
#include "gamebase/ui_animation.h"

mxMemMgr& g_MemMgr = *new mxMemMgr;

int memoryInUseKb() {
  long pages = 0, resident = 0;
  if (std::FILE* file = std::fopen("/proc/self/statm", "r")) {
    if (std::fscanf(file, "%ld %ld", &pages, &resident) != 2) resident = 0;
    std::fclose(file);
  }
  return static_cast<int>(resident * (sysconf(_SC_PAGESIZE) / 1024));
}

void mxMemMgr::update() {
  if (!std::exchange(requested_, false)) return;
  echoInfo("clear start " + numText(memoryInUseKb()));
  clearSpinePoolAnimation();
  releaseUnusedFigures();
  releaseUnusedPictures();
  releaseUnusedEffects();
  // The trim comes last, so that it can also return what the calls above have just freed.
  if (std::exchange(handsBack_, false)) {
    releaseGlyphs();
    malloc_trim(0);
  }
  echoInfo("clear end " + numText(memoryInUseKb()));
}
