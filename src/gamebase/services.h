// Where the account service is, and the secret that it shares with this client. The operators give both in
// config/services.json. Without that file the client plays against a practice server of its own.
#pragma once
#include <string>
#include <vector>

#include "gamebase/record.h"

struct Services {
  std::string appid, appsecret;
  std::string g_apiServer_url;  // messages; their fields follow it directly, so it ends in "?" or "&"
  std::string loginPost_url, registerPost_url, visitorPost_url, visitorRegPost_url, checkAccountPost_url,
      verifyPost_url, verifyPost_url_IOS, accountBindPost_url, visitorBindPost_url, findpwdBackPost_url,
      refreshTokenPost_url,
      change_pwd;  // forms
  std::string g_reportServer_url;
  std::vector<std::string> ownHosts;  // of the operators' web pages, with the port where links name one
  std::string surveyUrl, privacyUrl, termsUrl, helpUrl, communityUrl, previewUrl, feedbackUrl;  // pages for players
  Json adjustTokens;  // of the attribution service: {"googleplay": {"E_ADJ_CREATEROLE": "abc123", …}, …}
  // Typed as a gift code or into the chat, it opens the test battle; never on the live service.
  std::string developerCode, apiServer_live;
  bool isDeveloperCode(std::string_view typed) const {
    return !developerCode.empty() && typed == developerCode && g_apiServer_url != apiServer_live + "/api?";
  }
  FIELDS(ownHosts, surveyUrl, privacyUrl, termsUrl, helpUrl, communityUrl, previewUrl, feedbackUrl, adjustTokens, appid,
         appsecret, g_apiServer_url, loginPost_url, registerPost_url, visitorPost_url, visitorRegPost_url,
         checkAccountPost_url, verifyPost_url, verifyPost_url_IOS, accountBindPost_url, visitorBindPost_url,
         findpwdBackPost_url, refreshTokenPost_url, change_pwd, g_reportServer_url, developerCode, apiServer_live)
};
inline Services g_Services;
