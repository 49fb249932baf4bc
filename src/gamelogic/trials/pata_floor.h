// One floor of the tower, <tb_pata/>: its guard or its chest, what it gives, and the others who stand on it.
#pragma once
#include <functional>

class Node;

void showTowerFloor(Node& cell, int floor, std::function<void()> fight);  // `fight`: a touch on the next floor
void showFloorPlayers(Node& cell, int floor);
