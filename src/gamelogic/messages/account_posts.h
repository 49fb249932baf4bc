// What the account service replies to forms.
#pragma once
#include "gamebase/record.h"
#include "gamebase/types.h"

// What the account service's post waits for; 0 when it waits for nothing.
ENUM(EAccountPost, E_MX_MSG_LOGIN = 1, E_MX_MSG_REG, E_MX_MSG_VISITOR, E_MX_MSG_VERIFY, E_MX_MSG_AC_CHECK,
     E_MX_MSG_AC_UP, E_MX_MSG_BINDPHONE, E_MX_MSG_CHANGEPWD, E_MX_MSG_FINDBACKPWD, E_MX_MSG_REFRESH_TOKEN, E_MX_REPORT);

struct PostReply {
  std::optional<int> status;  // 0: done
  std::string message;        // why not
  Json data;
  FIELDS(status, message, data)
};
void onAccountPost(EAccountPost type, const PostReply& reply);
