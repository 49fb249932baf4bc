/*
 * Shows a long list through the few cells needed for the view. show stores keys and the fill
 * function; settleIn then measures, which records in starts_ where each row begins, and
 * viewChanged hands cells to the entries in view, fills and places them. Scrolling and placing
 * both read starts_, so viewChanged does nothing until measuredFor_ equals size.
 */
#include "engine/list_view.h"

#include <algorithm>

#include "engine/guard.h"
#include "engine/stage.h"

ListView::ListView(Scroll direction, Size size) : ScrollView(direction, size) { content().addChild(board_); }

void ListView::setCell(std::function<Ref<Node>()> maker) {
  maker_ = std::move(maker);
  slots_.clear();
  board_->removeChildren();
}

void ListView::show(std::vector<size_t> keys, FillCell fill) {
  // Compares old keys with new ones, so it must run before keys_ is replaced. An unused slot's -1
  // becomes a huge size_t and counts as changed.
  const size_t both = std::min(keys.size(), keys_.size());
  for (const Slot& slot : slots_)
    if (const auto index = size_t(slot.index); index >= both || keys[index] != keys_[index])
      stage().cancelTouchIn(*slot.node);
  keys_ = std::move(keys);
  fill_ = std::move(fill);
  // Makes the next settle measure again even though the size is the same.
  measuredFor_ = {};
  if (size.w > 0 && size.h > 0) settle();
}

void ListView::refresh() {
  for (const Slot& slot : slots_)
    if (slot.index >= 0) fillCell(*slot.node, slot.index);
}

Node* ListView::cell(int index) {
  // Without the check for 0, asking for -1 would find an unused slot.
  for (const Slot& slot : slots_)
    if (slot.index == index && index >= 0) return slot.node.get();
  return nullptr;
}

void ListView::scrollToCell(int index, float seconds) { bringIntoView(index, false, seconds); }
void ListView::scrollCellToStart(int index, float seconds) { bringIntoView(index, true, seconds); }

void ListView::bringIntoView(int index, bool toStart, float seconds) {
  settle();
  if (index < 0 || index >= count()) return;
  // A list that has not been given its room yet goes there when it has.
  wantedCell_ = measuredFor_ == size && size.w > 0 && size.h > 0 ? -1 : index;
  wantedAtStart_ = toStart;
  if (wantedCell_ >= 0) return;
  const size_t row = size_t(index / std::max(1, columns));
  // starts_ has one entry more than there are rows, so row + 1 is valid for the last row too.
  const float room = length(size), start = starts_[row], end = starts_[row + 1];
  // From the beginning of the list to what is in view.
  const float now = isAcross() ? -offset().x : offset().y - minOffset().y;
  // With a room of 300 and now at 100, a row from 450 to 550 gives 250, one that starts at 50
  // gives 50, and one from 200 to 300 moves nothing.
  const float next = toStart || start < now ? start : end > now + room ? end - room : now;
  setOffset(isAcross() ? Vec2{-next, offset().y} : Vec2{offset().x, minOffset().y + next}, seconds);
}

// --- Cells

Node& ListView::makeCell() {
  Ref<Node> cell = maker_ ? maker_() : make<Node>();
  const Place& place = cell->place();
  // A Box without a breadth of its own is given the column's in fillCell; for other cells
  // longestInRow takes the breadth from the sample.
  givesBreadth_ = dynamic_cast<Box*>(cell.get()) && (isAcross() ? place.height : place.width) <= 0;
  board_->addChild(cell);
  slots_.push_back({cell, -1});
  return *cell;
}

void ListView::fillCell(Node& cell, int index) {
  if (givesBreadth_) (isAcross() ? cell.place().height : cell.place().width) = cellBreadth_;
  guarded([&] { fill_(cell, index); });
  cell.settle();
}

// --- Rows

bool ListView::settleIn(bool inBox) {
  const bool anew = measuredFor_ != size && size.w > 0 && size.h > 0;
  // Measuring comes first because it sets the board's size, which the base class then settles. The
  // wanted entry comes last, and its index is cleared before the call because bringIntoView
  // settles again.
  if (anew) measure();
  const bool changed = ScrollView::settleIn(inBox);
  if (anew) viewChanged();
  if (anew && wantedCell_ >= 0) bringIntoView(std::exchange(wantedCell_, -1), wantedAtStart_, 0);
  return changed;
}

void ListView::measure() {
  measuredFor_ = size;
  columns = std::max(1, columns);
  for (Slot& slot : slots_) slot.isStale = true;
  const float before = isAcross() ? padding.left : padding.top, after = isAcross() ? padding.right : padding.bottom;
  const float sides = isAcross() ? padding.down() : padding.across();
  const float between = isAcross() ? gap.y : gap.x, step = isAcross() ? gap.x : gap.y;
  // A width of 320 with sides of 20, four columns and gaps of 10 gives (320 - 20 - 30) / 4 = 67.5.
  cellBreadth_ = (breadth(size) - sides - between * float(columns - 1)) / float(columns);
  // With 10 before, three rows of 50 and a step of 5, this becomes 10, 65, 120, 170.
  starts_ = {before};
  const int rows = (count() + columns - 1) / columns;
  float longest = 0;
  for (int row = 0; row < rows; ++row) {
    if (row == 0 || uneven) longest = longestInRow(row);
    starts_.push_back(starts_.back() + longest + (row + 1 < rows ? step : 0));
  }
  const float whole = starts_.back() + after;
  board_->size = isAcross() ? Size{whole, size.h} : Size{size.w, whole};
  // One row more than fits is in view while the list moves: no cell needs to be made then.
  const size_t needed = longest > 0 ? size_t(length(size) / (longest + step) + 2) * size_t(columns) : 0;
  while (slots_.size() < std::min(needed, keys_.size())) makeCell().visible = false;
}

float ListView::longestInRow(int row) {
  // Borrows the first cell and leaves other content in it; measure has marked the slots stale, so
  // viewChanged fills it again.
  Node& sample = slots_.empty() ? makeCell() : *slots_.front().node;
  float longest = 0;
  const int end = uneven ? std::min(count(), (row + 1) * columns) : row * columns + 1;
  for (int index = row * columns; index < end; ++index) {
    fillCell(sample, index);
    longest = std::max(longest, length(sample.size));
  }
  if (!givesBreadth_) cellBreadth_ = breadth(sample.size);
  return longest;
}

int ListView::rowAt(float along) const {
  // The end of the last row is left out of the search: with starts 10, 65, 120 and end 170, 70
  // gives row 1 and 500 still gives row 2.
  const auto next = std::upper_bound(starts_.begin(), starts_.end() - 1, along);
  return std::max(0, int(next - starts_.begin()) - 1);
}

void ListView::viewChanged() {
  if (measuredFor_ != size) return;
  const float from = isAcross() ? -offset().x : offset().y - minOffset().y;
  const int first = rowAt(from) * columns;
  const int end = count() == 0 ? 0 : std::min(count(), (rowAt(from + length(size)) + 1) * columns);
  // Cells out of view are released first, so that the loop below can reuse them.
  for (Slot& slot : slots_)
    if (slot.index < first || slot.index >= end) {
      slot.index = -1;
      slot.node->visible = false;
      stage().cancelTouchIn(*slot.node);
    }
  for (int index = first; index < end; ++index) {
    // Each entry keeps its cell: a finger may be on it.
    auto found = std::ranges::find(slots_, index, &Slot::index);
    if (found != slots_.end() && !found->isStale) continue;
    if (found == slots_.end()) found = std::ranges::find(slots_, -1, &Slot::index);
    if (found == slots_.end()) makeCell(), found = slots_.end() - 1;
    Slot& slot = *found;
    slot.index = index;
    slot.isStale = false;
    slot.node->visible = true;
    // The fill function may call setCell, which clears slots_; this Ref keeps the node alive, and
    // slot isn't used afterwards.
    const Ref<Node> node = slot.node;
    fillCell(*node, index);
    put(*node, index);
  }
}

void ListView::put(Node& cell, int index) const {
  const float between = isAcross() ? gap.y : gap.x;
  const float used = cellBreadth_ * float(columns) + between * float(columns - 1);
  const float start = isAcross() ? padding.top : padding.left, end = isAcross() ? padding.bottom : padding.right;
  // Spare breadth is split evenly: two columns of 100 with a gap of 20 in 320 leave 100, so they
  // start at 50 and 170.
  const float aside =
      start + std::max(0.f, breadth(size) - start - end - used) / 2 + float(index % columns) * (cellBreadth_ + between);
  const float along = starts_[size_t(index / columns)];
  const Vec2 corner = isAcross() ? Vec2{along, board_->size.h - aside - cell.size.h}
                                 : Vec2{aside, board_->size.h - along - cell.size.h};
  cell.position = {corner.x + cell.anchor.x * cell.size.w, corner.y + cell.anchor.y * cell.size.h};
}
