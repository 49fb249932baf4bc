#include "gamebase/traditional.h"

#include <opencc/opencc.h>

#include <algorithm>
#include <optional>
#include <string_view>

#include "engine/log.h"

namespace {
// What the dictionaries would write with the wrong one of two characters: names, and words that they cut elsewhere.
struct Phrase {
  std::string_view simplified, traditional;
};
constexpr Phrase phrases[] = {
    {"凌统", "凌統"},     {"文丑", "文醜"}, {"三斗米", "三斗米"}, {"天后", "天後"}, {"摆脱", "擺脫"},
    {"被复制", "被複製"}, {"并为", "並為"}, {"补签", "補簽"},     {"背包", "背包"}, {"熔炼", "熔煉"},
    {"高升", "高升"},     {"弦", "弦"},     {"账", "帳"},
};

// The next of them in the text, and where it stands.
std::pair<const Phrase*, size_t> nextPhrase(const std::string& text, size_t from) {
  std::pair<const Phrase*, size_t> next{nullptr, text.size()};
  for (const Phrase& phrase : phrases)
    if (const size_t at = text.find(phrase.simplified, from); at < next.second) next = {&phrase, at};
  return next;
}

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
  if (!converter) return simplified;
  try {
    std::string text;
    for (size_t from = 0;;) {
      const auto [phrase, at] = nextPhrase(simplified, from);
      text += converter->Convert(simplified.substr(from, at - from));
      if (!phrase) return text;
      text += phrase->traditional;
      from = at + phrase->simplified.size();
    }
  } catch (const std::exception&) {
    return simplified;  // not UTF-8: servers may send anything as a key
  }
}
