/*
 * Binds the tables of troops and hero attributes and looks things up in them. The troop lookups
 * fall back to another row, while the attribute lookup gives null and leaves that case to its
 * caller.
 */
#include "gamecore/hero/arms_tables.h"

Table<ArmsLevelRow> mxArmsLevelTable{"config/arms/qn_armsLevelCsv"};
Table<ArmsRelationRow> mxArmsRelationTable{"config/arms/qn_armsRelationCsv"};
Table<NpcShowRow> mxNpcShowRecords{"config/npc/qn_npcShowCsv"};
Table<NpcAttrRow> mxNpcAttr1Table{"config/npc/qn_npcAttr1Csv"}, mxNpcAttr2Table{"config/npc/qn_npcAttr2Csv"},
    mxNpcAttr3Table{"config/npc/qn_npcAttr3Csv"};

const ArmsLevelRow& ArmsTable::getLevelRecord(int level) const {
  static const ArmsLevelRow none{};
  const ArmsLevelRow* row = mxArmsLevelTable.getRecord(level);
  // Level 1 answers for a missing level, and the empty static row if that is missing too, so the
  // returned reference stays valid.
  if (!row) row = mxArmsLevelTable.getRecord(1);
  return row ? *row : none;
}

bool ArmsTable::isWeaked(int attackerType, int targetType) const {
  const ArmsRelationRow* row = mxArmsRelationTable.getRecord(attackerType);
  if (!row) row = mxArmsRelationTable.getRecord(EArmsType::Archer);
  // An unknown attacker is judged as an archer, but a target outside 1 to 5 is never countered.
  if (!row || targetType < 1 || targetType > 5) return false;
  const int counters[] = {row->matrix1, row->matrix2, row->matrix3, row->matrix4, row->matrix5};
  // Target kinds count from 1: kind 3 reads counters[2], which is matrix3.
  return counters[targetType - 1] == 1;
}

const NpcAttrRow* NpcShowTable::getAttrRecord(int heroType, int level) const {
  switch (heroType) {
    case EHeroType::STR:
      return mxNpcAttr1Table.getRecord(level);
    case EHeroType::INT:
      return mxNpcAttr2Table.getRecord(level);
    case EHeroType::VIT:
      return mxNpcAttr3Table.getRecord(level);
    default:
      return nullptr;
  }
}
