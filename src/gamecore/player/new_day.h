// Whether a day has begun. It comes with the player's whole state; what another answer has brought is to be asked for
// anew then:
//
//   whileShown({Event_Update_Data}, [this] {
//     if (day_.isNew()) GS_WorldBoss_Data_Req(false);
//   });
#pragma once
#include <utility>

#include "gamecore/player/game_data.h"

class NewDay {
 public:
  // Once for each.
  bool isNew() {
    const double end = endOfDay();
    return std::exchange(end_, end) != end;
  }

 private:
  static double endOfDay() { return g_GameData->RoleCommonInfo->NextRefresh; }
  double end_ = endOfDay();
};
