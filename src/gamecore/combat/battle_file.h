// A battle as a file: the record of a fight, to be fought again without a screen. `build/battle FILE.json` fights one.
//
//   {"CombatType": 37, "Info": {"RandomSeed": 1, "MaxRound": 20, "Self": [...], "Enemy": [...]}, "Touches": [...]}
//
// A file that holds the server's BattleInfo alone will do. The rows of heroes, skills and buffs are the game's own,
// unless "Rows" names a file that brings others: such a battle stays the same when the game's data change.
#pragma once
#include "gamecore/combat/battle_info.h"
#include "gamecore/combat/battle_tables.h"

struct BattleFile {
  BattleRecord record;
  BattleTables tables;
};
// Nothing when there is no such file, or no record in it.
std::optional<BattleFile> readBattleFile(const std::string& path);

// Fights it to the end: a line for each event where they are asked for, then the result.
std::string fightBattleFile(const BattleFile& file, bool withLog);
