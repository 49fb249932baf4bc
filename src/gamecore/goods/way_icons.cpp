/*
 * Defines the table of pictures, keyed by the way's id.
 */
#include "gamecore/goods/way_icons.h"

WayIcons mxGetwayClientTable{"config/qn_getwayClientCsv", by<&WayIconRow::id>};
