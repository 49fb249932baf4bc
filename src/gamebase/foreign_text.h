// Texts in another language than the player's own: for a server, whose readers have several.
#pragma once
#include <string>

#include "gamebase/language.h"

std::string textIn(ELanguageType language, int id);  // of the string table; what the language lacks is English
