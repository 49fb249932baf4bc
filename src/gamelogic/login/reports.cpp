/*
 * Sends two kinds of one-way report. Start and registration reports go to the report server as a
 * signed form, with a log type chosen by markers kept in the config values. Milestones go through
 * g_ChannelSdk instead, in the form that the current login channel takes. Both read g_Login for
 * the channel, and submitRoleInfoByChannel also reads the role in g_GameData, so that must be
 * filled before it is called.
 */
#include "gamelogic/login/reports.h"

#include "engine/encoding.h"
#include "engine/settings.h"
#include "engine/strings.h"
#include "gamebase/services.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/role_info.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/messages/account_posts.h"
#include "gamelogic/messages/http_handler.h"

namespace {
enum EClientLogType { FirstStart = 1, LaterStart, FirstRegister };

void reportGameData(EClientLogType type) {
  if (g_Services.g_reportServer_url.empty()) return;
  g_HttpMsgHandler->sendPostMsg(g_Services.g_reportServer_url,
                                getReportPostData({{"channelid", numText(g_Login->channel)},
                                                   {"device", std::string(trim(g_Login->device))},
                                                   {"deviceid", g_Login->device_uuid},
                                                   {"log_type", numText(type)},
                                                   {"os", g_Login->os},
                                                   {"osvers", g_Login->os_vers}}),
                                EAccountPost::E_MX_REPORT);
}

// True once for each key: the first call finds no value and writes one, and later calls find it.
// What counts is that the value is not empty; the word "false" is never read as a boolean.
bool isFirstTime(std::string_view key) {
  if (!getConfigValue(key).empty()) return false;
  setConfigValue(key, "false");
  return true;
}

// An event in the two forms that stores know: one word, or a name with fields.
struct Milestone {
  std::string word, name, fields;
};
// An empty result means that there is nothing to report, and the caller sends nothing. Level 20
// gives the word "game_lv_20", the name "Lv" and the fields "lv;20;".
std::optional<Milestone> milestoneOf(ESubRoleInfoType kind) {
  const RoleBaseInfo& role = *g_GameData->RoleBaseInfo;
  const std::string level = numText(role.Level);
  switch (kind) {
    case ESubRoleInfoType::E_LVX:
      // The level must match exactly, so a call made at level 11 reports nothing.
      if (role.Level != 10 && role.Level != 20) return {};
      return Milestone{"game_lv_" + level, "Lv", "lv;" + level + ";"};
    case ESubRoleInfoType::E_VIPX:
      if (role.VipLevel != 2) return {};
      return Milestone{"game_vip_2", "vipLv", "viplv;2;"};
    case ESubRoleInfoType::E_LOGINX:
      if (g_GameData->ActivityInfo->DailySign->SignDays != 2) return {};
      return Milestone{"game_login_day2", "login_day", "day;2;"};
    case ESubRoleInfoType::E_WANT_PURCHASE:
      return Milestone{"game_want_purchase", "want_purchase", ""};
    case ESubRoleInfoType::E_PURCHASE_NEW:
      return Milestone{"game_purchase_new", "purchase_new", ""};
    case ESubRoleInfoType::E_ENTER_GAME:
      return Milestone{numText(role.RoleId), "", ""};
    default:
      return {};
  }
}
}  // namespace

void reportStart() { reportGameData(isFirstTime("first_start_game") ? FirstStart : LaterStart); }

void reportLogin() {
  if (isFirstTime("first_login_ack")) reportGameData(FirstRegister);
}

// Unlike the forms of accounts, a report is signed as it reads before it is encoded.
std::string getReportPostData(const FormFields& fields) {
  // Two texts are built in one pass. Fields a=1 and b=2 give "a=1#b=2#" to be signed and
  // "a=1&b=2&" to be sent. The order of the fields is part of the signature.
  std::string plain, body;
  for (const auto& [name, value] : fields) {
    plain += name + "=" + value + "#";
    body += name + "=" + urlencode(value) + "&";
  }
  return body + "sign=" + getMd5(plain + g_Services.appsecret);
}

void submitRoleInfoByChannel(ESubRoleInfoType kind) {
  const auto event = milestoneOf(kind);
  if (!event) return;
  // Only these four channels are told; for another one the switch falls through and nothing is
  // sent.
  switch (g_Login->channel) {
    case EChannelType::googleplay:
    case EChannelType::onestore:
      return g_ChannelSdk->submitRoleData(numText(kind), event->word);
    case EChannelType::iOS:
      return g_ChannelSdk->submitRoleData(numText(kind), "ios_" + event->word);
    case EChannelType::huawei:
      return g_ChannelSdk->submitRoleData(event->name, event->fields);
  }
}

void submitAdjustEvent(ESubRoleInfoType kind, const std::string& extra) {
  // The token is looked up by channel and then by the enumerator's own name, so renaming a member
  // of ESubRoleInfoType loses its token.
  const Json& tokens = at(g_Services.adjustTokens, getChannelKeyById(g_Login->channel));
  const std::string token = textOf(at(tokens, enumName<ESubRoleInfoType>(kind)));
  if (token.empty()) return;
  // Only a payment carries the extra part: token "abc" with extra "5" becomes "abc;5". For other
  // kinds extra is ignored.
  g_ChannelSdk->submitRoleData(numText(kind), kind == ESubRoleInfoType::E_ADJ_PAY_SUC ? token + ";" + extra : token);
}
