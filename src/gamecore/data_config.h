// The game's data as a whole. How a table is made: gamebase/table.h.
#pragma once
#include <span>

#include "gamebase/table.h"

class mxDataConfig {
 public:
  // Reads every file of the load order. Once, before anybody logs in.
  void init();
};
inline mxDataConfig g_DataConfig;

std::span<DataFile* const> dataFiles();
