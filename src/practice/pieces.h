// Heroes and gear: pieces that are each of their own, made new for a player.
#pragma once

class Player;

// A hero whom he has already comes as fragments.
void givePiece(Player& player, int type, int templateId);
