// Both halves of the field in the player's hand: heroes are put on it, carried anywhere, and tapped away.
#pragma once
#include "gamecore/local_battle.h"
#include "gamelogic/team/team_grid.h"

class SparringBoard {
 public:
  explicit SparringBoard(Node& screen);

  const LocalTeams& teams() const { return teams_; }
  void set(const LocalTeams& teams);
  void put(int heroTid);  // on the first free place; the player's side fills first
  void redraw();
  void free();  // lets go of the figures until the next redraw

 private:
  void takeTouches(Node& screen, TeamGrid& grid, LocalTeam& team, TeamGrid& otherGrid, LocalTeam& otherTeam);

  LocalTeams teams_;
  TeamGrid left_, right_;
};
