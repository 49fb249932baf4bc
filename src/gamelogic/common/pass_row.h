// The levels of a pass, each with an award for everybody and others for those who have bought it: `<pass_levels/>` in
// a layout, with its list "listLevels".
//
//   showPassLevels(at<ListView>("listLevels"), levels,
//                  {.reach = info.Level, .freeTaken = info.LowAward, .paidTaken = info.HighAward, .bought = isActive,
//                   .claim = GS_Overlord_LevelAward_Req, .offer = showOverlordActiveWnd});
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "gamebase/award.h"

class ListView;

struct PassLevel {
  int level;
  std::vector<Award> free, paid;  // the first one and the first two are shown
};

struct PassState {
  int reach;                 // awards up to this level are earned
  int freeTaken, paidTaken;  // and up to these they were taken
  bool bought;
  std::function<void(int level)> claim;
  std::function<void()> offer{};  // of the pass, to who touches a row and hasn't bought it
  bool paidAwardsOffer = false;   // it is the paid awards that offer it, and not the row around them
  std::optional<int> lit{};       // the line is lit up to another level than `reach`
};

void showPassLevels(ListView& list, std::vector<PassLevel> levels, PassState state);
