// Files whose loss would be worse than a stop: what a player keeps must not give way to a new file because it could not
// be read, and without its data play goes wrong.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/json.h"

// A shipped file. Throws, with words for the player, when it is missing or broken.
Json needJson(const std::string& path);

// What the client keeps on this device; nothing when there is no such file. Throws, with words for the player, when it
// is there and can't be read.
std::optional<std::string> readIfThere(const std::string& path);
// The same for what can be done without. A damaged file is set aside.
Json readKept(const std::string& path);
// Makes room for a new file: what the old one held may still be mended. It only gets another name, for which even a
// full disk has room. Gives that name, and "" when the file can't be moved.
std::string setAside(const std::string& path, std::string_view ending = ".broken");
