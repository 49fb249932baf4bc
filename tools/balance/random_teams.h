#pragma once

// Lets random teams of that level and rarity (0: any) meet. Prints how long they fight, and how often each hero is
// among the winners.
void compareHeroes(int level, int rarity);
