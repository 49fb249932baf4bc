// The game's window among the others of a desktop.
#pragma once
#include <string>

#include "engine/geometry.h"

void setWindowIcon(const std::string& drawing);  // by its path on this device
// Input methods show their suggestions below this place of the frame, where the next letter goes.
void setTypingPlace(const Rect& place);
// Phones show their keyboard, and lift what it would cover: they ask for the place as it comes.
void openKeyboard(const Rect& typingPlace);
