// What the windows of the modes share.
#pragma once
#include <string>

#include "gamebase/award.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/screens.h"

class Node;
class mxUIAnimation;
struct Attempts;
struct UnlockSteps;

// Standing idle and so many pixels high, whether he is a soldier or a giant.
void showBossFigure(mxUIAnimation& figure, int heroTid, float height);
// <boss_stage/>: he stands above his name and his skills.
void showBossStage(Node& stage, int heroTid, const std::string& name);
// A sweep is one bolt from the sky, the figure "strike" on that stage. No touch is taken until `then`.
void strikeBoss(Node& stage, std::function<void()> then);

// Why the player can't go on to that floor or level yet, in the text `opensAt` if a higher level helps; empty if he
// can.
std::string whyCapped(const UnlockSteps& steps, int floorOrLevel, int opensAt = 10987);
// Without one, the player is offered more; with too few diamonds for `price`, the shop.
Check anAttempt(const Attempts& attempts, EBuyType mode, int price, int trialType = 0);
// A strip that shows only while it has something to say.
void showNotice(Node& strip, const std::string& notice);
