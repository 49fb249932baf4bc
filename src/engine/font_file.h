// Font files, read piece by piece: a game uses some hundred characters of the many thousand, and FreeType by itself
// would have the whole file in memory.
#pragma once
#include <string>

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/font.h"

// Whether one of the two cuts has its file. The other stands in for it, but texts are measured for both.
bool hasFont(Font font);
// A font that goes before both cuts, which help out with what it lacks. An empty path: none.
void setOwnFont(const std::string& path);

// Nothing when there is no such font.
FT_Face openFontFile(FT_Library library, const std::string& path, int face);
