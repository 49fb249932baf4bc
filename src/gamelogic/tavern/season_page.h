// The season's tab of the tavern: what it has beside the draws that all tabs share.
#pragma once

class Node;

void bindSeasonPage(Node& tavern);
void refreshSeasonPage(Node& tavern);
bool areSeasonDrawsOpen();  // else the player is told
