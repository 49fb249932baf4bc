/*
 * Defines the tables of inscriptions, their levels and suits.
 */
#include "gamecore/equip/mowen_tables.h"

Table<MowenRow> mxMowenTable{"config/resource/qn_mowenCsv", by<&MowenRow::id>};
// An upId covers several levels, so the key needs both.
Table<MowenLevelRow> mxMowenLevelTable{"config/mowen/qn_mowenLevelUpgradeCsv",
                                       by<&MowenLevelRow::id, &MowenLevelRow::lvl>};
Table<MowenSuitRow> mxMowenSuitTable{"config/mowen/qn_mowenSuitCsv"};
