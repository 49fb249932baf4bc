// One level up, or as many as are left up to ten, each with its price: <level_offer name="…"/> in a layout.
#pragma once
#include <functional>

#include "gamebase/award.h"

class Button;
class Node;

// Once no level is left, the text `limit` stands in place of the prices. The second button, `many`, is grey already
// when only one is left.
void showLevelOffer(Node& offer, Button& many, int levelsLeft, int limit,
                    const std::function<Award(int levels)>& priceOf);
inline bool mayRaise(int levels, int levelsLeft) { return levelsLeft >= (levels > 1 ? 2 : 1); }
