/*
 * Remembers which entries were read, in memory and in one file for each owner. load must come
 * before setRead, since it sets the path.
 */
#include "gamebase/read_marks.h"

#include <algorithm>

#include "engine/files.h"
#include "engine/lists.h"
#include "engine/strings.h"

void ReadMarks::load(std::string_view owner, const std::vector<std::string>& current) {
  path_ = writableFolder() + std::string(owner) + name_;
  read_.clear();
  const std::string content = readFile(path_).value_or("");
  const auto entries = split(content, ",");
  for (const std::string& id : current)
    if (!id.empty() && contains(entries, id)) read_.push_back(id);
}

bool ReadMarks::isRead(const std::string& id) const { return contains(read_, id); }

// Writes the whole list anew, which also drops outdated marks from the file. An id must not
// contain a comma, or load would split it.
void ReadMarks::setRead(const std::string& id) {
  if (id.empty() || isRead(id)) return;
  read_.push_back(id);
  std::string content;
  for (const std::string& entry : read_) content += entry + ",";
  writeLater(path_, std::move(content));
}
