// The accounts that this device offers at login, the last one used first, at most five.
#pragma once
#include <string>
#include <vector>

#include "gamebase/record.h"

struct SavedAccount {
  std::string account, pwd, token;
  FIELDS(account, pwd, token)
};
std::vector<SavedAccount> getLocalAccount();
void saveLocalAccount(SavedAccount account);
void delLocalAccount(std::string_view account);
