#pragma once
#include "sensible_player.h"

// How the modes resist him, month by month, and what his formation does in the campaign.
void printResistance(const std::vector<std::vector<SensiblePlayer::Fight>>& months);
