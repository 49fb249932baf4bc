/*
 * Opens web addresses in the system's browser. LinkToURL goes through addressForPlayer, which adds
 * the player's data only where isOwn finds the host among the listed ones; openPageInLanguage adds
 * nothing but the language.
 */
#include "gamelogic/common/web_link.h"

#include <algorithm>

#include "engine/encoding.h"
#include "engine/lists.h"
#include "engine/number_text.h"
#include "gamebase/language.h"
#include "gamebase/native.h"
#include "gamebase/services.h"
#include "gamelogic/login/login.h"

namespace {
// All between the scheme and the path must be the host: "ours.example@theirs.example" is theirs.
bool isOwn(std::string_view url) {
  const size_t scheme = url.find("://");
  if (scheme == url.npos) return false;
  url.remove_prefix(scheme + 3);
  // The host ends at the first slash, question mark or hash, or with the address. A port counts as
  // part of it, so it must be listed with the host to match.
  return contains(g_Services.ownHosts, url.substr(0, url.find_first_of("/?#")));
}
}  // namespace

std::string addressForPlayer(const std::string& url) {
  if (!isOwn(url)) return url;
  return url + "/?imei=" + urlencode(g_Login->device_uuid) + "&guid=" + urlencode(g_Login->guid) +
         "&channel=" + numText(g_Login->channel) + "&version=" + urlencode(g_Login->resVersion) +
         "&lang=" + numText(int(g_eLanguage));
}

void LinkToURL(const std::string& url) { openUrl(addressForPlayer(url)); }

void openPageInLanguage(const std::string& url) { openUrl(url + "?lang=" + std::string(getLanguageKey())); }
