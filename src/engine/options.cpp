/*
 * Reads whole numbers from the command line, or ends the program with status 2 and a message on
 * the error stream.
 */
#include "engine/options.h"

#include <charconv>
#include <cstdlib>
#include <iostream>

#include "engine/number_text.h"

void refuseOption(std::string_view why) {
  std::cerr << why << "\n";
  std::exit(2);
}

int optionNumber(std::string_view option, std::string_view given, int least, int most) {
  int number = 0;
  const auto [end, error] = std::from_chars(given.data(), given.data() + given.size(), number);
  // All of the text must be digits with at most a leading minus: "12x", "+5" and an overflowing
  // number are refused.
  if (error == std::errc() && end == given.data() + given.size() && number >= least && number <= most) return number;
  refuseOption(std::string(option) + " takes a number from " + numText(least) +
               (most == INT_MAX ? " on" : " to " + numText(most)) + ", not \"" + std::string(given) + '"');
}
