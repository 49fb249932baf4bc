#include "gamecore/player/look_tables.h"

Looks<HeadFrameRow> mxHeadFrameTable{"config/qn_headFrameCsv", by<&HeadFrameRow::id>, sortedBy<&HeadFrameRow::sort>};
Looks<PlayerStyleRow> mxPlayerStyleTable{"config/qn_playerStyleCsv", by<&PlayerStyleRow::id>};
