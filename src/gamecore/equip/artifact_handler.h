// Artifacts: treasures of the player himself, grouped in fates of three.
#pragma once
#include <vector>

#include "gamebase/record.h"

struct ArtifactState {
  int Id{}, Level{}, Star{};
  double StarExp{};  // share of the way to the next star
  FIELDS(Id, Level, Star, StarExp)
};
struct ArtifactFateState {
  int FateId{}, Level{};
  FIELDS(FateId, Level)
};
struct ArtifactInfo {
  std::vector<ArtifactState> ArtifactList;
  std::vector<ArtifactFateState> FateList;
  FIELDS(ArtifactList, FateList)
};
