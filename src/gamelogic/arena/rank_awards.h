// The rows of the layout "arena_rankaward", which serves every contest that rewards ranks.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

class Node;

struct RankBand {
  std::string ranks;  // "4", "11—20"
  std::vector<Award> awards;
};
void showRankBand(Node& row, const RankBand& band);
