// What the campaign's windows share.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

class Node;
class mxForceHandler;

mxForceHandler& force();
std::string chapterTitle(int chapter);
std::string chapterPicture(int chapter);
std::string stageNumber(int levelId);  // "2-3"

Award staminaFor(int fights);
// Without the stamina for it, the player is shown where that comes from.
void previewStage(int levelId);
void sweepStage(int levelId, int times, bool fromGetWay = false);

bool isDoubled(const Award& drop, int mode);  // by an event that runs for that function
void showDrops(Node& row, const std::vector<Award>& drops);
void showStars(Node& row, int stars);  // of three
// The rays behind something that can be taken.
void setGlowing(Node& rays, bool glowing);
