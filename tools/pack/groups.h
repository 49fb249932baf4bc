// Which drawings share texture pages: those that are shown together.
#pragma once
#include <map>

#include "drawing.h"

using Groups = std::map<std::string, std::vector<Drawing>>;

// All drawings below `res`, by the name of their group.
Groups findGroups(const std::filesystem::path& res);
