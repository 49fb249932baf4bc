/*
 * Lets two teams be put together by hand, both held in teams_. Taps and drags on the grids, as
 * well as put and set, change the ids there and then call redraw, which builds both line-ups anew.
 * The grids hold no team of their own to keep in step: a change that skips redraw stays unseen.
 */
#include "gamelogic/combat/training/sparring_board.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/hero/hero_table.h"

namespace {
constexpr int kShownQualityLevel = 5;

// Side by side, there is room for a short name or for two lines.
std::string nameOnPlate(std::string name) {
  constexpr size_t shortName = 9;
  // Only the first blank becomes a line break: "Iron Guard" with 10 characters is split, "Red
  // Guard" with 9 stays on one line.
  if (const size_t blank = name.find(' '); blank != name.npos && name.size() > shortName) name[blank] = '\n';
  return name;
}

// Places without a hero record are left out, so the line-up may be shorter than the team; each
// entry carries its own cell.
Lineup lineupOf(const LocalTeam& team) {
  Lineup lineup;
  for (size_t place = 0; place < team.size(); ++place)
    if (const HeroRow* hero = mxHeroTable.getRecord(team[place]))
      lineup.push_back({.slot = LocalTeams::cellOf(place),
                        .heroTid = hero->id,
                        .qualityLevel = kShownQualityLevel,
                        .armsType = hero->armsType,
                        .armsLevel = 1,
                        .name = nameOnPlate(hero->name)});
  return lineup;
}
}  // namespace

SparringBoard::SparringBoard(Node& screen)
    : left_(screen.at("own"), ForceType::Left), right_(screen.at("enemy"), ForceType::Right) {
  // Called once for each side with the roles exchanged, so that heroes can be dragged across in
  // both directions.
  takeTouches(screen, left_, teams_.left, right_, teams_.right);
  takeTouches(screen, right_, teams_.right, left_, teams_.left);
}

void SparringBoard::takeTouches(Node& screen, TeamGrid& grid, LocalTeam& team, TeamGrid& otherGrid,
                                LocalTeam& otherTeam) {
  const auto swapWith = [this, &team](LocalTeam& goal) {
    // The handlers hold references to the teams inside teams_ and the board itself, so the board
    // must stay at its address while the grids can call them.
    return [this, &team, &goal](int from, int to) {
      // A swap also covers the move to an empty place: the 0 there comes back to where the hero
      // was. `from` is a cell of this grid, `to` one of the goal's.
      std::swap(team[LocalTeams::placeOf(from)], goal[LocalTeams::placeOf(to)]);
      redraw();
      return true;
    };
  };
  const auto takeOut = [this, &team](int cell) {
    team[LocalTeams::placeOf(cell)] = 0;
    redraw();
  };
  grid.takeTouches(screen, {.mayLift = [](int) { return true; },
                            .tapped = takeOut,
                            .dropped = swapWith(team),
                            .across = &otherGrid,
                            .crossed = swapWith(otherTeam)});
}

void SparringBoard::set(const LocalTeams& teams) {
  // Copied into the existing member, which keeps the handlers' references valid.
  teams_ = teams;
  redraw();
}

// Takes the first empty place, marked by 0, of the left team, and turns to the right one once the
// left is full. With both full, a bubble says so and nothing changes.
void SparringBoard::put(int heroTid) {
  for (LocalTeam* team : {&teams_.left, &teams_.right}) {
    const auto place = findIn(*team, 0);
    if (!place) continue;
    *place = heroTid;
    return redraw();
  }
  g_Bubble.bubbleInfo(getStringTable(10704));
}

// Each grid is given the other side's line-up as well, so a change in one team redraws both.
void SparringBoard::redraw() {
  const Lineup left = lineupOf(teams_.left), right = lineupOf(teams_.right);
  left_.refresh(left, right);
  right_.refresh(right, left);
}

void SparringBoard::free() {
  left_.free();
  right_.free();
}
