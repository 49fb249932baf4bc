/*
 * Shows an arrow at either end of a scroll view while something marked lies out of view there.
 * Marks come as nodes, as rows or as both, and each call replaces the earlier ones of its kind.
 * Every change, and the regular update, ends in showArrows(), which decides both arrows afresh.
 */
#include "gamebase/scroll_notify.h"

#include "gamebase/types.h"

namespace {
constexpr float kInside = 15;  // from the edge of the view to the middle of an arrow
constexpr float kMark = 8;     // half a mark: it is out of view once all of it is

// The arrow sways within a node that keeps its place.
Node& addArrow(Node& parent, const char* picture, Vec2 sway) {
  auto& place = parent.add(make<Node>(), ZORDER_TOP + 100'000);
  auto& arrow = place.add(make<Sprite>(picture));
  arrow.size = {34, 34};
  arrow.run(forever(sequence({moveBy(0.5f, sway, easeInOut), moveBy(0.5f, sway * -1, easeInOut)})));
  return place;
}
}  // namespace

ScrollNotify& ScrollNotify::create(ScrollView& view) { return view.add(make<ScrollNotify>(view), ZORDER_TOP); }

// The arrows are chosen by isAcross(), which reads `view_`, so that member must stay declared
// before them.
ScrollNotify::ScrollNotify(ScrollView& view)
    : view_(view),
      before_(isAcross() ? addArrow(*this, "kit/mark/arrow_left", {-5, 0})
                         : addArrow(*this, "kit/mark/arrow_up", {0, 5})),
      after_(isAcross() ? addArrow(*this, "kit/mark/arrow_right", {5, 0})
                        : addArrow(*this, "kit/mark/arrow_down", {0, -5})) {
  startUpdates();
}

// The marks are held here, so an entry may be removed meanwhile: its mark then no longer counts
// once it has no parent. None of the pointers may be null.
void ScrollNotify::refreshNotifyArray(const std::vector<Node*>& marks) {
  marks_.assign(marks.begin(), marks.end());
  showArrows();
}

void ScrollNotify::refreshNotifyRows(std::vector<bool> rows) {
  rows_ = std::move(rows);
  showArrows();
}

// The distance is taken from the last decision, so slow scrolling adds up to 3 as well. The check
// each second catches marks that appear or vanish without a call.
void ScrollNotify::update(float seconds) {
  age_ += seconds;
  if (age_ >= 1 || (view_.offset() - offset_).length() >= 3) showArrows();
}

void ScrollNotify::showArrows() {
  age_ = 0;
  offset_ = view_.offset();
  const Size view = view_.size;
  before_.position = isAcross() ? Vec2{kInside, view.h / 2} : Vec2{view.w / 2, view.h - kInside};
  after_.position = isAcross() ? Vec2{view.w - kInside, view.h / 2} : Vec2{view.w / 2, kInside};
  before_.visible = after_.visible = false;
  // `share` is a part of the node's size from its lower left corner. At the left, a middle at -8
  // still counts as in view, and one at -9 does not.
  const auto pointAt = [&](const Node& node, Vec2 share) {
    const Vec2 at = view_.localOf(node.worldOf({node.size.w * share.x, node.size.h * share.y}));
    before_.visible |= isAcross() ? at.x + kMark < 0 : at.y - kMark > view.h;
    after_.visible |= isAcross() ? at.x - kMark > view.w : at.y + kMark < 0;
  };
  for (const auto& mark : marks_)
    if (mark->visible && mark->parent()) pointAt(*mark, {0.5f, 0.5f});
  // Rows are taken to be equally large, and one formula serves both directions. Row 3 of 10 gives
  // 0.31: in a content 1000 high this is 310 below the top, just inside the row.
  for (size_t row = 0; row < rows_.size(); ++row) {
    const float along = (float(row) + 0.1f) / float(rows_.size());
    if (rows_[row]) pointAt(view_.content(), {along, 1 - along});
  }
}
