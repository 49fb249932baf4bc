// Chests along a bar, each for so many points: `<target_track name="track" icon="kit/icon/sign"/>` in a layout.
//
//   std::vector<TrackTarget> chests;
//   for (const auto& row : mxLegionDonateTargetTable.records)
//     chests.push_back({row.target, row.awardList, isDonateTargetGetted(row.target)});
//   showTrack(at("track"), weekDonate, chests, GS_LegionAux_DonateTarget_Req);
//
// A chest that waits glows, and a touch claims it; any other tells what it holds.
#pragma once
#include <functional>
#include <vector>

#include "gamebase/award.h"

class Node;

struct TrackTarget {
  int need;                   // points
  std::vector<Award> awards;  // the first is shown
  bool taken;
  bool shines = false;  // a prize
};

struct TrackLook {
  bool toScale = false;   // chests stand by their points, not evenly; the bar is then never quite full
  bool twoAtEnd = false;  // the last chest shows two awards; the layout makes room with end="116"
};

// Up to six targets, the least first. `claim` hears of the points that the chest needs.
void showTrack(Node& track, double points, const std::vector<TrackTarget>& targets, std::function<void(int need)> claim,
               TrackLook look = {});

float trackPercent(double points, const std::vector<TrackTarget>& targets, bool toScale = false);
