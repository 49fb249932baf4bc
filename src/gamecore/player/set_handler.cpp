/*
 * Builds the setting key of a mark from its name and parts, then reads or writes a switch or the
 * day last seen.
 */
#include "gamecore/player/set_handler.h"

#include "engine/settings.h"
#include "gamebase/time_text.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
std::string today() { return SprintfMMDD(serverTime(), g_Self->kTimeHandler->getTimeZoneDelt()); }
}  // namespace

std::string DeviceMark::key(std::initializer_list<std::string> parts) const {
  // For player 42, "_JiZi_" with the parts "a" and 3 gives "42_JiZi_a_3": no separator stands
  // before the first part, so the name brings its own.
  std::string key = name_[0] == '_' ? numText(g_Self->getPlayerId()) + name_ : name_;
  const char* separator = "";
  for (const std::string& part : parts) {
    key += separator + part;
    separator = "_";
  }
  return key;
}

bool DeviceSwitch::read(const std::string& key) {
  const std::string value = getConfigValue(key);
  // An empty value means never set, and counts as on.
  return value.empty() || toNumber(value) == 1;
}
void DeviceSwitch::write(const std::string& key, bool on) { setConfigValue(key, on ? 1 : 0); }

bool DailyMark::read(const std::string& key) { return getConfigValue(key) != today(); }
void DailyMark::write(const std::string& key) { setConfigValue(key, today()); }
