/*
 * Shows a long list of lines through a fixed number of cells. The run from firstCell_ up to, but
 * not including, curCell_ is what the cells hold; slide shifts it by three lines when the view
 * nears an end, and fillUpTo refills just the cells whose line has changed. moveTo keeps the
 * reader's place during a shift, while showNewest jumps to the end.
 */
#include "gamelogic/chat/chat_panel.h"

#include <algorithm>

#include "gamelogic/chat/chat_line.h"

namespace {
constexpr double kLongPause = 7200;  // seconds between two lines
constexpr int kLinesAStep = 3;
constexpr float kAhead = 130;  // the run slides when the view is as near as this to one of its ends
constexpr float kPull = 20, kNotch = 110;
}  // namespace

qnChatPanel::qnChatPanel(int channel, const ChatLines& lines) : channel_(channel), lines_(lines) {
  name = "lines";
  content().gap.y = 16;
}

bool qnChatPanel::showTm(int number) const {
  // The first line is tested before the subtraction, so no line before it is ever read.
  return number == lines_.first() || lines_[number].ChatTm - lines_[number - 1].ChatTm >= kLongPause;
}

bool qnChatPanel::isAtBottom() const { return offset().y > -kPull && !isDragging(); }

void qnChatPanel::refresh() {
  // Forgets what the cells show; otherwise fillUpTo would skip lines that keep their number.
  for (Cell& cell : cells_) cell.shows.reset();
  showNewest();
}

void qnChatPanel::onNewChatDataUpdate() {
  // Compares with the end as it was and stores the new one in the same step. The view follows only
  // if the run reached the old end and the player was at the bottom; else he keeps his place.
  if (curCell_ == std::exchange(knownEnd_, lines_.end()) && isAtBottom())
    showNewest();
  else
    moveTo(curCell_);
}

void qnChatPanel::showNewest() {
  fillUpTo(knownEnd_ = lines_.end());
  scrollToEnd();
}

void qnChatPanel::slide() {
  // The offset is 0 at the bottom and minOffset at the top, so both distances turn negative when
  // pulled beyond.
  const float above = offset().y - minOffset().y, below = -offset().y;
  if (above < kAhead && firstCell_ > lines_.first())
    moveTo(curCell_ - kLinesAStep);
  else if (below < kAhead && curCell_ < lines_.end())
    moveTo(curCell_ + kLinesAStep);
  else if (above < -kPull)
    isPulled_ = true;
}

void qnChatPanel::fillUpTo(int end) {
  curCell_ = std::clamp(end, std::min(lines_.first() + kCells, lines_.end()), lines_.end());
  firstCell_ = std::max(lines_.first(), curCell_ - kCells);
  // With few lines this starts before firstCell_, so that the spare cells are hidden as well.
  for (int number = curCell_ - kCells; number < curCell_; ++number) {
    Cell& cell = cellOf(number);
    const bool isUsed = number >= firstCell_;
    if (isUsed && !cell.line) cell.line = &content().add(make<qnChatline>(channel_));
    if (cell.line) cell.line->visible = isUsed;
    if (!isUsed) cell.shows.reset();
    if (!isUsed || cell.shows == std::pair(number, showTm(number))) continue;
    cell.shows = {number, showTm(number)};
    cell.line->setZ(number);
    cell.line->refresh(lines_[number], showTm(number));
  }
  content().rearrange();
  settle();
}

// A line that stays in the run stays where it is on the screen.
void qnChatPanel::moveTo(int end) {
  // The last line that the old and the new run can share: going from an end of 50 to 47, it is 46.
  const int staying = std::min(end, curCell_) - 1;
  const Cell& cell = cellOf(staying);
  const auto isThere = [&] { return staying >= firstCell_ && staying < curCell_ && cell.line; };
  const std::optional<float> before = isThere() ? std::optional(offset().y + cell.line->box().y) : std::nullopt;
  fillUpTo(end);
  // Checked again after filling, since a long move can drop the line from the run; then there is
  // no place to keep.
  if (!before || !isThere()) return;
  const Vec2 kept{0, *before - cell.line->box().y};
  putContent(isMoving() ? kept : clamped(kept));
}

// At once: a glide would aim at a place that the next slide moves.
bool qnChatPanel::onWheel(float notches) {
  const Vec2 wanted = offset() - Vec2{0, notches * kNotch};
  // Only a turn beyond the top with the oldest line in the run counts as a pull, and a pull
  // already noted stays.
  isPulled_ |= wanted.y < minOffset().y && firstCell_ == lines_.first();
  setOffset(wanted);
  return true;
}

void qnChatPanel::takeSize(Size given) {
  // Asked before the base class takes the new size. The first size ever given also goes to the
  // bottom.
  const bool follows = given != size && (size.h == 0 || isAtBottom());
  ScrollView::takeSize(given);
  if (follows) putContent(clamped({}));
}
