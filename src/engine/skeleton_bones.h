// Where the bones of a figure are.
#pragma once
#include <vector>

#include "engine/skeleton_data.h"

// How much bones reach for their target just now, and to which side they bend.
struct IkPose {
  float mix, bend;
};

// In the figure's space, by `motions.bones`.
void placeBones(const Motions& motions, const std::vector<BonePose>& bones, const std::vector<IkPose>& iks,
                std::vector<Affine>& places);
// The same at rest, without reaching for anything.
std::vector<Affine> placesAtRest(const Motions& motions);
