/*
 * Defines the gem table, whose rows are found by id.
 */
#include "gamecore/equip/gem_tables.h"

Table<GemRow> mxGemTable{"config/resource/qn_gemCsv", by<&GemRow::id>};
