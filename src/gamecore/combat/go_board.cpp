/*
 * Keeps the stones of a side's nine slots and plays each change as a timeline. The board itself
 * changes at once in set; the view and the two callbacks follow later.
 */
#include "gamecore/combat/go_board.h"

#include "gamecore/combat/battle.h"

namespace {
constexpr Ticks STRIKES_AFTER = 8_f, SETTLES_AFTER = 10_f, ENDS_AFTER = 0.44_s, AT_ONCE = 0.001_s;
}  // namespace

int GoBoard::count(EQiziType stone) const { return static_cast<int>(std::ranges::count(stones_, stone)); }

int GoBoard::findEmptyPos() {
  // Draws which of the empty slots to take: with 2, 5 and 9 empty, a draw of 2 gives slot 5. A
  // full board gives 0.
  int skip = isFull() ? 0 : battle_.choices.range(1, count(EQiziType::None));
  for (int slot = 1; slot <= 9; ++slot)
    if (!has(slot) && --skip == 0) return slot;
  return 0;
}

void GoBoard::set(int slot, EQiziType stone, Ticks delay, std::function<void()> hit, std::function<void()> end) {
  const bool lands = stone != EQiziType::None;
  // When a stone is removed, the view needs the old one, so it is read before being overwritten.
  // Removing from an empty slot does nothing, and the callbacks do not run.
  const EQiziType seen = lands ? stone : get(slot);
  if (!isGridSlot(slot) || seen == EQiziType::None) return;
  stones_[static_cast<size_t>(slot - 1)] = stone;

  const Ref<Line> line = make<Line>();
  line->wait(std::max(delay, AT_ONCE));
  line->add([this, slot, seen, lands] { battle_.view.stone(side_, slot, seen, lands); });
  line->wait(STRIKES_AFTER);
  line->add(std::move(hit));
  line->wait(ENDS_AFTER + (lands ? SETTLES_AFTER : 0));
  line->add(std::move(end));
  battle_.clock.playLoose(line, this);
}
