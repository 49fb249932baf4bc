#pragma once

// Whether it matters who stands where: of so many hard fights of a sensible player, how many each placement wins.
void comparePlacements(int fights, int seed);
