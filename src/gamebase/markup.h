// The markup of rich texts: "[color=0xFF0000]red[/color] and [face=3]".
//
// Colour runs do not nest; a run that is never closed reaches to the end. What is no whole tag is plain text.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

struct MarkupRun {
  std::string_view text;       // a part of the text read
  std::optional<Color> color;  // none: the colour of the label
  std::string_view face;       // the number of an emoticon, in place of a text
};
std::vector<MarkupRun> parseString(std::string_view text);

// The text without its colour tags.
std::string removeColorString(std::string_view text);
// The text as a run of that colour, such as HEX_FONT_COLOR_RED; nothing for an empty text.
std::string getRichColorString(std::string_view text, std::string_view color);

// Lines with their line feeds; servers write "\n" out in letters, too.
std::vector<std::string> stringSplit(std::string_view text);
