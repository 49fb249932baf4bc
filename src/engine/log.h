// The log: one line on standard output, and whatever a test or a crash report wants to keep of it.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/number_text.h"

void logLine(std::string_view line);
// Phone builds switch `echo` off; warnings and errors are always written.
void setLogEnabled(bool enabled);
bool isLogEnabled();

namespace log_detail {
inline std::string piece(std::string_view text) { return std::string(text); }
inline std::string piece(const char* text) { return text ? text : "nil"; }
inline std::string piece(bool value) { return value ? "true" : "false"; }
template <class T>
requires std::is_arithmetic_v<T> std::string piece(T value) {
  if constexpr (std::is_floating_point_v<T>)
    return numText(static_cast<double>(value));
  else
    return numText(static_cast<long long>(value));
}
template <class T>
requires std::is_enum_v<T> std::string piece(T value) { return numText(static_cast<long long>(value)); }
}  // namespace log_detail

// Joins its arguments with tabs.
template <class First, class... Rest>
void echo(const First& first, const Rest&... rest) {
  if (!isLogEnabled()) return;
  std::string line = log_detail::piece(first);
  ((line += '\t', line += log_detail::piece(rest)), ...);
  logLine(line);
}
void echoInfo(std::string_view text);
void warn(std::string_view text);
// For faults that would repeat every frame: each text is written once in the life of the process.
void warnOnce(std::string_view text);

// Keeps the lines written while it lives, for tests.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  bool contains(std::string_view part) const;
  std::vector<std::string> lines;

 private:
  LogCapture* outer_;
  friend void logLine(std::string_view line);
};
