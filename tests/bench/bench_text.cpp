#include "bench.h"
#include "gamebase/language.h"
#include "gamebase/text.h"

FIGURE(text_lookup_ns, "ns") {
  setLanguageConfig(ELanguageType::en);
  constexpr int first = 10001, last = 12000;
  size_t letters = 0;
  const double spent = millisecondsPer([&] {
    for (int id = first; id <= last; ++id) letters += getStringTable(id).size();
  });
  return letters ? spent * 1e6 / (last - first + 1) : 0;
}

// The first change to a language reads its texts; later ones find them there. So this can be measured only once.
FIGURE(language_change_ms, "ms") {
  getStringTable(10001);
  return millisecondsOf([] {
    setLanguageConfig(ELanguageType::fr);
    getStringTable(10001);
  });
}
