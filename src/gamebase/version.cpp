#include "gamebase/version.h"

#include <algorithm>
#include <span>

#include "engine/number_text.h"

namespace {
struct Cap {
  std::string_view since;
  int value;
};
constexpr Cap roleLevels[] = {{"v3.9", 100}, {"v3.0", 90}};
constexpr Cap gemLevels[] = {{"v5.6", 12}, {"v5.0", 11}, {"v4.8", 10}, {"v4.4", 9},
                             {"v4.0", 8},  {"v3.9", 7},  {"v3.0", 6}};

int capOf(const mxVersionMgr& version, std::span<const Cap> caps, int atFirst) {
  const auto cap = std::ranges::find_if(caps, [&](const Cap& c) { return version.isReleased(c.since); });
  return cap == caps.end() ? atFirst : cap->value;
}
}  // namespace

bool mxVersionMgr::isReleased(std::string_view version) const {
  std::string asked(version);
  for (char& c : asked) c = static_cast<char>(c >= 'A' && c <= 'Z' ? c + 32 : c);
  const size_t dot = asked.find('.'), ownDot = curVersion_.find('.');
  if (dot == asked.npos) return false;
  if (ownDot == curVersion_.npos) return true;
  const int majors = curVersion_.compare(0, ownDot, asked, 0, dot);
  if (majors != 0) return majors > 0;
  return toNumber(std::string_view(curVersion_).substr(ownDot + 1)) >=
         toNumber(std::string_view(asked).substr(dot + 1));
}

int mxVersionMgr::getMaxRoleLevel() const { return capOf(*this, roleLevels, 80); }
int mxVersionMgr::getMaxGemsComposeLevel() const { return capOf(*this, gemLevels, 5); }
