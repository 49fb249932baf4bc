// How the player's model speaks with the game server and with the app store. Whoever knows their languages stands above
// the model and says here how it is done; until then nobody hears.
#pragma once
#include <functional>
#include <string_view>

#include "engine/json.h"
#include "gamebase/types.h"

inline std::function<void(std::string_view message, Json record)> g_SendRequest = [](std::string_view, Json) {};
inline std::function<void()> g_SyncState = [] {};               // asks, unseen, for all that the player has
inline std::function<bool()> g_IsOnline = [] { return true; };  // the server would hear a request now
inline std::function<void()> g_RenewConnection = [] {};         // it is open, but silent
inline std::function<void(ESubRoleInfoType event)> g_ReportRole = [](ESubRoleInfoType) {};
inline std::function<bool()> g_IsGuest = [] { return true; };  // the player has no account of his own
