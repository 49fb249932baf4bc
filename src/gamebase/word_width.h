// The room that characters are given where a text is laid out character by character.
#pragma once
#include <string_view>

float wordsWidth(char32_t character, float fontSize);
// The width of the word that the text begins with, up to the next blank; 0 when it begins with a blank.
float nextSpaceWidht(std::string_view text, float fontSize);
