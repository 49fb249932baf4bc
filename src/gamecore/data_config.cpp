#include "gamecore/data_config.h"

#include "gamecore/hero/growth_tables.h"

// A table that reads another one while it loads stands below it.
static constexpr DataFile* kLoadOrder[] = {
    &mxHeroLevelUpgradeTable,
    &mxHeroRarityTable,
};

std::span<DataFile* const> dataFiles() { return kLoadOrder; }

void mxDataConfig::init() {
  for (DataFile* file : kLoadOrder) file->load();
}
