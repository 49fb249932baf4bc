// UTF-8, as strictly as a reader of JSON takes it: no overlong forms, no surrogates.
#pragma once
#include <string_view>

// The bytes of the first character of a text that is not empty; 0 when it begins with none.
inline size_t utf8Size(std::string_view text) {
  const auto byte = [text](size_t at) { return at < text.size() ? static_cast<unsigned char>(text[at]) : 0; };
  const int first = byte(0);
  if (first < 0x80) return 1;
  if (first < 0xc2 || first > 0xf4) return 0;
  const int lowest = first == 0xe0 ? 0xa0 : first == 0xf0 ? 0x90 : 0x80;
  const int highest = first == 0xed ? 0x9f : first == 0xf4 ? 0x8f : 0xbf;
  if (byte(1) < lowest || byte(1) > highest) return 0;
  const size_t size = first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
  for (size_t at = 2; at < size; ++at)
    if ((byte(at) & 0xc0) != 0x80) return 0;
  return size;
}

inline bool isUtf8(std::string_view text) {
  for (size_t size; !text.empty(); text.remove_prefix(size))
    if ((size = utf8Size(text)) == 0) return false;
  return true;
}
