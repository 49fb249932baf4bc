// A team to be set up with no fight ahead: `<formation/>` in the layout of whoever shows it. It is the battle team,
// unless he gives it one of his own, which nobody else hears of.
#pragma once
#include "gamebase/events.h"
#include "gamelogic/team/saved_teams.h"
#include "gamelogic/team/team_board.h"

class qnFormationWnd {
 public:
  // The scenery stands behind the page, and shows with it.
  qnFormationWnd(Node& page, Node& scenery, FormationSlots* own = nullptr);

  void refresh();  // shows it
  void hide();

 private:
  void save();
  void onFormationChanged();
  double fightValue() const;
  SavedTeams::Use useOfSaved();

  Node &page_, &scenery_;
  FormationSlots* const own_;
  FormationSlots& team_;
  TeamBoard board_{page_, {.team = team_, .changed = [this] { save(); }}};
  SavedTeams savedTeams_{page_, useOfSaved()};
  const EventToken onFormation_, onTeams_;
};
