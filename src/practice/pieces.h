// Heroes and gear: pieces that are each of their own, made new for a player.
#pragma once

class Player;
struct EquipInfo;
struct MowenInfo;

// Saved games outlive data files: none can be made of what its table no longer has.
bool isPieceKnown(int type, int templateId);
// A hero whom he has already comes as fragments.
void givePiece(Player& player, int type, int templateId);
// Counts what a piece is worth, after any change of it.
void countEquip(EquipInfo& equip);
void countMowen(MowenInfo& mowen);
