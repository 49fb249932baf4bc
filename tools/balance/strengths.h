#pragma once

// Lets a sensible player go through the campaign and prints how strong its teams have to be for him, as
// tools/data/campaign.py keeps it in STRENGTHS. Takes some minutes for each seed.
void measureStrengths(int days, int firstSeed, int seeds);
// The power of five of one hero, against his own, that is a fair fight for him: for each hero of the elite stages.
void measureFives(int seed);
