// A player's face in his frame. In a layout it is `<player_head size="88"/>`.
#pragma once

class Node;
class mxUIAnimation;
struct RoleBaseInfo;

void showPlayerHead(Node& head, const RoleBaseInfo& player);
// The same before the picture of his style: `<player_card/>`.
void showPlayerCard(Node& card, const RoleBaseInfo& player);
// The hero whose face that is, as a whole figure.
void showHeadHero(mxUIAnimation& figure, int headId);
