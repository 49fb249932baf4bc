// What the campaign's windows share.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

class Node;
class mxForceHandler;

mxForceHandler& force();
struct ForceLevelRow;

std::string chapterTitle(int chapter);        // "Chapter 4"
const std::string& chapterName(int chapter);  // "Hulao Pass"
std::string chapterPicture(int chapter);
std::string stageNumber(int levelId);  // "2-3"
// The general who holds it, or else the place where it is fought.
const std::string& stageName(const ForceLevelRow& level);

Award staminaFor(int fights);
// Without the stamina for it, the player is shown where that comes from.
void previewStage(int levelId);
void sweepStage(int levelId, int times, bool fromGetWay = false);

bool isDoubled(const Award& drop, int mode);  // by an event that runs for that function
void showDrops(Node& row, const std::vector<Award>& drops);
void showStars(Node& row, int stars);  // of three
// The rays behind something that can be taken.
void setGlowing(Node& rays, bool glowing);
