// The map of the idle chapter: its five stages along a dotted road, and who stands on them.
#pragma once
#include "engine/geometry.h"

class Node;

void refreshIdleStages(Node& map);
Vec2 idleStagePlace(int chapter, int index);  // in the map
