// The looks of texts by name, as res/layout/styles.xml has them: "title", "note", "value" …
#pragma once
#include <string_view>

#include "engine/text_layout.h"

// An unknown name gives the look of plain text, and a line in the log.
const TextStyle& textStyle(std::string_view name);
