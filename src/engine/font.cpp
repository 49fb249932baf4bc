/*
 * Turns characters into pictures with FreeType, packs them into texture pages and keeps them by
 * font, size, stroke and character. `glyph` answers from that store and calls `render` on a miss,
 * which finds a face, draws the letter, grows its outline if asked and places both. Widths go a
 * separate way through `advance`, which needs no picture. A change of font file empties both
 * stores, and `forgetGlyphs` raises the age by which holders of a `Glyph` can tell that theirs is
 * gone. The rest steps through UTF-8 and writes it.
 */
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
#include "engine/utf8.h"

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
  std::string otherPath{};  // by which other systems have it
  FT_Face face = nullptr;
  float size = 0;

  // The file is opened at the first use. One FreeType face serves all sizes, so whoever wants to
  // draw has to come through here to have the right one set.
  FT_Face at(float wanted) {
    if (!face) face = openFontFile(library(), path, index);
    if (!face && !otherPath.empty()) face = openFontFile(library(), otherPath, index);
    if (!face) {
      warnOnce("no font " + path);
      return nullptr;
    }
    if (size != wanted) {
      size = wanted;
      // FreeType counts in 64ths, so 20 becomes 1280; at 72 dots an inch a point is a pixel.
      FT_Set_Char_Size(face, 0, FT_F26Dot6(wanted * 64), 72, 72);
    }
    return face;
  }
};

Face faces[] = {{"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 2},
                {"/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Bold.ttf", 0,
                 "/usr/share/fonts/truetype/lxgw-wenkai/LXGWWenKai-Medium.ttf"}};

Face ownFace{.path = {}};

// The first that has the character: rare ones are missing from the brush font.
FT_Face faceFor(Font font, float size, char32_t character, FT_UInt& index) {
  // The player's order of choice: the own font, the cut that was asked for, then the other cut.
  // Index 0 means that a face lacks the character.
  for (Face* candidate : {&ownFace, &faces[int(font)], &faces[font == Font::Text ? 1 : 0]}) {
    if (candidate->path.empty()) continue;
    FT_Face face = candidate->at(size);
    index = face ? FT_Get_Char_Index(face, character) : 0;
    if (index != 0) return face;
  }
  FT_Face face = faces[int(font)].at(size);
  index = 0;
  return face;
}

// Each `Glyph` points into one of these without owning it, so the two are only ever cleared
// together.
std::vector<Ref<GlyphPage>> pages;
std::unordered_map<std::uint64_t, Glyph> glyphs;
int age = 1;                                        // of `glyphs`
std::unordered_map<std::uint64_t, float> advances;  // at size 1

// The character takes the low 24 bits, then come 16 each for size and stroke in eighths, then the
// font. Size 20 is stored as 160, and so is 20.05: sizes within the same eighth share one picture.
// Sizes and strokes must stay below 8192, or they run into the next field.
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
  // Rows in FreeType's bitmap lie `pitch` bytes apart, which can be more than the width.
  for (int y = 0; y < letter.height; ++y) std::copy_n(bitmap.buffer + y * bitmap.pitch, letter.width, letter.row(y));
  return letter;
}

// Of each pixel in a row, how far the nearest covered one in it is: in steps, and in what that one lacks.
struct Nearest {
  int steps;
  float lack;
};

// For a row of the letter with `rim` more pixels on both sides. Further away than those is too far.
void findNearest(const std::uint8_t* covered, int width, int rim, std::vector<Nearest>& row) {
  const auto spread = [](Nearest& to, const Nearest& from) {
    if (float(from.steps) + from.lack + 1 < float(to.steps) + to.lack) to = {from.steps + 1, from.lack};
  };
  // Everything starts as too far, then one pass carries distances to the right and one to the
  // left. A single full pixel with a rim of 2 ends as 2, 1, 0, 1, 2 steps.
  std::ranges::fill(row, Nearest{rim + 1, 0});
  for (int x = 0; x < width; ++x)
    if (covered[x]) row[size_t(x + rim)] = {0, 1 - float(covered[x]) / 255};
  for (size_t x = 1; x < row.size(); ++x) spread(row[x], row[x - 1]);
  for (size_t x = row.size() - 1; x > 0; --x) spread(row[x - 1], row[x]);
}

// The letter, and all around it that is no further away than `stroke`; it grows by `rim` pixels on every side. Stroking
// the curves would do the same, but those of a brush are so many that it takes four times as long.
Coverage outlined(const Coverage& letter, float stroke, int rim) {
  Coverage result(letter.width + 2 * rim, letter.height + 2 * rim);
  const size_t width = size_t(result.width);
  std::vector<float> closest(width * size_t(result.height), stroke + 1);
  std::vector<Nearest> nearest(width);
  std::vector<float> distances(width);
  const size_t reach = size_t(rim) + 1;
  // One column more than there are rows: the last one is for `rim + 1` steps, which `findNearest`
  // leaves where nothing is near. It keeps `stroke + 1`, which comes out as uncovered.
  std::vector<float> away(reach * (reach + 1), stroke + 1);  // by rows and steps
  for (size_t rows = 0; rows < reach; ++rows)
    for (size_t steps = 0; steps < reach; ++steps)
      away[rows * (reach + 1) + steps] = std::hypot(float(rows), float(steps));
  for (int y = 0; y < letter.height; ++y) {
    findNearest(letter.row(y), letter.width, rim, nearest);
    for (int rows = 0; rows <= rim; ++rows) {
      const float* const bySteps = away.data() + size_t(rows) * (reach + 1);
      for (size_t x = 0; x < width; ++x) distances[x] = bySteps[nearest[x].steps] + nearest[x].lack;
      // Each row of the letter reaches `rim` rows up and down, and the smallest distance wins.
      for (const int to : {y + rim - rows, y + rim + rows}) {
        float* const row = closest.data() + size_t(to) * width;
        for (size_t x = 0; x < width; ++x) row[x] = std::min(row[x], distances[x]);
      }
    }
  }
  std::ranges::transform(closest, result.pixels.begin(), [stroke](float distance) {
    // Full up to `stroke`, then fading out over one pixel: with a stroke of 2, a distance of 2.5
    // gives 128.
    return std::uint8_t(std::clamp(stroke + 1 - distance, 0.f, 1.f) * 255 + 0.5f);
  });
  return result;
}

// What is empty or too large for a page gets no texture and counts as a blank. Only the newest
// page is tried for room.
void store(Glyph& glyph, Coverage shape) {
  const int width = shape.width, height = shape.height;
  if (width == 0 || height == 0 || width > GlyphPage::kWidth - 2 || height > GlyphPage::kHeight - 2) return;
  Vec2 at;
  if (pages.empty() || !pages.back()->place(width, height, at)) {
    pages.push_back(make<GlyphPage>());
    pages.back()->place(width, height, at);
  }
  glyph.texture = pages.back().get();
  pages.back()->add(at, width, height, std::move(shape.pixels));
  glyph.area = {at.x, at.y, float(width), float(height)};
}

// The letter, and with a stroke its outline too: where one is drawn, so is the other.
void render(Font font, float size, float stroke, char32_t character) {
  Glyph& letter = glyphs[keyOf(font, size, 0, character)];
  letter.advance = advance(font, size, character);
  // The reference `letter` survives this insertion, as those into an unordered_map do. With a
  // stroke of 0 both names mean the same entry.
  Glyph& outline = glyphs[keyOf(font, size, stroke, character)];
  outline.advance = letter.advance;
  FT_UInt index = 0;
  FT_Face face = faceFor(font, size, character, index);
  // On failure both entries remain as blanks with their advance, so `glyph` finds them and does
  // not try again.
  if (!face || FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0) return;
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return;
  const FT_GlyphSlot drawn = face->glyph;
  // `bitmap_top` is measured up from the base line to the top row: 15 with 20 rows puts the lower
  // edge at -5.
  const Vec2 corner{float(drawn->bitmap_left), float(drawn->bitmap_top - int(drawn->bitmap.rows))};
  Coverage shape = coverageOf(drawn->bitmap);
  if (stroke > 0 && shape.height > 0) {
    const int rim = int(std::ceil(stroke));
    store(outline, outlined(shape, stroke, rim));
    outline.offset = corner - Vec2{float(rim), float(rim)};
  }
  // The outline has to be made before this, which gives the pixels away. An earlier call with
  // another stroke may have stored the letter already.
  if (!letter.texture) store(letter, std::move(shape));
  letter.offset = corner;
}
}  // namespace

void forgetGlyphs() {
  glyphs.clear();
  pages.clear();
  ++age;
}

bool hasFont(Font font) { return !ownFace.path.empty() || faces[int(font)].at(20) != nullptr; }

namespace {
void change(Face& slot, const std::string& path, int index) {
  if (slot.path == path && slot.index == index) return;
  if (slot.face) FT_Done_Face(slot.face);
  // The new slot has no face and size 0, so `at` opens the file and sets the size when it is next
  // needed.
  slot = {path, index};
  advances.clear();
  forgetGlyphs();
}
}  // namespace

void setFontFile(Font font, const std::string& path, int face) { change(faces[int(font)], path, face); }

void setOwnFont(const std::string& path) {
  change(ownFace, path, 0);
  // A file that cannot be opened is dropped at once, and the two cuts carry on alone.
  if (!path.empty() && !ownFace.at(20)) ownFace.path.clear();
}

void releaseGlyphs() {
  if (pages.size() > 1) forgetGlyphs();
}

void setFontFace(Font font, int face) { setFontFile(font, std::string(faces[int(font)].path), face); }

const Glyph& glyph(Font font, float size, float stroke, char32_t character) {
  const std::uint64_t key = keyOf(font, size, stroke, character);
  const auto found = glyphs.find(key);
  if (found != glyphs.end()) return found->second;
  render(font, size, stroke, character);
  return glyphs.at(key);
}

int glyphAge() { return age; }

// Kept as a share of the size, so one entry serves every size: 500 units of 1000 give 0.5, and 10
// at size 20. A failure is kept as 0.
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
  const size_t size = utf8Size(text);
  // The mask strips the length bits from the first byte. E4 B8 AD has size 3: 4, then 38 and 2D in
  // hex, make U+4E2D. `text` must not be empty, as at least one byte is taken off.
  char32_t character = size == 0 ? 0xfffd : text.front() & (0x7f >> (size > 1 ? size : 0));
  for (size_t at = 1; at < size; ++at) character = character << 6 | (text[at] & 0x3f);
  text.remove_prefix(std::max<size_t>(size, 1));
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
