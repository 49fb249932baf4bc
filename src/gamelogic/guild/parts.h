// What several screens of the guild show or ask alike.
#pragma once
#include "gamecore/guild/legion_handler.h"
#include "gamelogic/common/attempt.h"

class Node;

mxLegionHandler& myLegion();
const LegionInfo& myLegionInfo();
const LegionBaseInfo& myLegionBase();

// "emblem" and "lbName" in it.
void showLegionName(Node& place, const LegionBaseInfo& guild);
std::string memberCountText(const LegionBaseInfo& guild);  // "12/30"
// Of the player's own guild. <legion_head/>: emblem, name, id and leader. <legion_level/>: level and experience.
void showLegionHead(Node& head);
void showLegionLevel(Node& level);
std::string legionNotice();

Check diamondsOrShop(int price);
Check pastJoinCoolDown();  // else he is offered to end it
