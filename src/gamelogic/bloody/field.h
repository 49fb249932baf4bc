// Both teams of a run, and where a good of the shop can go: `<bloody_field/>` in a layout.
#pragma once
#include <functional>

#include "gamecore/contests/bloody_handler.h"
#include "gamelogic/team/team_grid.h"

class BloodyField {
 public:
  explicit BloodyField(Node& field);

  // Takes the marks away.
  void refresh(const BloodyTeamInfo& own, const BloodyTeamInfo& enemies);
  // Marks the places of `own` that the good can be bought for; a hero who would grow shows by how much.
  void markFor(const BloodyGood& good, const BloodyTeamInfo& own);
  void pick(int teamType, int slot);  // slot 0: nobody

  struct Hands {
    std::function<void(int teamType, int slot)> tapped;
    std::function<void(int slot)> chosen;  // a marked place
    std::function<bool()> mayLift;
    std::function<void(int from, int to)> dropped;  // he shows again with the next refresh
  };
  void takeTouches(Node& layer, const Hands& hands);

 private:
  Node* placeOf(int teamType, int slot);

  Node& field_;
  TeamGrid own_, enemies_;
};
