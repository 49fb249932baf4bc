/*
 * Hands out pictures whose pixels are loaded when they are first drawn. The index is read once
 * into a table of entries that point by number into `atlasPages`; a picture made from an entry
 * shares that page, and asking the page for its handle loads it. Letting go of a page drops its
 * pixels but not the page itself, so pictures that hold it stay usable and the next drawing loads
 * it again. Loose files get pages of their own, which leave their list once no picture holds them.
 */
#include "engine/atlas.h"

#include <SDL_image.h>
#include <zstd.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/canvas.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "engine/vital_files.h"

namespace {
const std::string kIndex = "art/index.json";
constexpr double kIdle = 5;  // seconds without being drawn

class Page : public Texture {
 public:
  Page(std::string file, Size size) : Texture(size), file_(std::move(file)) {}

  // Asking for the handle counts as drawing: it puts off the page's idle time and loads the pixels
  // if need be. The method is const for those who draw, hence the mutable time and the cast.
  // Without a renderer nothing is loaded.
  SDL_Texture* handle() const override {
    drawn_ = getGlobalTime();
    if (!isLoaded() && canvasRenderer()) const_cast<Page*>(this)->load();
    return Texture::handle();
  }
  // A page that was never drawn has the time 0, so it counts as idle once the clock is past
  // `kIdle`.
  bool isIdle() const { return getGlobalTime() > drawn_ + kIdle; }
  void forget() { close(); }

 protected:
  const std::string& file() const { return file_; }
  // False makes `load` paint the page gray. Other kinds of files override this.
  virtual bool fill() {
    const auto packed = readResource(file_);
    return packed && unpack(*packed);
  }

 private:
  void load() {
    // Comes first because `fill` writes its rows straight into the texture.
    open();
    if (fill()) return;
    warnOnce("broken texture page " + file_);
    // Covers the whole page, also the rows that `unpack` may have written before it failed.
    const std::vector<std::uint8_t> gray(size_t(size().w) * size_t(size().h) * 4, 160);  // seen, and see-through
    update(0, 0, int(size().w), int(size().h), gray.data());
  }

  // Some rows at a time: they stay in the processor's cache, and no page is ever in memory twice.
  bool unpack(std::string_view packed) {
    constexpr size_t rowsAtOnce = 64;
    const size_t height = size_t(size().h), rowBytes = size_t(size().w) * 4;
    const std::unique_ptr<ZSTD_DStream, decltype(&ZSTD_freeDStream)> stream(ZSTD_createDStream(), ZSTD_freeDStream);
    std::vector<std::uint8_t> pixels(rowsAtOnce * rowBytes);
    ZSTD_inBuffer in{packed.data(), packed.size(), 0};
    for (size_t top = 0; top < height; top += rowsAtOnce) {
      // A page 150 high comes in strips of 64, 64 and 22 rows.
      const size_t rows = std::min(rowsAtOnce, height - top);
      ZSTD_outBuffer out{pixels.data(), rows * rowBytes, 0};
      // One call may give fewer bytes than asked for. The stream and `in.pos` carry over from
      // strip to strip, so each one goes on where the last ended.
      while (out.pos < out.size) {
        // If a call neither reads nor writes anything, the data has ended too early; without this
        // test the loop would never end.
        const size_t before = in.pos + out.pos;
        if (ZSTD_isError(ZSTD_decompressStream(stream.get(), &out, &in)) || in.pos + out.pos == before) return false;
      }
      update(0, int(top), int(size().w), int(rows), pixels.data());
    }
    return true;
  }

  std::string file_;
  mutable double drawn_ = 0;
};

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
// Makes a new surface and leaves the given one to its owner. Nothing in gives nothing out, so
// failures pass through to the caller's test.
Surface converted(SDL_Surface* pixels, Uint32 format) {
  return {pixels ? SDL_ConvertSurfaceFormat(pixels, format, 0) : nullptr, SDL_FreeSurface};
}

// A file of any kind that SDL reads.
class PicturePage : public Page {
 public:
  PicturePage(const std::string& file, Size size, bool premultiplied)
      : Page(file, size), premultiplied_(premultiplied) {}

  static Surface read(const std::string& file) { return {readPixels(resourcePath(file)), SDL_FreeSurface}; }

 protected:
  bool fill() override {
    // SDL multiplies colours with their opacity in this one order of them.
    const Surface mixed = converted(read(file()).get(), SDL_PIXELFORMAT_ARGB8888);
    // The texture has the size that the file had when its picture was made; the file may have
    // changed since.
    if (!mixed || Size{float(mixed->w), float(mixed->h)} != size()) return false;
    if (!premultiplied_)
      SDL_PremultiplyAlpha(mixed->w, mixed->h, mixed->format->format, mixed->pixels, mixed->pitch,
                           mixed->format->format, mixed->pixels, mixed->pitch);
    const Surface pixels = converted(mixed.get(), SDL_PIXELFORMAT_RGBA32);
    if (!pixels) return false;
    update(0, 0, pixels->w, pixels->h, pixels->pixels);
    return true;
  }

 private:
  bool premultiplied_;
};

struct Entry {
  int page = 0;
  Rect area;
  Size size;
  Vec2 offset;
  Slice slice;
};

std::vector<Ref<Page>> atlasPages;  // they can be let go whether or not the index can be read
std::vector<Ref<Page>> filePages;

struct Atlas {
  ByText<Entry> entries;

  Atlas() {
    // Without it the files themselves are drawn, but half of it would leave holes in all windows.
    const bool isPacked = resourceExists(kIndex);
    if (!isPacked) warn("no packed pictures");
    const Json index = isPacked ? needJson(kIndex) : Json();
    for (const auto& [name, group] : recordOf(index)) addGroup(name, group);
  }

  void addGroup(std::string name, const Json& group) {
    std::ranges::replace(name, '/', '_');
    // The index counts pages within their group. With 3 pages already there, page 1 of this group
    // is number 4 in `atlasPages`.
    const int first = static_cast<int>(atlasPages.size());
    for (const Json& page : listOf(at(group, "pages"))) {
      const auto& size = listOf(page);
      if (size.size() != 2) continue;
      // The second page of a group "a/b" is the file "art/a_b.1.zst".
      const std::string file = "art/" + name + "." + std::to_string(int(atlasPages.size()) - first) + ".zst";
      atlasPages.push_back(make<Page>(file, Size{float(numberOf(size[0])), float(numberOf(size[1]))}));
    }
    for (const auto& [picture, place] : recordOf(at(group, "pictures"))) {
      const Entry& entry = entries.emplace(picture, readEntry(listOf(place), first)).first->second;
      // The cast turns a negative number into a huge one, so this one test catches both ends.
      if (size_t(entry.page) >= atlasPages.size()) throw std::runtime_error("The file " + kIndex + " is broken.");
    }
  }

  static Entry readEntry(const json::array& numbers, int firstPage) {
    // Missing numbers count as 0, so a list may stop before the slice.
    const auto number = [&](size_t i) { return i < numbers.size() ? float(numberOf(numbers[i])) : 0.f; };
    Entry entry;
    entry.page = firstPage + int(number(0));
    entry.area = {number(1), number(2), number(3), number(4)};
    entry.size = {number(7), number(8)};
    // The index measures from the top, pictures from the bottom: an area 60 high, 10 below the top
    // of a drawing of 100, lies 100 - 10 - 60 = 30 above its bottom.
    entry.offset = {number(5), number(8) - number(6) - number(4)};
    entry.slice = {number(9), number(10), number(11), number(12)};
    return entry;
  }
};

// Read at the first call. If that throws, the next call tries again.
Atlas& atlas() {
  static Atlas instance;
  return instance;
}

}  // namespace

void readAtlas() { atlas(); }

Ref<Picture> atlasPicture(std::string_view name) {
  const auto found = atlas().entries.find(name);
  if (found == atlas().entries.end()) return nullptr;
  const Entry& entry = found->second;
  auto picture = make<Picture>();
  picture->texture = atlasPages[size_t(entry.page)];
  picture->area = entry.area;
  picture->size = entry.size;
  picture->offset = entry.offset;
  picture->slice = entry.slice;
  return picture;
}

// The names are views into the table's keys; the table isn't changed after it has been read.
std::vector<std::string_view> packedNames(std::string_view begin) {
  std::vector<std::string_view> names;
  for (const auto& [name, entry] : atlas().entries)
    if (name.starts_with(begin)) names.push_back(name);
  std::ranges::sort(names);
  return names;
}

bool fitsGraphics(Size size) {
  SDL_RendererInfo graphics;
  // When the limits can't be asked for, no picture is refused.
  if (!canvasRenderer() || SDL_GetRendererInfo(canvasRenderer(), &graphics) != 0) return true;
  const int width = graphics.max_texture_width, height = graphics.max_texture_height;  // 0: any
  return (width == 0 || size.w <= float(width)) && (height == 0 || size.h <= float(height));
}

// The caller owns the surface and has to free it.
SDL_Surface* readPixels(const std::string& file) {
  SDL_Surface* const pixels = IMG_Load(file.c_str());
  if (pixels && fitsGraphics({float(pixels->w), float(pixels->h)})) return pixels;
  warnOnce((pixels ? "too large for the graphics: " : "broken picture ") + file);
  SDL_FreeSurface(pixels);
  return nullptr;
}

Ref<Picture> pagePicture(const std::string& file, bool premultiplied) {
  if (!resourceExists(file)) return nullptr;
  // Read here for its size and to see that it can be shown. These pixels are freed on return; the
  // page reads the file again when it is drawn.
  const Surface pixels = PicturePage::read(file);
  if (!pixels) return nullptr;
  auto picture = make<Picture>();
  picture->size = {float(pixels->w), float(pixels->h)};
  picture->area = {0, 0, picture->size.w, picture->size.h};
  picture->texture = filePages.emplace_back(make<PicturePage>(file, picture->size, premultiplied));
  return picture;
}

void releaseIdlePages() {
  // A count of 1 means that the list alone holds the page. Pages of the atlas stay in their list
  // even so, since entries find them by their number.
  std::erase_if(filePages, [](const Ref<Page>& page) { return page->refCount() == 1; });
  for (const auto* pages : {&atlasPages, &filePages})
    for (const auto& page : *pages)
      if (page->isIdle()) page->forget();
}

void forgetPages() {
  for (const auto* pages : {&atlasPages, &filePages})
    for (const auto& page : *pages) page->forget();
}
