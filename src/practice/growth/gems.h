// Gems composed of gems: five of one shape and level make one of the next.
#pragma once
#include <vector>

#include "gamebase/award.h"

// What these become together; it adds to what the last of them adds to. Refused when they make no whole gem.
int composedGem(const std::vector<Award>& gems);
