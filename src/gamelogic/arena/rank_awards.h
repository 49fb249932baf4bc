// The rows of the layout "arena_rankaward", which serves every contest that rewards ranks.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

class Node;

struct AwardedRanks {
  std::string ranks;  // "4", "11—20"
  std::vector<Award> awards;
};
void showAwardedRanks(Node& row, const AwardedRanks& band);
