#include "engine/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

#include "engine/files.h"
#include "engine/font_file.h"
#include "engine/glyph_page.h"
#include "engine/log.h"

namespace {
FT_Library library() {
  static const FT_Library instance = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return instance;
}

struct Face {
  std::string path;
  int index = 0;
  FT_Face face = nullptr;
  float size = 0;

  FT_Face at(float wanted) {
    if (!face) face = openFontFile(library(), path, index);
    if (!face) {
      warnOnce("no font " + path);
      return nullptr;
    }
    if (size != wanted) {
      size = wanted;
      FT_Set_Char_Size(face, 0, FT_F26Dot6(wanted * 64), 72, 72);
    }
    return face;
  }
};

Face faces[] = {{"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 2},
                {"/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Bold.ttf", 0}};

// The cut that has the character: rare ones are missing from the brush font.
FT_Face faceFor(Font font, float size, char32_t character, FT_UInt& index) {
  for (const Font candidate : {font, font == Font::Text ? Font::Title : Font::Text}) {
    FT_Face face = faces[int(candidate)].at(size);
    index = face ? FT_Get_Char_Index(face, character) : 0;
    if (index != 0) return face;
  }
  FT_Face face = faces[int(font)].at(size);
  index = 0;
  return face;
}

std::vector<Ref<GlyphPage>> pages;
std::unordered_map<std::uint64_t, Glyph> glyphs;
std::unordered_map<std::uint64_t, float> advances;  // at size 1

std::uint64_t keyOf(Font font, float size, float stroke, char32_t character) {
  return std::uint64_t(character) | std::uint64_t(size * 8) << 24 | std::uint64_t(stroke * 8) << 40 |
         std::uint64_t(font) << 56;
}

// How much of each pixel is covered, from 0 to 255, row by row from the top.
struct Coverage {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;

  Coverage(int width_, int height_) : width(width_), height(height_), pixels(size_t(width_) * height_) {}
  std::uint8_t* row(int y) { return pixels.data() + size_t(y) * width; }
  const std::uint8_t* row(int y) const { return pixels.data() + size_t(y) * width; }
};

Coverage coverageOf(const FT_Bitmap& bitmap) {
  Coverage letter(int(bitmap.width), int(bitmap.rows));
  for (int y = 0; y < letter.height; ++y) std::copy_n(bitmap.buffer + y * bitmap.pitch, letter.width, letter.row(y));
  return letter;
}

// Of a pixel, the nearest covered one in its row: how many steps away, and how much that one lacks.
struct Nearest {
  int steps;
  float lack;
  float distance() const { return float(steps) + lack; }
};

// For the rows of a letter with `rim` more pixels on both sides.
std::vector<Nearest> nearestInRows(const Coverage& letter, int rim) {
  const int width = letter.width + 2 * rim;
  const auto spread = [](Nearest& to, const Nearest& from) {
    if (from.distance() + 1 < to.distance()) to = {from.steps + 1, from.lack};
  };
  std::vector<Nearest> nearest(size_t(width) * letter.height, {rim + 1, 0});
  for (int y = 0; y < letter.height; ++y) {
    Nearest* const row = nearest.data() + size_t(y) * width;
    for (int x = 0; x < letter.width; ++x)
      if (const int covered = letter.row(y)[x]) row[x + rim] = {0, 1 - float(covered) / 255};
    for (int x = 1; x < width; ++x) spread(row[x], row[x - 1]);
    for (int x = width - 2; x >= 0; --x) spread(row[x], row[x + 1]);
  }
  return nearest;
}

// The letter, and all around it that is no further away than `stroke`; it grows by `rim` pixels on every side. Stroking
// the curves would do the same, but those of a brush are so many that it takes four times as long.
Coverage outlined(const Coverage& letter, float stroke, int rim) {
  Coverage result(letter.width + 2 * rim, letter.height + 2 * rim);
  const std::vector<Nearest> nearest = nearestInRows(letter, rim);
  const int reach = rim + 1;
  std::vector<float> away(size_t(reach * reach));  // by rows and steps
  for (int i = 0; i < reach * reach; ++i) away[size_t(i)] = std::hypot(float(i / reach), float(i % reach));
  std::vector<float> closest(size_t(result.width));
  for (int y = 0; y < result.height; ++y) {
    std::ranges::fill(closest, stroke + 1);
    for (int from = std::max(y - 2 * rim, 0); from <= std::min(y, letter.height - 1); ++from) {
      const float* const rowAway = away.data() + std::abs(y - rim - from) * reach;
      const Nearest* const row = nearest.data() + size_t(from) * result.width;
      for (int x = 0; x < result.width; ++x)
        if (row[x].steps <= rim) closest[size_t(x)] = std::min(closest[size_t(x)], rowAway[row[x].steps] + row[x].lack);
    }
    for (int x = 0; x < result.width; ++x)
      result.row(y)[x] = std::uint8_t(std::clamp(stroke + 1 - closest[size_t(x)], 0.f, 1.f) * 255 + 0.5f);
  }
  return result;
}

void store(Glyph& glyph, const Coverage& shape) {
  const int width = shape.width, height = shape.height;
  if (width == 0 || height == 0 || width > GlyphPage::kWidth - 2 || height > GlyphPage::kHeight - 2) return;
  Vec2 at;
  if (pages.empty() || !pages.back()->place(width, height, at)) {
    pages.push_back(make<GlyphPage>());
    pages.back()->place(width, height, at);
  }
  std::vector<std::uint32_t> pixels(shape.pixels.size());
  std::ranges::transform(shape.pixels, pixels.begin(), [](std::uint8_t covered) { return covered * 0x01010101u; });
  glyph.texture = pages.back().get();
  pages.back()->add(at, width, height, std::move(pixels));
  glyph.area = {at.x, at.y, float(width), float(height)};
}

Glyph render(Font font, float size, float stroke, char32_t character) {
  Glyph result;
  FT_UInt index = 0;
  FT_Face face = faceFor(font, size, character, index);
  if (!face || FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0) return result;
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return result;
  const FT_GlyphSlot letter = face->glyph;
  const int rim = int(std::ceil(stroke));
  const Coverage shape = coverageOf(letter->bitmap);
  store(result, stroke > 0 && shape.height > 0 ? outlined(shape, stroke, rim) : shape);
  result.offset = {float(letter->bitmap_left - rim), float(letter->bitmap_top - int(letter->bitmap.rows) - rim)};
  return result;
}
}  // namespace

void setFontFile(Font font, const std::string& path, int face) {
  Face& slot = faces[int(font)];
  if (slot.path == path && slot.index == face) return;
  if (slot.face) FT_Done_Face(slot.face);
  slot = {path, face};
  glyphs.clear();
  advances.clear();
  pages.clear();
}

void releaseGlyphs() {
  if (pages.size() < 2) return;
  glyphs.clear();
  pages.clear();
}

void setFontFace(Font font, int face) { setFontFile(font, std::string(faces[int(font)].path), face); }

const Glyph& glyph(Font font, float size, float stroke, char32_t character) {
  const auto [found, added] = glyphs.try_emplace(keyOf(font, size, stroke, character));
  if (added) found->second = render(font, size, stroke, character);
  return found->second;
}

float advance(Font font, float size, char32_t character) {
  const auto [found, added] = advances.try_emplace(keyOf(font, 1, 0, character), 0.f);
  if (added) {
    FT_UInt index = 0;
    FT_Fixed units = 0;
    FT_Face face = faceFor(font, size, character, index);
    if (face && FT_Get_Advance(face, index, FT_LOAD_NO_SCALE, &units) == 0)
      found->second = float(units) / float(face->units_per_EM);
  }
  return found->second * size;
}

// Both cuts share one line, so that texts of both stand level: 0.88 above the base line, 0.27 below.
float ascent(Font, float size) { return size * 0.88f; }
float lineHeight(Font, float size) { return size * 1.15f; }

char32_t nextCharacter(std::string_view& text) {
  constexpr char32_t broken = 0xfffd;
  const auto first = static_cast<unsigned char>(text.front());
  text.remove_prefix(1);
  if (first < 0x80) return first;
  const int more = first >= 0xf0 && first < 0xf5 ? 3 : first >= 0xe0 ? 2 : first >= 0xc2 ? 1 : 0;
  if (more == 0 || first >= 0xf5 || text.size() < size_t(more)) return broken;
  char32_t character = first & (0x3f >> more);
  for (int i = 0; i < more; ++i) {
    const auto next = static_cast<unsigned char>(text[size_t(i)]);
    if ((next & 0xc0) != 0x80) return broken;
    character = character << 6 | (next & 0x3f);
  }
  text.remove_prefix(size_t(more));
  return character;
}

size_t characterCount(std::string_view text) {
  size_t count = 0;
  for (; !text.empty(); ++count) nextCharacter(text);
  return count;
}

void appendUtf8(std::string& text, char32_t c) {
  if (c < 0x80)
    text += char(c);
  else if (c < 0x800)
    (text += char(0xc0 | c >> 6)) += char(0x80 | (c & 0x3f));
  else if (c < 0x10000)
    ((text += char(0xe0 | c >> 12)) += char(0x80 | (c >> 6 & 0x3f))) += char(0x80 | (c & 0x3f));
  else
    (((text += char(0xf0 | c >> 18)) += char(0x80 | (c >> 12 & 0x3f))) += char(0x80 | (c >> 6 & 0x3f))) +=
        char(0x80 | (c & 0x3f));
}
