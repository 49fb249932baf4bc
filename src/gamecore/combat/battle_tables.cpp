/*
 * Lays one set of tables over another and answers what the troop tables say about levels and
 * counters. An empty table gives a neutral answer: 0, or no counter.
 */
#include "gamecore/combat/battle_tables.h"

void BattleTables::add(const BattleTables& more) {
  // A row with a known id is replaced whole, fields left at their defaults included; other rows
  // stay.
  const auto merge = [](auto& rows, const auto& from) {
    for (const auto& [id, row] : from) rows.insert_or_assign(id, row);
  };
  // Lists have no ids to match by, so one that brings anything takes the place of the old one
  // entirely.
  const auto replace = [](auto& list, const auto& from) {
    if (!from.empty()) list = from;
  };
  merge(heroes, more.heroes);
  merge(skills, more.skills);
  merge(buffs, more.buffs);
  merge(formationSkills, more.formationSkills);
  merge(talismanAbilities, more.talismanAbilities);
  replace(npcAttrs, more.npcAttrs);
  replace(armsSuppress, more.armsSuppress);
  replace(armsRelation, more.armsRelation);
}

// A level outside the table counts as the first.
double BattleTables::suppressOf(int armsLevel) const {
  if (armsSuppress.empty()) return 0;
  const bool known = armsLevel >= 1 && armsLevel <= static_cast<int>(armsSuppress.size());
  return armsSuppress[known ? static_cast<size_t>(armsLevel - 1) : 0];
}

// An unknown attacker counts as the first row, but an unknown target is never countered. The
// target is checked against its own row, as rows may differ in length.
bool BattleTables::isWeaked(int attackerArms, int targetArms) const {
  if (armsRelation.empty()) return false;
  const bool known = attackerArms >= 1 && attackerArms <= static_cast<int>(armsRelation.size());
  const auto& row = armsRelation[known ? static_cast<size_t>(attackerArms - 1) : 0];
  return targetArms >= 1 && targetArms <= static_cast<int>(row.size()) && row[static_cast<size_t>(targetArms - 1)] == 1;
}
