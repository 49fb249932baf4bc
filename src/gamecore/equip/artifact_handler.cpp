/*
 * Tells what artifacts and their fates are worth and whether they can be raised, by setting the
 * player's state in g_GameData against the artifact tables and his bags. The checks only answer;
 * none of them spends anything. hasRedPoint() runs them over each fate and the artifacts in it.
 */
#include "gamecore/equip/artifact_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"

namespace {
// An artifact he doesn't own comes back at level 0 and star 0, so activating it is simply the step
// to level 1. The result is a copy that callers may alter.
ArtifactState stateOf(int artifactId) {
  const ArtifactState* owned = g_Self->kArtifactHandler->getArtifactInfo(artifactId);
  return owned ? *owned : ArtifactState{artifactId};
}
}  // namespace

const ArtifactState* qnArtifactHandler::getArtifactInfo(int artifactId) const {
  return findIn(g_GameData->ArtifactInfo->ArtifactList, artifactId, &ArtifactState::Id);
}
const ArtifactFateState* qnArtifactHandler::getArtifactFateInfo(int fateId) const {
  return findIn(g_GameData->ArtifactInfo->FateList, fateId, &ArtifactFateState::FateId);
}

std::optional<ArtifactValues> artifactValues(const ArtifactState& state) {
  const ArtifactRow* record = mxArtifactTable.getRecord(state.Id);
  const ArtifactQualityRow* quality = record ? mxArtifactQualityTable.getRecord(record->quality) : nullptr;
  if (!quality) return std::nullopt;
  const ArtifactStarRow* star = mxArtifactStarTable.getRecord(state.Star);
  const auto value = [&](int base, int growth) {
    // Growth counts from level 1: base 100, growth 10, level 3 and rate 1.5 give (100 + 20) * 1.5
    // = 180. A star without a row leaves the value as it is.
    return (base + growth * (state.Level - 1)) * (star ? star->attrRate : 1);
  };
  const double attack = value(quality->atk, quality->atkGrowth), defence = value(quality->def, quality->defGrowth);
  // Same order as ArtifactAttrType; attack and defence each stand for both the physical and the
  // magic kind.
  return ArtifactValues{attack, defence, attack, defence, value(quality->hp, quality->hpGrowth)};
}

std::optional<ArtifactAttrs> qnArtifactHandler::getArtifactAttr(int artifactId) const {
  ArtifactState state = stateOf(artifactId);
  const auto now = artifactValues(state);
  if (!now) return std::nullopt;
  // At the highest level both halves of the result are equal.
  state.Level = std::min(state.Level + 1, mxArtifactUpgradeTable.maxLevel());
  // Whether there are values depends on the Id alone, which hasn't changed since the check above,
  // so the second result can't be empty.
  return ArtifactAttrs{*now, *artifactValues(state)};
}

bool qnArtifactHandler::fateCanUpgrade(int fateId) const {
  const ArtifactFateRow* record = mxArtifactFateTable.getRecord(fateId);
  const ArtifactFateState* fate = getArtifactFateInfo(fateId);
  const int next = (fate ? fate->Level : 0) + 1;
  // A fate never runs ahead of its artifacts: to go from level 2 to 3, each in its set must have
  // reached 3.
  return record && next <= mxArtifactUpgradeTable.maxLevel() &&
         std::ranges::all_of(record->setList, [next](int artifact) { return stateOf(artifact).Level >= next; });
}

bool qnArtifactHandler::canUpgradeOrActive(int artifactId) const {
  const ArtifactRow* record = mxArtifactTable.getRecord(artifactId);
  // The row of the level to be reached holds the price. There is none beyond the last level, which
  // ends the upgrades.
  const ArtifactLevelRow* next = mxArtifactUpgradeTable.getRecord(stateOf(artifactId).Level + 1);
  return record && next && g_Self->kPropsHandler->count(record->propsId) >= next->costSelf &&
         g_Self->kDataChange->owns(next->costList);
}

bool qnArtifactHandler::canStarUp(int artifactId) const {
  const ArtifactState state = stateOf(artifactId);
  if (!mxArtifactTable.getRecord(artifactId) || state.Level == 0 || state.Star >= mxArtifactStarTable.maxStar())
    return false;
  const ArtifactStarRow* star = mxArtifactStarTable.getRecord(state.Star);
  // The row of the present star sets the level needed to leave it. Without such a row neither
  // level nor item is asked for.
  return !star || (state.Level >= star->unlockLvl && g_Self->kItemHandler->getItemCount(EItemType::ArtifactStar) > 0);
}

bool qnArtifactHandler::hasRedPoint() const {
  // Closed until its release: it has no record to unlock.
  return !mxFunHelper.isLockNoTip(EFuncType::Artifact) &&
         std::ranges::any_of(mxArtifactFateTable.records, [this](const ArtifactFateRow& fate) {
           return fateCanUpgrade(fate.id) || std::ranges::any_of(fate.setList, [this](int artifact) {
                    return canUpgradeOrActive(artifact) || canStarUp(artifact);
                  });
         });
}
