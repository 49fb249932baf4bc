/*
 * Builds a ranking once, in the constructor: it scores the entrants, drops those without a
 * positive value, sorts and numbers them. top() and placeOf() then only read that list, which
 * points to the players and does not own them.
 */
#include "practice/boards.h"

#include <algorithm>

#include "engine/lists.h"

Leaderboard::Leaderboard(const std::vector<const Player*>& entrants, const ScoreOf& scoreOf) {
  for (const Player* who : entrants)
    if (const BoardScore score = scoreOf(*who); score.value > 0)
      places_.push_back({who, {.Rank = 0, .Value = score.value, .RankTm = score.since}});
  std::ranges::stable_sort(places_, {},
                           [](const Place& place) { return std::pair(-place.data.Value, place.data.RankTm); });
  int rank = 0;
  // Equal values still get different ranks: 90, 70, 70 become 1, 2, 3.
  for (Place& place : places_) place.data.Rank = ++rank;
}

std::vector<RankDetail> Leaderboard::top(size_t count) const {
  std::vector<RankDetail> details;
  for (const Place& place : std::span(places_).first(std::min(count, places_.size())))
    details.push_back({*place.who->data.RoleBaseInfo, place.data});
  return details;
}

std::optional<RankData> Leaderboard::placeOf(long long roleId) const {
  const auto found = findIn(places_, roleId, [](const Place& place) { return place.who->id(); });
  return found ? std::optional(found->data) : std::nullopt;
}
