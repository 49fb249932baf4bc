// Who a hero is, as the windows that present one show it.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "gamebase/attr.h"

class Button;
class Label;
class Node;
struct HeroBaseInfo;

namespace mxHeroHelper {
// Whole numbers by attribute: flat values rounded, rates rounded up.
std::map<int, double> getHeroAttributeTable(const std::vector<Attr>& attrs, double divisor = 1);
std::string getAttributeString(const Attr& attr);  // "ATK +120", "CRT +15%"

// <hero_caption/>: name, rarity, and country, type and arms, which tell about themselves. An awakened hero of the
// player's shows one rarity more, unless it is to be plain.
void setAvatarDescPath(Node& caption, int heroTid, bool plainRarity = false);
// The same of a hero as somebody has raised him: with his form and the step of his quality.
void setHeroCaption(Node& caption, const HeroBaseInfo& hero);
// A row of five <tb_item/>: his skills, none locked and without levels. Their tips tell of that level.
void showHeroSkills(Node& row, int heroTid, int level);
// <hero_ratings/>: what he is good at.
void setAvatarTagPath(Node& ratings, int heroTid);
// An attribute's icon and name, and a further button that tells about it as the icon does. Each may be missing.
void setHeroAttrTip(Button* icon, Label* name, int attrType, Button* extra = nullptr);
}  // namespace mxHeroHelper
