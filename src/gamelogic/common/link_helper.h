// Links take the player to a feature, if it is open to him: tasks, events and the sources of things name them.
//
//   execLink("arena");
#pragma once
#include <string_view>

// Anything that is no link does nothing. False unless the player is on his way.
bool execLink(std::string_view key);
bool openFunction(int func);  // EFuncType, by the link that leads to it
