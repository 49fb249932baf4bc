#include "resistance.h"

#include <cstdio>
#include <set>

#include "engine/lists.h"

namespace {
using Fight = SensiblePlayer::Fight;

template <class Value>
double median(const std::vector<const Fight*>& fights, Value value) {
  std::vector<double> values;
  for (const Fight* fight : fights) values.push_back(value(*fight));
  const auto middle = values.begin() + std::ssize(values) / 2;
  std::ranges::nth_element(values, middle);
  return *middle;
}

// `known` are the places where he has fought before.
void printMode(const std::string& mode, const std::vector<const Fight*>& fights, std::set<std::string>& known) {
  int firstTries = 0, lostFirst = 0;
  for (const Fight* fight : fights)
    if (known.insert(fight->place).second) {
      ++firstTries;
      lostFirst += fight->stars == 0;
    }
  const auto brief = std::ranges::count_if(fights, [](const Fight* fight) { return fight->rounds <= 1; });
  const auto lost = std::ranges::count(fights, 0, &Fight::stars);
  std::printf("%-18s %6zu %5td %11d %4d (%2.0f %%) %10td %7.0f %11.2f\n", mode.c_str(), fights.size(), lost, firstTries,
              lostFirst, 100. * lostFirst / std::max(firstTries, 1), brief,
              median(fights, [](const Fight& fight) { return double(fight.rounds); }),
              median(fights, [](const Fight& fight) { return fight.enemyValue / fight.ownValue; }));
}
}  // namespace

void printResistance(const std::vector<std::vector<Fight>>& months) {
  std::set<std::string> known;
  std::vector<const Fight*> campaign;
  for (const std::vector<Fight>& fights : months) {
    std::map<std::string, std::vector<const Fight*>> modes;
    for (const Fight& fight : fights) modes[fight.mode].push_back(&fight);
    std::printf("\n%-18s %6s %5s %11s %11s %10s %7s %11s\n", "mode", "fights", "lost", "first tries", "of them lost",
                "one round", "rounds", "their power");
    for (const auto& [mode, fought] : modes) printMode(mode, fought, known);
    append(campaign, modes["Force"]);
  }
  const auto struck = std::ranges::count_if(campaign, [](const Fight* fight) { return fight->strikes > 0; });
  double share = 0;
  for (const Fight* fight : campaign) share += fight->strikeShare;
  std::printf("The formation strikes in %td of %zu fights of the campaign, for %.0f %% of the damage there.\n", struck,
              campaign.size(), 100 * share / double(std::max<std::ptrdiff_t>(struck, 1)));
}
