// Texts of others in the player's language. The answer opens the window that shows both.
#pragma once
#include <string_view>

void translateLine(std::string_view text);  // of the chat, or a comment on a hero
void translateMail(std::string_view text);
