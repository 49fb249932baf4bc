/*
 * Defines the base settings and the step boxes of this mode.
 */
#include "gamecore/contests/bgz_tables.h"

BaseTable<BgzBase> kBgzBaseTable{"config/bgz/qn_bgzBaseJson"};
BgzBoxes mxBgzBoxTable{"config/bgz/qn_bgzBoxCsv", source<EItemGetWayType::GetWay_Bgz, &BgzBoxRow::awardList>};
