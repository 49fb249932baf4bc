#include "page.h"

#include <algorithm>
#include <optional>

namespace {
constexpr int kLargest = 2048;  // what every phone can hold as one texture
// Around each drawing its outermost pixels are repeated: scaled and turned pictures read a little over their edge.
constexpr int kRim = 1;
constexpr int kLargestShared = 6400;

// The upper edge of what already lies on a page, as steps from left to right.
class Skyline {
 public:
  explicit Skyline(int width) : steps_{{0, 0}}, width_(width) {}

  // The lowest place that is wide enough; nothing when the page is full.
  std::optional<Place> put(int wide, int high) {
    std::optional<Place> best;
    for (const Step& step : steps_) {
      const int top = topOver(step.x, wide);
      if (step.x + wide <= width_ && top + high <= kLargest && (!best || top < best->y)) best = Place{0, step.x, top};
    }
    if (best) raise(best->x, wide, best->y + high);
    return best;
  }
  int height() const { return std::ranges::max(steps_, {}, &Step::y).y; }

 private:
  struct Step {
    int x, y;
  };

  int topOver(int x, int wide) const {
    int top = 0;
    for (size_t i = 0; i < steps_.size() && steps_[i].x < x + wide; ++i)
      if (endOf(i) > x) top = std::max(top, steps_[i].y);
    return top;
  }
  int endOf(size_t i) const { return i + 1 < steps_.size() ? steps_[i + 1].x : width_; }

  void raise(int x, int wide, int y) {
    std::vector<Step> next;
    for (size_t i = 0; i < steps_.size(); ++i) {
      if (steps_[i].x < x) next.push_back(steps_[i]);
      if (steps_[i].x <= x && endOf(i) > x) next.push_back({x, y});
      if (endOf(i) > x + wide) next.push_back({std::max(steps_[i].x, x + wide), steps_[i].y});
    }
    steps_ = std::move(next);
  }

  std::vector<Step> steps_;
  int width_;
};

Layout placed(const std::vector<Drawing>& drawings, const std::vector<size_t>& order, int width) {
  Layout layout;
  layout.places.resize(drawings.size());
  std::vector<Skyline> pages;
  for (const size_t i : order) {
    const int wide = drawings[i].wide + 2 * kRim, high = drawings[i].high + 2 * kRim;
    std::optional<Place> place;
    size_t page = 0;
    while (page < pages.size() && !(place = pages[page].put(wide, high))) ++page;
    if (!place) place = pages.emplace_back(width).put(wide, high);
    layout.places[i] = {int(page), place->x + kRim, place->y + kRim};
  }
  for (const Skyline& page : pages) layout.pages.push_back({width, page.height(), {}});
  return layout;
}

// Memory, and a little for every page: drawing from two costs more than drawing from one.
size_t costOf(const Layout& layout) {
  size_t cost = 0;
  for (const Page& page : layout.pages) cost += size_t(page.width) * page.height + 250'000;
  return cost;
}

void draw(const Drawing& drawing, const Place& place, Page& page) {
  for (int y = -kRim; y < drawing.high + kRim; ++y) {
    const auto* from = drawing.pixels.data() + size_t(std::clamp(y, 0, drawing.high - 1)) * drawing.wide;
    auto* to = page.pixels.data() + size_t(place.y + y) * page.width + place.x;
    std::copy_n(from, drawing.wide, to);
    std::fill_n(to - kRim, kRim, from[0]);
    std::fill_n(to + drawing.wide, kRim, from[drawing.wide - 1]);
  }
}
}  // namespace

// Limbs and small things lie together. Any other drawing has a page to itself: memory holds what is shown, and little
// else.
Layout layOut(const std::vector<Drawing>& drawings) {
  std::vector<size_t> shared, alone;
  int widest = 0;
  for (size_t i = 0; i < drawings.size(); ++i) {
    const bool isShared = drawings[i].isLimb || drawings[i].wide * drawings[i].high <= kLargestShared;
    (isShared ? shared : alone).push_back(i);
    if (isShared) widest = std::max(widest, drawings[i].wide + 2 * kRim);
  }
  std::ranges::stable_sort(shared, std::greater(), [&](size_t i) { return drawings[i].high; });

  Layout best = placed(drawings, shared, widest);
  for (int width = widest + 32; width <= kLargest; width += 32)
    if (Layout next = placed(drawings, shared, width); costOf(next) < costOf(best)) best = std::move(next);
  for (const size_t i : alone) {
    best.places[i] = {int(best.pages.size()), kRim, kRim};
    best.pages.push_back({drawings[i].wide + 2 * kRim, drawings[i].high + 2 * kRim, {}});
  }

  for (Page& page : best.pages) page.pixels.resize(size_t(page.width) * page.height);
  for (size_t i = 0; i < drawings.size(); ++i) draw(drawings[i], best.places[i], best.pages[best.places[i].page]);
  return best;
}
