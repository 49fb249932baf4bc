/*
 * Times loading every file that dataFiles() lists, as a median.
 */
#include "bench.h"
#include "gamecore/data_config.h"

FIGURE(tables_load_ms, "ms") {
  return millisecondsPer([] {
    for (DataFile* file : dataFiles()) file->load();
  });
}
