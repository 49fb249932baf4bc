/*
 * Reads the source text of an enumeration back into names and numbers, following the compiler's
 * own counting. The lookups then search that list in both directions, and the reader uses one of
 * them itself to resolve a member set to an earlier one.
 */
#include "gamebase/enum.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/number_text.h"
#include "engine/strings.h"

namespace enum_detail {
// The names are views into `text`, so it has to outlive the list, as a string literal does. "R =
// 1, SR, SSR" gives 1, 2 and 3.
std::vector<EnumMember> readMembers(std::string_view text) {
  std::vector<EnumMember> members;
  int next = 0;
  while (!text.empty()) {
    const size_t end = std::min(text.find(','), text.size());
    const std::string_view member = text.substr(0, end);
    // The last member has no comma behind it, so the step past the comma is held to what is left.
    text.remove_prefix(std::min(end + 1, text.size()));
    const size_t equals = member.find('=');
    if (equals != member.npos) {
      const std::string_view given = trim(member.substr(equals + 1));
      // Earlier names are tried first, and only then is it read as a number. Counting goes on from
      // there for the members that follow.
      next = valueOf(members, given).value_or(toInt(given));
    }
    // A comma at the end leaves an empty piece, which is no member and uses up no number.
    if (const std::string_view name = trim(member.substr(0, equals)); !name.empty()) members.push_back({name, next++});
  }
  return members;
}

std::string_view nameOf(const std::vector<EnumMember>& members, int value) {
  const auto found = findIn(members, value, &EnumMember::value);
  return found ? found->name : "";
}

std::optional<int> valueOf(const std::vector<EnumMember>& members, std::string_view name) {
  const auto found = findIn(members, name, &EnumMember::name);
  return found ? std::optional(found->value) : std::nullopt;
}
}  // namespace enum_detail
