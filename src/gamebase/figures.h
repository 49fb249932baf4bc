// Figures and effects by the paths that the game calls them: "animation/hero/caocao/caocao",
// "effect/spine/ui_box/ui_box". In this order: a file of that path below res/, in our own form or as the artists' tool
// writes it, unless nobody would see it; what the rules of art_rules.cpp make of the path. Parsed once and kept until
// nobody uses it.
#pragma once
#include <algorithm>
#include <string_view>

#include "engine/skeleton_data.h"

// Nothing, with one line in the log, when there is no such drawing. Needs no screen: `duration` tells how long a
// sequence takes.
Ref<const SkeletonData> figureData(std::string_view path);
void releaseUnusedFigures();

// How far a figure at rest reaches behind its feet and before them, at its own size. Only the game's own drawings keep
// to their place: what others draw is as large as the rules say, however wide it is.
struct Reach {
  float behind = 0, before = 0;
  // `scale`, or less for a figure that would be wider than `width` at that.
  float fitting(float scale, float width) const { return std::min(scale, width / std::max(1.f, behind + before)); }
};
inline Reach reachOf(const SkeletonData& figure) {
  return figure.standIns.empty() ? Reach{} : Reach{std::max(0.f, -figure.left), std::max(0.f, figure.right)};
}
