// A player's face in his frame. In a layout it is `<player_head size="88"/>`.
#pragma once

class Node;
struct RoleBaseInfo;

void showPlayerHead(Node& head, const RoleBaseInfo& player);
