/*
 * Reads the player's artifacts and fates in a form that needs no null checks, and draws the cells
 * and effect lines that several windows share. What is not active counts as level 0, and the
 * drawing relies on that to gray cells and hide stars.
 */
#include "gamelogic/artifacts/parts.h"

#include "engine/label.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"

ArtifactState artifactState(int artifactId) {
  const ArtifactState* const active = g_Self->kArtifactHandler->getArtifactInfo(artifactId);
  return active ? *active : ArtifactState{};
}

int fateLevel(int fateId) {
  const ArtifactFateState* const active = g_Self->kArtifactHandler->getArtifactFateInfo(fateId);
  return active ? active->Level : 0;
}

// Stays at the top level once there, so callers can detect the top by getting their own level
// back.
int nextArtifactLevel(int level) { return std::min(level + 1, mxArtifactUpgradeTable.maxLevel()); }

void showArtifacts(Node& row, const ArtifactFateRow& fate, std::function<void(int)> touched) {
  fillSlots(row, fate.setList, [&touched](Node& cell, int artifactId) {
    const qnArtifactHandler& artifacts = *g_Self->kArtifactHandler;
    const ArtifactRow* const artifact = mxArtifactTable.getRecord(artifactId);
    cell.visible = artifact != nullptr;
    if (!artifact) return;
    const ArtifactState state = artifactState(artifactId);
    // The tag lets the calling window find the cell of an artifact again.
    cell.tag = artifactId;
    qnItem item(cell.at("item"));
    item.refreshAward({EResourceType::Props, artifact->propsId});
    item.setGray(state.Level == 0);
    if (state.Level > 0) item.setItemNumber(text(10014, state.Level));
    // The tap outlives this call, so it copies the handler, which the surrounding lambda only
    // borrows.
    if (touched) item.onTap([touched, artifactId] { touched(artifactId); });
    mxUIEffect::centerHeroStar(cell.at("ownStars"), state.Star, mxArtifactStarTable.maxStar());
    cell.at("ownStars").opacity = state.Level > 0 ? 1 : 0;
    cell.at("point").visible = touched && (artifacts.canUpgradeOrActive(artifactId) || artifacts.canStarUp(artifactId));
  });
}

void showEffects(Node& lines, int buffId, double base, double growth, int level) {
  // Two lines, for this level and the next; at the top both show the same.
  fillSlots(lines, std::array{level, nextArtifactLevel(level)}, [&](Node& line, int shown) {
    line.at<Label>("lbLevel").setText(text(10014, shown));
    line.at<Label>("lbEffect").setText(mxHeroBuffTable.getBuffDesc(buffId));
    // base is the strength at level 1, and each further level adds growth: 0.1 and 0.05 at level 3
    // give 0.1 + 0.05 * 2, or 20%.
    line.at<Label>("lbStrength").setText(fillText("%s%%", (base + growth * (shown - 1)) * 100));
  });
}
