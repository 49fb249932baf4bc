/*
 * Answers whether a release is open in this build, and derives the level caps from that answer.
 */
#include "gamebase/version.h"

#include <algorithm>
#include <compare>
#include <span>

#include "engine/lists.h"
#include "engine/number_text.h"
#include "engine/strings.h"

namespace {
struct Cap {
  std::string_view since;
  int value;
};
// Newest first, since the first released row wins; the other way round, v3.9 would stop at 90.
constexpr Cap roleLevels[] = {{"v3.9", 100}, {"v3.0", 90}};
constexpr Cap gemLevels[] = {{"v5.6", 12}, {"v5.0", 11}, {"v4.8", 10}, {"v4.4", 9},
                             {"v4.0", 8},  {"v3.9", 7},  {"v3.0", 6}};

int capOf(const mxVersionMgr& version, std::span<const Cap> caps, int atFirst) {
  const auto cap = findIf(caps, [&](const Cap& c) { return version.isReleased(c.since); });
  return cap ? cap->value : atFirst;
}
}  // namespace

// The role cap asks isReleased() on the object under construction, so it must stay declared after
// the version and its two parts. Without a dot, std::min keeps substr() from throwing.
mxVersionMgr::mxVersionMgr(std::string version)
    : curVersion_(std::move(version)),
      major_(curVersion_.substr(0, curVersion_.find('.'))),
      minor_(toNumber(std::string_view(curVersion_).substr(std::min(major_.size() + 1, curVersion_.size())))),
      maxRoleLevel_(capOf(*this, roleLevels, 80)) {}

bool mxVersionMgr::isReleased(std::string_view version) const {
  const size_t dot = version.find('.');
  if (dot == version.npos) return false;
  if (major_.size() == curVersion_.size()) return true;  // it has no dot itself
  const auto byLetter = [](char mine, char other) { return mine <=> lower(other); };
  const std::string_view major = version.substr(0, dot);
  const auto order =
      std::lexicographical_compare_three_way(major_.begin(), major_.end(), major.begin(), major.end(), byLetter);
  // The minor part counts only when the majors are equal: v3.0 has v1.9, and v1.10 has v1.9
  // because 10 >= 9.
  if (order != 0) return order > 0;
  return minor_ >= toNumber(version.substr(dot + 1));
}

int mxVersionMgr::getMaxGemsComposeLevel() const { return capOf(*this, gemLevels, 5); }
