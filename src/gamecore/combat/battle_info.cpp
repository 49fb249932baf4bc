/*
 * Turns triples into JSON lists and back, whatever the length of the list.
 */
#include "gamecore/combat/battle_info.h"

void RecordCodec<BattleTriple>::read(BattleTriple& triple, const Json& value) {
  const size_t count = std::min<size_t>(record_detail::countOf(value), 3);
  double numbers[3] = {};
  for (size_t i = 0; i < count; ++i) numbers[i] = numberOf(record_detail::itemOf(value, i));
  // [5, 20] gives Type 5, A 20, B 0 and has 2; a fourth number is ignored.
  triple = {roundToInt(numbers[0]), numbers[1], numbers[2], static_cast<int>(count)};
}

Json RecordCodec<BattleTriple>::write(const BattleTriple& triple) {
  return json::array{triple.Type, triple.A, triple.B};
}
