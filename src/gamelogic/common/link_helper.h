// Links take the player to a feature, if it is open to him: tasks, events and the sources of things name them.
//
//   execLink("arena");
#pragma once
#include <string_view>

// Anything that is no link does nothing. False unless the player is on his way.
bool execLink(std::string_view key);

// Where a link is to lead inside the window that opens next. That window takes it and leaves -1.
inline int g_TrialType = -1;   // ETrialType
inline int g_LegionType = -1;  // ElegionFuncType
inline int g_SeasonType = -1;  // ESeasonTab
