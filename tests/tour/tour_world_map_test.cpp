/*
 * Brings up the world map and the windows of its market, farm, woodland, smithy and events. They
 * open by a direct call, except the map itself, which is asked for by a request, and onTab() adds
 * a tap where another tab is wanted.
 */
#include "gamecore/domain/world_map_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/screens.h"
#include "tour.h"

TEST_F(Tour, WorldMap) {
  // open is a plain function pointer. A lambda without captures converts to one, which is how the
  // woodland entry passes its 5001.
  const auto onTab = [this](void (*open)(), const char* tab) {
    return [=, this] {
      open();
      tap(tab);
    };
  };
  line().hasOwnFields = true;  // the quiz and the dice
  visit({{"qnWorldMapWnd", [] { GS_World_Data_Req(true); }},
         {"qnWorldMainWnd", showWorldMainWnd},
         {"qnWorldMainWnd studies", onTab(showWorldMainWnd, "tab2")},
         {"qnWorldMarketWnd", onTab(showWorldMarketWnd, "tab3")},
         {"qnWorldFarmWnd", [] { showWorldFarmWnd(4001); }},
         {"qnWorldWoodlandWnd", onTab([] { showWorldWoodlandWnd(5001); }, "tab2")},
         {"qnWorldSmithyWnd", showWorldSmithyWnd},
         {"qnWorldSmithyUpWnd", showWorldSmithyUpWnd},
         {"qnWorldSmithyCraftListWnd", showWorldSmithyCraftListWnd},
         {"qnWorldSmithytCraftActiveWnd", [] { showWorldSmithytCraftActiveWnd(3); }},
         {"qnWorldSmithyCastWnd", [] { showWorldSmithyCastWnd(1); }},
         {"qnWorldSmithyWnd at work",
          [] {
            // Asks for a cast if none is in the list yet, so that the smithy has work to show.
            if (g_Self->kWorldMapHandler->WorldInfo->SmithyInfo.CastList.empty()) GS_WorldSmithy_Cast_Req(1, 2);
            showWorldSmithyWnd();
          }},
         {"qnWorldEventAskWnd", showWorldEventAskWnd},
         {"qnWorldEventRollingWnd", showWorldEventRollingWnd}});
}
