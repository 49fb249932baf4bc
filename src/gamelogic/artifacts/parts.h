// What the windows of artifacts show alike.
#pragma once
#include <functional>

#include "gamecore/equip/artifact_handler.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/hero/look_tables.h"

class Node;

ArtifactState artifactState(int artifactId);  // level 0 while it is not active
int fateLevel(int fateId);
int nextArtifactLevel(int level);

// <artifact_cells/>: the three of a fate. With `touched` they take touches, and show what could be done.
void showArtifacts(Node& row, const ArtifactFateRow& fate, std::function<void(int artifactId)> touched = {});

// <artifact_effects/>: what an artifact or a fate does at that level, and at the next.
void showEffects(Node& lines, int buffId, double base, double growth, int level);
