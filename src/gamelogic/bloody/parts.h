// What several windows of the fight to the end show.
#pragma once
#include <string>

#include "gamecore/contests/bloody_handler.h"

class Button;
class Node;
class mxMoneyPanel;

inline constexpr int kBloodyScene = 137;
inline constexpr const char* kFoodPicture = "image/qn_bloody/food.png";

mxBloodyHandler& bloody();
const BloodyBaseInfo& bloodyRun();

std::string bloodyWinsText(int wins, int level);  // "3/10"; the endless level has no goal
bool isBloodyFight();                             // the last battle that has begun
void showFood(mxMoneyPanel& money);               // in its second place

// <bloody_attacks/>, anew each second.
void showAttacks(Node& attacks);
void offerAttacks();

// The button shows the ability and explains it; without one it hides.
void showAbility(Button& button, int abilityId);
// <bloody_team/>. `inFull`: with their stars and level, not only who they are.
void showBloodyTeam(Node& row, const BloodyTeamInfo& team, bool inFull);
