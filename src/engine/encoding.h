// Forms that texts take in messages and addresses.
#pragma once
#include <string>
#include <string_view>

// 32 lower-case hexadecimal digits.
std::string getMd5(std::string_view text);

std::string encodeBase64(std::string_view text);
std::string decodeBase64(std::string_view text);  // "" when it is none

// Everything but ASCII letters, digits, ".", "-", "_" and "~" as "%" and two upper-case hexadecimal digits.
std::string urlencode(std::string_view text);
std::string urldecode(std::string_view text);
