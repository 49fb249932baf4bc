// Passwords and tokens at rest: nothing but this device can turn a protected text back.
#pragma once
#include <string>
#include <string_view>

std::string protect(std::string_view secret);
bool isProtected(std::string_view stored);
// "" when it was changed, or protected by another device. What an older version stored in clear comes back as it is.
std::string unprotect(std::string_view stored);
