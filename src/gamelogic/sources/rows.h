// The rows of the windows that tell where to get something. Each function adds one to the list.
#pragma once
#include <functional>

#include "gamebase/item_ways.h"

class Button;
class Node;
struct BoxRow;

void addWayRow(Node& list, int way, const Award& needed);  // EItemGetWayType; nothing for one that leads nowhere
void addNoWayRow(Node& list);                              // says that there is no other
void addExchangeRow(Node& list, int moneyType);
void addComposeRow(Node& list, const Award& needed, std::function<void()> composing);
void addBoxRow(Node& list, const BoxRow& box);

void addCampaignRow(Node& list, int levelId, double lacking);  // while something is lacking, it sweeps for that
void addEliteRow(Node& list, int levelId);
void addTrialBossRow(Node& list, const WayEntry& way);

// No row leads the player away from a lesson of the tutorial.
void onTapUnguided(Button& button, std::function<void()> act);
