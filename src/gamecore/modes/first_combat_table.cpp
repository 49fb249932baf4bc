/*
 * Defines the table of first-battle texts, keyed by id.
 */
#include "gamecore/modes/first_combat_table.h"

Table<FirstCombatRow> mxFirstCombatTable{"config/qn_firstCombatCsv", by<&FirstCombatRow::id>};
