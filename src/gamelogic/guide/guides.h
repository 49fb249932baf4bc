// The scripts of the tutorial.
#pragma once
#include <span>

#include "gamelogic/guide/script.h"

inline constexpr const char *kMainWnd = "qnMainWnd", *kTeamWnd = "qnEmbattleWnd", *kVictoryWnd = "qnBalanceWinWnd";

// ---- The first stages of the campaign ----
inline constexpr int kFirstGuidedStage = 10'001, kLastGuidedStage = 10'006;
Script fromEntry(int stage);    // to its preview, from the main window
Script fromVictory();           // the same, from the victory over the stage before
Script fromPreview(int stage);  // to its result
Script toTheTavern();           // from the preview of a stage that wants a third hero
bool lacksThirdHero(int stage);
bool canBeTaught(int stage);  // the player has the heroes whom its lesson is about

// ---- A first visit to a mode ----
struct ModeGuide {
  int step;
  int func, markerFunc;  // what opens it, and under which the device remembers the visit
  const char* window;
  bool (*wasPlayed)();
  Script (*wayThere)();
  Script (*inside)();
};
std::span<const ModeGuide> modeGuides();
