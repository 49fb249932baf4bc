// The server's clock, as it tells it.
#pragma once
#include "engine/json.h"

json::object gameEnv();
double nextRefresh();  // of everything that counts by the day: midnight
