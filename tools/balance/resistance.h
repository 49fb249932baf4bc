#pragma once
#include "sensible_player.h"

// How the modes resist him, over all his days, and what his formation does in the campaign.
void printResistance(const std::vector<SensiblePlayer::Fight>& fights);
