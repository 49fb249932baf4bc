/*
 * Turns a list of fights into a table with a row for each mode, then adds a line on fights with
 * equals and one on the formation's strikes. printResistance groups pointers into the caller's
 * list, and printMode counts and takes medians within a group. The order of the fights matters, as
 * it decides which one is the first try at a place.
 */
#include "resistance.h"

#include <cstdio>
#include <set>

namespace {
using Fight = SensiblePlayer::Fight;

// Needs at least one fight. Of an even number it takes the upper middle: 1, 2, 3, 4 give 3.
template <class Value>
double median(const std::vector<const Fight*>& fights, Value value) {
  std::vector<double> values;
  for (const Fight* fight : fights) values.push_back(value(*fight));
  const auto middle = values.begin() + std::ssize(values) / 2;
  std::ranges::nth_element(values, middle);
  return *middle;
}

void printMode(const std::string& mode, const std::vector<const Fight*>& fights) {
  std::set<std::string> places;
  int lostFirst = 0;
  // insert succeeds once for each place, so a later win there doesn't make up for a lost first
  // try.
  for (const Fight* fight : fights)
    if (places.insert(fight->place).second) lostFirst += fight->stars == 0;
  const auto lost = std::ranges::count(fights, 0, &Fight::stars);
  const auto brief = std::ranges::count_if(fights, [](const Fight* fight) { return fight->rounds <= 1; });
  std::printf("%-18s %6zu %4td (%2.0f %%) %11zu %4d (%2.0f %%) %10td %7.0f %11.2f\n", mode.c_str(), fights.size(), lost,
              100. * double(lost) / double(fights.size()), places.size(), lostFirst,
              100. * lostFirst / double(places.size()), brief,
              median(fights, [](const Fight& fight) { return double(fight.rounds); }),
              median(fights, [](const Fight& fight) { return fight.enemyValue / fight.ownValue; }));
}
}  // namespace

void printResistance(const std::vector<Fight>& fights) {
  std::map<std::string, std::vector<const Fight*>> modes;
  for (const Fight& fight : fights) modes[fight.mode].push_back(&fight);
  std::printf("%-18s %6s %11s %11s %11s %10s %7s %11s\n", "mode", "fights", "lost", "first tries", "of them lost",
              "one round", "rounds", "their power");
  for (const auto& [mode, fought] : modes) printMode(mode, fought);

  // Whom he can't choose by their weakness.
  std::vector<const Fight*> equals;
  for (const Fight& fight : fights)
    if (const double share = fight.enemyValue / fight.ownValue;
        fight.mode.starts_with("GradeRace") && share > 0.9 && share < 1.1)
      equals.push_back(&fight);
  std::printf("Against equals in the grade race: %td of %zu lost.\n", std::ranges::count(equals, 0, &Fight::stars),
              equals.size());

  // Adds an empty list if he has no such fights, so it has to come after the table: median can't
  // take an empty one.
  const std::vector<const Fight*>& campaign = modes["Force"];
  const auto struck = std::ranges::count_if(campaign, [](const Fight* fight) { return fight->strikes > 0; });
  // The sum is averaged below over the fights with a strike: two with 0.3 and 0.5 print as 40 %.
  double share = 0;
  for (const Fight* fight : campaign) share += fight->strikeShare;
  std::printf("The formation strikes in %td of %zu fights of the campaign, for %.0f %% of the damage there.\n", struck,
              campaign.size(), 100 * share / double(std::max<std::ptrdiff_t>(struck, 1)));
}
