#include "engine/log.h"

#include <cstdio>
#include <set>

namespace {
bool enabled = true;
LogCapture* capture = nullptr;
// Texts may hold what a server has said, so there is no end to new ones: only their hashes are kept, and only so many.
constexpr size_t kMostRemembered = 4096;
std::set<size_t> written;
}  // namespace

void logLine(std::string_view line) {
  if (capture) {
    capture->lines.emplace_back(line);
    return;
  }
  std::fwrite(line.data(), 1, line.size(), stdout);
  std::fputc('\n', stdout);
  std::fflush(stdout);
}

void setLogEnabled(bool on) { enabled = on; }
bool isLogEnabled() { return enabled; }

void echoInfo(std::string_view text) {
  if (enabled) logLine("[INFO] " + std::string(text));
}
void warn(std::string_view text) { logLine("warning: " + std::string(text)); }
void warnOnce(std::string_view text) {
  // A capture wants to see the line even when an earlier test has caused it already.
  if (!capture && !written.insert(std::hash<std::string_view>()(text)).second) return;
  if (written.size() > kMostRemembered) written.clear();
  warn(text);
}

LogCapture::LogCapture() : outer_(capture) { capture = this; }
LogCapture::~LogCapture() { capture = outer_; }
bool LogCapture::contains(std::string_view part) const {
  for (const auto& line : lines)
    if (line.find(part) != line.npos) return true;
  return false;
}
