// Characters as pictures. The two cuts of the game: names and titles are written with the brush, all else is printed.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "engine/texture.h"

enum class Font : std::uint8_t { Text, Title };

// Another file for one of the cuts, such as the one that a language wants.
void setFontFile(Font font, const std::string& path, int face = 0);
// The same file with the letter forms of another language, where it holds several faces.
void setFontFace(Font font, int face);

struct Glyph {
  const Texture* texture = nullptr;  // none for blanks
  Rect area;                         // its pixels in the texture
  Vec2 offset;                       // from the pen on the base line to the lower left corner
  float advance = 0;                 // as below
};

// `stroke` is how far an outline reaches beyond the letter; 0 gives the letter itself. It stays while `glyphAge` does.
const Glyph& glyph(Font font, float size, float stroke, char32_t character);
int glyphAge();
// All of these work without a window.
float advance(Font font, float size, char32_t character);
float ascent(Font font, float size);  // from the base line to the top of a line
float lineHeight(Font font, float size);

// Steps through UTF-8 text. Broken bytes come out as U+FFFD, one each.
char32_t nextCharacter(std::string_view& text);
size_t characterCount(std::string_view text);
void appendUtf8(std::string& text, char32_t character);
