/*
 * Splits a script into commands and can put a command back into one line of text.
 */
#include "script.h"

#include <iomanip>
#include <sstream>

std::string Command::text() const {
  std::string all;
  for (const std::string& word : words)
    all += (all.empty() ? "" : " ") + (word.find(' ') == word.npos ? word : '"' + word + '"');
  return all;
}

std::vector<Command> readScript(const std::string& text) {
  std::vector<Command> commands;
  std::istringstream lines(text);
  std::string line;
  // Skipped lines are counted too, so a command keeps its true place in the script.
  for (int number = 1; std::getline(lines, line); ++number) {
    if (line.empty() || line[0] == '#') continue;
    Command command{number, {}};
    std::istringstream words(line);
    // Quotes are dropped here, and text() restores them around words with a blank.
    for (std::string word; words >> std::quoted(word);) command.words.push_back(word);
    if (!command.words.empty()) commands.push_back(std::move(command));
  }
  return commands;
}
