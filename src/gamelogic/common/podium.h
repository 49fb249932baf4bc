// The first three of a ranking on their steps: `<podium/>`, first in a page with the scene that its layout names.
#pragma once
#include <vector>

class Node;
struct RankDetail;

// A step without its rank among the entries stays empty. A touch asks for the player's card.
void showPodium(Node& podium, const std::vector<RankDetail>& ranking);
