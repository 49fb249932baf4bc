// Setting up a team.
#include "gamelogic/messages/msg_force.h"
#include "tour.h"

TEST_F(Tour, TeamSetup) {
  change(
      R"({"data": {"LayoutInfo": [{"Index": 1, "Name": "Wu Hu", "FormationId": 1, "Layout": [1002, 2002, 2014, 2009, 4010]},
                                     {"Index": 2, "Name": "Arena", "FormationId": 1, "Layout": [3014, 0, 1001, 3008, 0]}]}})");
  // Sends the request and waits until the window is up. The two longer entries start with it, so
  // that their taps find hero2014 and btnTeam.
  const auto open = [this] {
    GS_Force_FightPreview_Req(240005);
    until("qnEmbattleWnd");
  };
  visit({{"qnEmbattleWnd", open},
         {"qnEmbattleWnd speaking",
          [&] {
            open();
            tap("hero2014");
            // Keeps the two taps on the same hero apart.
            wait(0.1);
            tap("hero2014");
          }},
         {"qnEmbattleWnd saved", [&] {
            open();
            tap("btnTeam");
          }}});
}
