#include "practice/rules.h"

#include "gamecore/player/function_unlock.h"

// The build lists every `extern const Feature` that a file of the server defines.
#define LISTED(feature) extern const Feature feature;
#include "features.inc"
#undef LISTED

namespace {
// A new player needs his name, heroes and team before anything else begins for him.
std::vector<const Feature*> inOrder(std::vector<const Feature*> all) {
  auto next = all.begin();
  for (const Feature* first :
       {&roleFeature, &heroFeature, &equipFeature, &gemFeature, &mowenFeature, &formationFeature}) {
    const auto found = std::ranges::find(all, first);
    std::rotate(next++, found, found + 1);
  }
  return all;
}
}  // namespace

const std::vector<const Feature*> features = inOrder({
#define LISTED(feature) &feature,
#include "features.inc"
#undef LISTED
});

std::vector<const Feature*> playedFeatures() {
  std::vector<const Feature*> played = features;
  std::erase_if(played, [](const Feature* feature) {
    return feature->func != 0 && !mxFunctionUnlockTable.getRecord(feature->func);
  });
  return played;
}

std::string_view nameOf(const Feature& feature) {
#define LISTED(listed) \
  if (&feature == &listed) return #listed;
#include "features.inc"
#undef LISTED
  return {};
}
