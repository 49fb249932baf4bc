// The game's data as a whole. How a table is made: gamebase/table.h.
#pragma once
#include <span>

#include "gamebase/table.h"

class mxDataConfig {
 public:
  // Reads every file of the load order. Once, before anybody logs in.
  void init();
  // Of a resource by its EResourceType; a fragment has the record of what it makes.
  bool hasResourceRecord(int type, int id) const;
};
inline mxDataConfig g_DataConfig;

std::span<DataFile* const> dataFiles();
