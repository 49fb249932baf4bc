/*
 * Defines the table of tutorial lines, keyed by talk, then turn.
 */
#include "gamecore/player/guide_talk_table.h"

Table<GuideTalkRow> mxGuideTalkTable{"config/qn_guideTalkCsv", by<&GuideTalkRow::talkId, &GuideTalkRow::turn>};
