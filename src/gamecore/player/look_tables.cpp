/*
 * Defines the two tables of looks, both ordered by their sort column, which is the order getList
 * passes on.
 */
#include "gamecore/player/look_tables.h"

Looks<HeadFrameRow> mxHeadFrameTable{"config/qn_headFrameCsv", by<&HeadFrameRow::id>, sortedBy<&HeadFrameRow::sort>};
Looks<PlayerStyleRow> mxPlayerStyleTable{"config/qn_playerStyleCsv", by<&PlayerStyleRow::id>,
                                         sortedBy<&PlayerStyleRow::sort>};

std::string getHeadFramePath(int frameId) {
  const HeadFrameRow* const frame = mxHeadFrameTable.getRecord(frameId);
  // An id without a row still yields a picture path.
  return frame ? frame->icon : "image/qn_icon/headborder/0.png";
}
