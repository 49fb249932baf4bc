// Artifacts: treasures of the player himself, grouped in fates of three.
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "gamebase/record.h"
#include "gamebase/types.h"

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

inline constexpr EAttrType ArtifactAttrType[] = {EAttrType::PhysicAttack, EAttrType::PhysicDefend,
                                                 EAttrType::MagicAttack, EAttrType::MagicDefend, EAttrType::HP};
using ArtifactValues = std::array<double, std::size(ArtifactAttrType)>;
std::optional<ArtifactValues> artifactValues(const ArtifactState& state);  // nothing for an unknown artifact
struct ArtifactAttrs {
  ArtifactValues now, next;  // at this level and the one after
};

class qnArtifactHandler {
 public:
  // Nothing for what is not activated.
  const ArtifactState* getArtifactInfo(int artifactId) const;
  const ArtifactFateState* getArtifactFateInfo(int fateId) const;
  std::optional<ArtifactAttrs> getArtifactAttr(int artifactId) const;

  bool fateCanUpgrade(int fateId) const;
  bool canUpgradeOrActive(int artifactId) const;
  bool canStarUp(int artifactId) const;
  bool hasRedPoint() const;
};
