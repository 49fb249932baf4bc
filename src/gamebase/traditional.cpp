#include "gamebase/traditional.h"

#include <opencc/opencc.h>

#include <algorithm>
#include <optional>

#include "engine/log.h"

namespace {
std::optional<opencc::SimpleConverter> openConverter() {
  try {
    return std::optional<opencc::SimpleConverter>(std::in_place, "s2tw.json");
  } catch (const std::exception& failure) {
    warn(std::string("no traditional Chinese: ") + failure.what());
    return std::nullopt;
  }
}
}  // namespace

std::string toTraditional(const std::string& simplified) {
  if (std::ranges::all_of(simplified, [](unsigned char byte) { return byte < 0x80; })) return simplified;
  static const auto converter = openConverter();
  try {
    return converter ? converter->Convert(simplified) : simplified;
  } catch (const std::exception&) {
    return simplified;  // not UTF-8: servers may send anything as a key
  }
}
