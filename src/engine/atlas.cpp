#include "engine/atlas.h"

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

  SDL_Texture* handle() const override {
    drawn_ = getGlobalTime();
    if (!isLoaded() && canvasRenderer()) const_cast<Page*>(this)->load();
    return Texture::handle();
  }
  bool isIdle() const { return getGlobalTime() > drawn_ + kIdle; }
  void forget() { close(); }

 private:
  void load() {
    open();
    const auto packed = readResource(file_);
    if (packed && unpack(*packed)) return;
    warnOnce("broken texture page " + file_);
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
      const size_t rows = std::min(rowsAtOnce, height - top);
      ZSTD_outBuffer out{pixels.data(), rows * rowBytes, 0};
      while (out.pos < out.size) {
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

struct Entry {
  int page = 0;
  Rect area;
  Size size;
  Vec2 offset;
  Slice slice;
};

std::vector<Ref<Page>> atlasPages;  // they can be let go whether or not the index can be read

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
    const int first = static_cast<int>(atlasPages.size());
    for (const Json& page : listOf(at(group, "pages"))) {
      const auto& size = listOf(page);
      if (size.size() != 2) continue;
      const std::string file = "art/" + name + "." + std::to_string(int(atlasPages.size()) - first) + ".zst";
      atlasPages.push_back(make<Page>(file, Size{float(numberOf(size[0])), float(numberOf(size[1]))}));
    }
    for (const auto& [picture, place] : recordOf(at(group, "pictures"))) {
      const Entry& entry = entries.emplace(picture, readEntry(listOf(place), first)).first->second;
      if (size_t(entry.page) >= atlasPages.size()) throw std::runtime_error("The file " + kIndex + " is broken.");
    }
  }

  static Entry readEntry(const json::array& numbers, int firstPage) {
    const auto number = [&](size_t i) { return i < numbers.size() ? float(numberOf(numbers[i])) : 0.f; };
    Entry entry;
    entry.page = firstPage + int(number(0));
    entry.area = {number(1), number(2), number(3), number(4)};
    entry.size = {number(7), number(8)};
    entry.offset = {number(5), number(8) - number(6) - number(4)};
    entry.slice = {number(9), number(10), number(11), number(12)};
    return entry;
  }
};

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

std::vector<std::string_view> packedNames(std::string_view begin) {
  std::vector<std::string_view> names;
  for (const auto& [name, entry] : atlas().entries)
    if (name.starts_with(begin)) names.push_back(name);
  std::ranges::sort(names);
  return names;
}

void releaseIdlePages() {
  for (const auto& page : atlasPages)
    if (page->isIdle()) page->forget();
}

void forgetPages() {
  for (const auto& page : atlasPages) page->forget();
}
