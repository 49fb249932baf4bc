// The player's login, from start-up to exit: the account, the device, the servers and the one chosen. What a later
// start needs is kept in the settings of the device.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "gamebase/read_marks.h"
#include "gamebase/record.h"
#include "gamebase/types.h"
#include "gamelogic/login/servers.h"

ENUM(E_AccountCheckType, E_NONE, E_NORMAL_BIND, E_MOBILE_REG, E_NORMAL_MOB_REG, E_FINDBACK_PWD, E_MOBILE_UP);
ENUM(E_AccountType, E_USER_NAME = 1, E_PHONE);
ENUM(E_AccountUpPhone, E_NAME = 1, E_Visitor);

class mxLogin {
 public:
  mxLogin();

  // ---- The build and the device
  int channel = EChannelType::mx;
  int platform = 1;
  std::string resVersion = "1.1", os = "Win32";
  std::string device_uuid, device, os_vers, source;
  const std::string& readResVersion();  // as the last update has left it

  // ---- The own account, and the flow that its windows are in
  std::string account, pwd, username, token, userId;
  std::string bind_name, bind_email, bind_phone;
  int account_type = E_AccountType::E_USER_NAME, accountUp_type = E_AccountUpPhone::E_NAME;
  int accountCheckType = E_AccountCheckType::E_NONE;
  std::string sms_appkey, phoneregAc, check_code;
  bool visitor_use = false;  // a guest account is being registered
  int tokenRefresh_ret = 0;  // 1: the last refresh worked

  // ---- The login at the account service
  int loginChannel;  // where the account came from
  std::string guid, ticket;
  bool bSendLoginServer = false;    // the present native login has been sent on
  bool bCurBindSdkAccount = false;  // the next native login is to be bound to this guest's account

  // ---- Servers and notices
  std::optional<AreaInfo> areaInfo;  // the last server list, nothing while one is asked for
  int selectServerId = -1, lastServerId;
  std::string host;
  int port = 0;
  Json noticeData;

  const ServerEntry* getServerById(int serverId) const { return areaInfo ? areaInfo->server(serverId) : nullptr; }
  void reqAreaList();

  // Under what the device keeps this player's habits. Guests and the accounts of stores have no name of their own.
  const std::string& habitsKey() const { return loginChannel == EChannelType::mx && !account.empty() ? account : guid; }

  void login();  // posts the form of the own account
  void setBindInfo(const Json& data);
  void saveMXAccountInfo();
  void saveSdkLocalAccountInfo(int loginChannel);
  void saveLoginAckInfo();

  // ---- Logging in with what is kept
  bool setAccountInfo2Local();
  bool sdkLocalTicketLogin();
  void sdkLocalTokenLogin();
  bool isLocalLogin();

  // ---- Notices that were read
  void checkNoticeIdListTag();
  bool isNoticeUnRead(int id) const { return id == 0 || !readNotices_.isRead(numText(id)); }
  void setNoticeRead(int id) { readNotices_.setRead(numText(id)); }
  bool hasNoticeNewTag() const;

 private:
  std::vector<std::string> noticeIds() const;
  ReadMarks readNotices_{"_noticeIdList"};
};

extern std::unique_ptr<mxLogin> g_Login;
