// The driver's script: a line for each command.
#pragma once
#include <string>
#include <vector>

struct Command {
  int line = 0;
  std::vector<std::string> words;  // "…" holds a word with spaces
  std::string text() const;        // as it was written
};

// Empty lines and those that begin with # are left out.
std::vector<Command> readScript(const std::string& text);
