/*
 * Reads an atlas text line by line into regions by name, each with a picture cut from its page or
 * a fault that tells why there is none. Values collect in fields until the next name, a blank line
 * or the end of the text closes the region; only then is it cut and stored. A blank line closes
 * the page as well, so that the next line without a colon names a new page file.
 */
#include "engine/skeleton_atlas.h"

#include <array>
#include <utility>

#include "engine/number_text.h"

namespace {
using Numbers = std::array<float, 4>;  // 0 where there are fewer

Numbers numbersOf(std::string_view text) {
  Numbers numbers{};
  size_t i = 0;
  // A size of 64,32 gives 64, 32, 0, 0; numbers past the fourth are dropped.
  for (const std::string_view number : split(text, ","))
    if (i < numbers.size()) numbers[i++] = float(toInt(trim(number)));
  return numbers;
}

class AtlasReader {
 public:
  explicit AtlasReader(const PageNamer& page) : page_(page) {}

  ByText<Region> read(std::string_view text) {
    if (constexpr std::string_view mark = "\xEF\xBB\xBF"; text.starts_with(mark)) text.remove_prefix(mark.size());
    for (std::string_view line : split(text, "\n")) {
      line = trim(line);
      const size_t colon = line.find(':');
      if (line.empty())
        endPage();
      else if (colon != line.npos)
        take(line.substr(0, colon), trim(line.substr(colon + 1)));
      else if (file_.empty())
        file_ = line;
      else
        endRegion(), name_ = line;
    }
    endPage();
    return std::move(regions_);
  }

 private:
  void take(std::string_view key, std::string_view value) {
    const Numbers n = numbersOf(value);
    // Until a region is named the values belong to the page.
    if (name_.empty()) {
      if (key == "pma") premultiplied_ = value == "true";
    } else if (key == "rotate") {
      turned_ = value == "true" || value == "90";
    } else if (key == "xy") {
      area_.x = n[0], area_.y = n[1];
    } else if (key == "size") {
      area_.w = n[0], area_.h = n[1];
    } else if (key == "bounds") {
      area_ = {n[0], n[1], n[2], n[3]};
    } else if (key == "orig") {
      size_ = {n[0], n[1]};
    } else if (key == "offset") {
      offset_ = {n[0], n[1]};
    } else if (key == "offsets") {
      offset_ = {n[0], n[1]}, size_ = {n[2], n[3]};
    }
  }

  void endRegion() {
    if (!name_.empty()) {
      // The page is asked for when its first region closes, as `pma` stands below the file's name.
      // isOpen_ keeps a page that isn't there from being asked for again by each further region.
      if (!std::exchange(isOpen_, true)) shown_ = page_(file_, premultiplied_);
      // Of two regions with the same name the first one stays.
      regions_.try_emplace(std::string(name_), cut());
    }
    name_ = {};
    area_ = {};
    size_ = {};
    offset_ = {};
    turned_ = false;
  }

  Region cut() const {
    if (!shown_) return {nullptr, false, "no " + std::string(file_)};
    auto picture = make<Picture>();
    picture->texture = shown_->texture;
    // Without an original size the picture is as large as its upright area.
    picture->size = size_ == Size() ? Size{area_.w, area_.h} : size_;
    picture->offset = offset_;
    // Bounds of 10,20,30,40 that lie turned cover 40 by 30 pixels of the page, from 10,20 on.
    picture->area = turned_ ? Rect{area_.x, area_.y, area_.h, area_.w} : area_;
    const auto& [x, y, w, h] = picture->area;
    const Size page = shown_->size;
    // A region that was given no bounds has no width, and ends here too.
    if (x < 0 || y < 0 || w <= 0 || h <= 0 || x + w > page.w || y + h > page.h || picture->size.w <= 0 ||
        picture->size.h <= 0)
      return {nullptr, false, std::string(name_) + " beyond " + std::string(file_)};
    return {std::move(picture), turned_, {}};
  }

  void endPage() {
    endRegion();
    file_ = {};
    shown_ = nullptr;
    isOpen_ = premultiplied_ = false;
  }

  const PageNamer& page_;
  ByText<Region> regions_;
  std::string_view file_, name_;  // of the page and the region that are being read
  Ref<Picture> shown_;
  bool isOpen_ = false, premultiplied_ = false, turned_ = false;
  Rect area_;  // the region upright
  Size size_;
  Vec2 offset_;
};
}  // namespace

ByText<Region> readRegions(std::string_view atlas, const PageNamer& page) { return AtlasReader(page).read(atlas); }
