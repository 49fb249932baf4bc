#include "same_player.h"

#include <algorithm>

#include "engine/number_text.h"
#include "practice/player.h"
#include "practice/readers.h"
#include "server_fields.h"

namespace {
// The server tells of progress only when there is something to claim; the windows that show it ask as they open.
bool mayLag(std::string_view path) {
  const bool opensByDay = path.starts_with("NoviceTask") || path.starts_with("OperateInfo.HolidayTaskList");
  if (opensByDay && path.ends_with(".State")) return true;  // of days that are not open yet
  if (path.starts_with("OperateInfo") && path.ends_with(".Count")) return true;
  if (path.starts_with("EndlessMineBaseInfo")) return true;  // who has entered the mine goes by what that has told
  if (path == "LegionInfo.RollingInfo.RollingState") return true;  // its window puts idle reels to rest by itself
  if (path.ends_with(".Reach")) return !path.starts_with("PeerageInfo");  // the city shows that one
  return path.ends_with(".WeekDonate") || path == "OverlordInfo.LevelInfo.Exp";
}

// Names and texts of the server's own making are put into words on their way out.
bool isToBeWorded(const Json& kept) { return kept.is_string() && hasMark(kept.get_string()); }

// New tasks, whose places have opened to him, come when he looks at them.
bool mayBeShorter(std::string_view path) {
  return path == "DailyTaskInfo.TaskList" || path == "MonthTaskInfo" ||
         (path.starts_with("OperateInfo.HolidayTaskList") && path.ends_with(".TaskList"));
}

Json inOrder(Json list) {
  std::ranges::sort(list.get_array(), {}, [](const Json& item) { return toText(item); });
  return list;
}

void compare(const std::string& path, const Json& known, const Json& kept, std::string& found) {
  if (toText(known) == toText(kept) || mayLag(path) || isToBeWorded(kept)) return;
  if (known.is_object() && kept.is_object()) {
    for (const auto& [field, value] : kept.get_object())
      compare(path + '.' + std::string(field), at(known, field), value, found);
  } else if (known.is_array() && kept.is_array() && known.get_array().size() == kept.get_array().size()) {
    for (size_t i = 0; i < kept.get_array().size(); ++i)
      compare(path + '.' + numText(int(i)), known.get_array()[i], kept.get_array()[i], found);
  } else if (!mayBeShorter(path)) {
    constexpr size_t shown = 200;
    found += path + ": the client has " + toText(known).substr(0, shown) + ", the server " +
             toText(kept).substr(0, shown) + "\n";
  }
}
}  // namespace

std::string differencesFrom(const Player& player) {
  Json known = toJson(*g_GameData), kept = toJson(player.data);
  for (Json* const state : {&known, &kept}) leaveOutOwnFields("GameData", *state);
  std::string found;
  for (const auto& [name, part] : kept.get_object()) {
    const Json& own = at(known, name);
    if (part.is_array() && own.is_array())
      compare(std::string(name), inOrder(own), inOrder(part), found);
    else
      compare(std::string(name), own, part, found);
  }
  return found;
}
