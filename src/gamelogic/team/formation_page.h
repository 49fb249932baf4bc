// The battle team, to be set up with no fight ahead: `<formation/>` in the layout of whoever shows it.
#pragma once
#include "gamebase/events.h"
#include "gamelogic/team/saved_teams.h"
#include "gamelogic/team/team_board.h"

class qnFormationWnd {
 public:
  qnFormationWnd(Node& page, Node& scenery);  // the scenery stands behind the page, and shows with it

  void refresh();  // shows it
  void hide();

 private:
  void onFormationChanged();

  Node &page_, &scenery_;
  TeamBoard board_{page_};
  SavedTeams savedTeams_{page_};
  const EventToken onFormation_, onTeams_;
};
