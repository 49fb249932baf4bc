// Which drawing shows for each path that the game names. The tables stand in art_rules.cpp.
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/skeleton_data.h"

// `pictureRule` itself is declared beside what asks for it, in engine/pictures.h.

// The figure or effect for "effect/spine/ui_up/ui_up_3" and the like.
struct FigureRule {
  std::string drawing;
  std::span<const SkeletonData::StandIn> sequences;
};
FigureRule figureRule(std::string_view path);
bool isHeroPath(std::string_view path);
