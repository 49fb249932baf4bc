// What raises the overlord pass.
#pragma once

class Player;
class World;

void gainOverlordExp(World& world, Player& player, int activity);
