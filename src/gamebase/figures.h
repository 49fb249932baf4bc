// Figures and effects by the paths that the game calls them: "animation/hero/caocao/caocao",
// "effect/spine/ui_box/ui_box". In this order: a file of that path below res/; what the rules of art_rules.cpp make of
// the path. Parsed once and kept until nobody uses it.
#pragma once
#include <string_view>

#include "engine/skeleton_data.h"

// Nothing, with one line in the log, when there is no such drawing.
Ref<const SkeletonData> figureData(std::string_view path);
// How long a sequence takes; 0 when there is none. Needs no screen.
float figureDuration(std::string_view path, std::string_view sequence);
void releaseUnusedFigures();
