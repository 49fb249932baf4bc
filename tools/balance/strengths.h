#pragma once

// Lets a sensible player go through the campaign and prints how strong its teams have to be for him, as
// tools/data/campaign.py keeps it in STRENGTHS. Takes some minutes for each seed.
void measureStrengths(int days, int firstSeed, int seeds);
