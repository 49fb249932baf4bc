/*
 * Defines the merge puzzle's two tables, each with its configuration path.
 */
#include "gamecore/games/fusion_tables.h"

BaseTable<FusionBase> kFusionBaseTable{"config/fusion/qn_fusionBaseJson"};
FusionLevels mxFusionTable{"config/fusion/qn_fusionLevelCsv"};
