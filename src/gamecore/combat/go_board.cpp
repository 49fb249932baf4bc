#include "gamecore/combat/go_board.h"

#include "gamecore/combat/battle.h"

namespace {
constexpr Ticks STRIKES_AFTER = 8_f, SETTLES_AFTER = 10_f, ENDS_AFTER = 0.44_s, AT_ONCE = 0.001_s;
}  // namespace

int GoBoard::count(EQiziType stone) const { return static_cast<int>(std::ranges::count(stones_, stone)); }

void GoBoard::set(int slot, EQiziType stone, Ticks delay, Landed hit, Landed end) {
  if (!isGridSlot(slot)) return;
  const auto i = static_cast<size_t>(slot - 1);
  const EQiziType before = std::exchange(stones_[i], stone);
  const bool landed = stone != EQiziType::None;
  const EQiziType told = landed ? stone : before;
  if (told == EQiziType::None) return;

  const Ref<Line> line = make<Line>();
  line->wait(std::max(delay, AT_ONCE));
  line->add([this, slot, told, landed] { battle_.view.stone(side_, slot, told, landed); });
  line->wait(STRIKES_AFTER);
  if (hit) line->add([=] { hit(slot, told, landed); });
  line->wait(ENDS_AFTER + (landed ? SETTLES_AFTER : 0));
  if (end) line->add([=] { end(slot, told, landed); });
  battle_.clock.play(timelines[i], line);
}

bool GoBoard::setRandom(EQiziType stone, Ticks delay, Landed hit, Landed end) {
  const int empty = count(EQiziType::None);
  if (empty == 0) return false;
  int skip = battle_.choices.range(1, empty);
  for (int slot = 1; slot <= 9; ++slot)
    if (!has(slot) && --skip == 0) set(slot, stone, delay, std::move(hit), std::move(end));
  return true;
}
