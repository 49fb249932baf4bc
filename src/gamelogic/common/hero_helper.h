// Who a hero is, as the windows that present one show it.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "gamebase/attr.h"

class Button;
class Label;
class Node;

namespace mxHeroHelper {
// Whole numbers by attribute: flat values rounded, rates rounded up.
std::map<int, double> getHeroAttributeTable(const std::vector<Attr>& attrs, double divisor = 1);
std::string getAttributeString(const Attr& attr);  // "ATK +120", "CRT +15%"

// <hero_caption/>: name, rarity, and country, type and arms, which tell about themselves. An awakened hero of the
// player's shows one rarity more, unless it is to be plain.
void setAvatarDescPath(Node& caption, int heroTid, bool plainRarity = false);
// <hero_ratings/>: what he is good at.
void setAvatarTagPath(Node& ratings, int heroTid);
// An attribute's icon and name, and a further button that tells about it as the icon does. Each may be missing.
void setHeroAttrTip(Button* icon, Label* name, int attrType, Button* extra = nullptr);
}  // namespace mxHeroHelper
