// The screens of the forge. They name a piece by its id, and look up how it stands and who wears it.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct Award;
struct HeroInfo;
struct ResourceStack;

void showEquipDetailWnd(const std::string& equipId);
// They go on with what a button has begun: its request is on its way when they open.
void showEquipAutoStarWnd(const std::string& equipId);
void showEquipAutoGemWnd(const std::string& equipId, int wantedPairs);
void showEquipAutoSelWnd(int wantedPairs, std::function<void(int wantedPairs)> chosen);

void showHeroGemWnd(const HeroInfo& hero);
void showGemsSelect(const std::string& equipId, int holeIndex);
// A gem of the bag, or else the one in that hole.
void showGemComposeWnd(int gemId, const std::string& equipId = {}, int holeIndex = 0);
void showGemComSelectWnd(const std::vector<ResourceStack>& gems, std::function<void(int gemId)> chosen);
void showGemPreviewWnd(const std::vector<Award>& gems, int composeIndex);

void showComposeWnd(int itemId, int wanted);
