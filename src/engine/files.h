// Shipped files, read only, and the writable folder of this device.
#pragma once
#include <optional>
#include <string>
#include <string_view>

// A shipped file by its path, such as "config/hero/qn_heroCsv.json". What a build made of it (build/) goes first.
std::optional<std::string> readResource(std::string_view path);
bool resourceExists(std::string_view path);
// Where a shipped file lies on this device; empty when it does not exist.
std::string resourcePath(std::string_view path);
// The same where the place that RESOURCES names has it: such a file takes over from whatever the build has made.
std::string givenPath(std::string_view path);
// Where the game's own one lies, when that other is broken.
std::string ownPath(std::string_view path);

// The folder for what the client keeps, made when missing and open to its owner only. Ends with "/".
const std::string& writableFolder();
void setWritableFolder(std::string folder);

std::optional<std::string> readFile(const std::string& path);
// Written beside the old file and swapped in: a crash leaves the old or the new one, never half of either.
bool writeFile(const std::string& path, std::string_view content);
// The same while the game goes on: a frame has no time for disks. `readFile` gives the new content at once, and a disk
// that refuses is asked again after a while.
void writeLater(const std::string& path, std::string content);
void writeOn();        // every frame
void finishWriting();  // at the end: waits for the disk, and asks it once
bool appendFile(const std::string& path, std::string_view content);
