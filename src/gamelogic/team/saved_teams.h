// The player's saved teams, in the place of the heroes on the bench: a tap makes one of them the battle team. A layout
// holds `<team_bench/>` and a button "btnTeam" that turns from the one to the other.
#pragma once
#include <functional>

#include "engine/node.h"

struct LayoutInfo;

// The places count from 1.
const LayoutInfo* savedTeamAt(int index);
LayoutInfo newTeamAt(int index);                         // what an empty place begins with
void showSavedTeam(Node& card, const LayoutInfo& team);  // its "lbName", "formation", and "head1" to "head5"

class SavedTeams {
 public:
  struct Use {
    std::function<bool(const LayoutInfo& saved)> isMarked;
    std::function<void(const LayoutInfo& saved)> choose;
  };
  static Use inBattle();
  explicit SavedTeams(Node& screen, Use use = inBattle());
  SavedTeams(const SavedTeams&) = delete;
  void open();  // before the first refresh: as he left it, but not on a page without a team
  void refresh();

 private:
  Node& screen_;
  const Use use_;
  bool isTeam_ = false;
};
