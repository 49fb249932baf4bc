// Figures and effects by the paths that the game calls them: "animation/hero/caocao/caocao",
// "effect/spine/ui_box/ui_box". In this order: a file of that path below res/; what the rules of art_rules.cpp make of
// the path. Parsed once and kept until nobody uses it.
#pragma once
#include <string_view>

#include "engine/skeleton_data.h"

// Nothing, with one line in the log, when there is no such drawing. Needs no screen: `duration` tells how long a
// sequence takes.
Ref<const SkeletonData> figureData(std::string_view path);
void releaseUnusedFigures();
