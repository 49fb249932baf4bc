#include "server_fields.h"

#include <map>
#include <set>

#include "engine/files.h"
#include "engine/strings.h"

namespace {
struct Names {
  std::set<std::string, std::less<>> known, own;
};
const std::map<std::string, Names, std::less<>>& list() {
  static const auto records = [] {
    std::map<std::string, Names, std::less<>> read;
    const std::string text = readResource("tools/drive/server_fields.txt").value_or("");
    for (const std::string_view line : split(text, "\n")) {
      const size_t colon = line.find(": ");
      if (colon == line.npos) continue;
      Names& names = read[std::string(line.substr(0, colon))];
      for (std::string_view name : split(line.substr(colon + 2), " ")) {
        if (name.starts_with('-')) names.own.emplace(name = name.substr(1));
        names.known.emplace(name);
      }
    }
    return read;
  }();
  return records;
}
const Names& namesOf(std::string_view record) {
  static const Names none;
  const auto found = list().find(record);
  return found == list().end() ? none : found->second;
}

// Some records have numbers for names: what they hold is what counts.
bool isNumber(std::string_view name) { return name.find_first_not_of("-0123456789") == name.npos; }

// Calls `visit` with every record in a value, and the name under which it stands.
template <class Value, class Visit>
void visitRecords(std::string_view name, Value& value, const Visit& visit) {
  if (value.is_array())
    for (auto& item : value.get_array()) visitRecords(name, item, visit);
  if (!value.is_object()) return;
  visit(name, value.get_object());
  for (auto&& member : value.get_object())
    visitRecords(isNumber(member.key()) ? name : std::string_view(member.key()), member.value(), visit);
}
}  // namespace

bool leaveOutOwnFields(std::string_view message, Json& record) {
  bool isLess = false;
  visitRecords(message, record, [&](std::string_view name, json::object& fields) {
    for (const std::string& own : namesOf(name).own) isLess |= fields.erase(own) > 0;
  });
  return isLess;
}

std::string unlistedFields(std::string_view message, const Json& record) {
  std::map<std::string, std::set<std::string>, std::less<>> unlisted;
  visitRecords(message, record, [&](std::string_view name, const json::object& fields) {
    for (const auto& field : fields)
      if (!isNumber(field.key()) && !namesOf(name).known.contains(field.key()))
        unlisted[std::string(name)].emplace(field.key());
  });
  std::string lines;
  for (const auto& [name, fields] : unlisted) {
    lines += name + ":";
    for (const std::string& field : fields) lines += " " + field;
    lines += "\n";
  }
  return lines;
}
