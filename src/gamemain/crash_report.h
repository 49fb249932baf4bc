// What the client tells of a fault that nobody has handled: in the log, on desktops in a dialog, on phones in a file
// that the support can ask for.
#pragma once
#include <string>
#include <string_view>

// Becomes the reporter of every guard.
void installCrashReport();

// A phone's report file; nothing on a desktop.
std::string reportFile(std::string_view platform, const std::string& writableFolder);
// Appends the report as one line of Base64 unless the file has grown too large.
void keepReport(const std::string& file, std::string_view report);
