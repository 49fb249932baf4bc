/*
 * Reads awards from lists and records, writes them as records, and adds up amounts of the same
 * resource.
 */
#include "gamebase/award.h"

#include <algorithm>

#include "engine/lists.h"

void RecordCodec<Award>::read(Award& award, const Json& value) {
  using record_detail::wholeOf;
  if (value.is_array()) {
    const json::array& parts = value.get_array();
    // A short list leaves the award unchanged.
    if (parts.size() < 3) return;
    award.type = static_cast<EResourceType>(wholeOf(parts[0]));
    award.id = wholeOf(parts[1]);
    award.count = numberOf(parts[2]);
    if (parts.size() > 3) award.chance = numberOf(parts[3]);
  } else if (value.is_object()) {
    award.type = static_cast<EResourceType>(wholeOf(at(value, "Type")));
    award.id = wholeOf(at(value, "Id"));
    award.count = numberOf(at(value, "Count"));
  }
}

Json RecordCodec<Award>::write(const Award& award) {
  // chance and bHave aren't written, so a round trip loses them.
  return {{"Type", static_cast<int>(award.type)}, {"Id", award.id}, {"Count", award.count}};
}

std::vector<Award> mergeAwards(std::span<const Award> awards) {
  std::vector<Award> merged;
  for (const Award& award : awards) {
    // Counts of 5 and 3 for the same type and id become one entry of 8, which keeps the chance and
    // bHave of the first.
    const auto same =
        findIf(merged, [&](const Award& other) { return other.type == award.type && other.id == award.id; });
    if (!same)
      merged.push_back(award);
    else
      same->count += award.count;
  }
  return merged;
}
