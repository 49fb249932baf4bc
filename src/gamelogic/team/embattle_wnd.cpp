// The setup of the battle team, with the saved teams to choose from.
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/team/saved_teams.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/team/setup_wnd.h"

// Gives the shared setup window the player's battle team: the overrides hand it the board, the
// heroes who stand there and the automatic choice. The opening functions below either prepare it
// with a fight or merely redraw it.
class qnEmbattleWnd : public Wnd<qnEmbattleWnd, TeamSetupWnd> {
 public:
  static constexpr WndTraits traits{.layout = "embattle", .full = true};
  using TeamSetupWnd::prepare, TeamSetupWnd::redraw;

 private:
  TeamBoard& board() override { return board_; }
  Lineup team() const override { return lineupOf(g_Self->kFormation->slots); }
  int heroCount() const override { return g_Self->kHeroHandler->getHeroCount(); }
  void onAuto() override { g_Self->kFormation->onAutoFormation(); }
  // Has to come before the first refresh of the saved teams, as it settles whether they or the
  // bench are shown.
  void onShow() override { savedTeams_.open(); }
  void onRedrawn() override { savedTeams_.refresh(); }
  Opener again() const override { return showEmbattleReplay; }

  TeamBoard board_{*this};
  SavedTeams savedTeams_{*this};
};

// The opponents are read from the game data now, so they must have been stored there before this
// is called.
void showEmbattleNormal(int battleMode, long long param1, int param2) {
  showWnd<qnEmbattleWnd>().prepare({battleMode, param1, param2, *g_GameData->EnemyTeam});
}
void showEmbattleAgainst(const EnemyTeam& opponents, int battleMode, long long param1) {
  showWnd<qnEmbattleWnd>().prepare({battleMode, param1, 0, opponents});
}

// Names no fight, so nothing is prepared anew.
void showEmbattleReplay() { showWnd<qnEmbattleWnd>().redraw(); }
