// What the account service replies to forms.
#pragma once
#include "gamebase/record.h"
#include "gamebase/types.h"

struct PostReply {
  std::optional<int> status;  // 0: done
  std::string message;        // why not
  Json data;
  FIELDS(status, message, data)
};
void onAccountPost(EAccountPost type, const PostReply& reply);
