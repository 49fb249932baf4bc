/*
 * Loads a recorded battle with the rows it needs, and fights it without a screen to give its
 * result as text.
 */
#include "gamecore/combat/battle_file.h"

#include "engine/files.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/battle_log.h"
#include "gamecore/combat/game_rows.h"

std::optional<BattleFile> readBattleFile(const std::string& path) {
  const std::optional<std::string> text = readFile(path);
  const std::optional<Json> file = text ? parseJson(*text) : std::nullopt;
  if (!file || !file->is_object()) return {};
  BattleFile battle{fromJson<BattleRecord>(*file), {}};
  // A bare BattleInfo has its teams at the top level, so the same object is read a second time as
  // the info.
  if (file->as_object().contains("Self")) battle.record.Info = fromJson<BattleInfo>(*file);
  const std::string rows = textOf(at(*file, "Rows"));
  if (rows.empty()) {
    battle.tables = gameRows();
    return battle;
  }
  // Looked up beside the battle file; without a slash, npos + 1 wraps to 0 and the folder is
  // empty.
  const std::optional<std::string> more = readFile(path.substr(0, path.rfind('/') + 1) + rows);
  if (const std::optional<Json> tables = more ? parseJson(*more) : std::nullopt)
    battle.tables = fromJson<BattleTables>(*tables);
  return battle;
}

std::string fightBattleFile(const BattleFile& file, bool withLog) {
  BattleLog log;
  // The log is declared first so that it is still there when the battle's destructor calls it.
  Battle battle(file.record, file.tables, withLog ? &log : nullptr);
  battle.fight();
  return log.text() + toText(toJson(battle.result())) + "\n";
}
