// The accounts of the practice server. Passwords are kept as what cannot be turned back.
#pragma once
#include <string>
#include <vector>

#include "gamebase/record.h"

struct Account {
  std::string userId;       // at the account service
  std::string name, phone;  // what he may log in with; a guest has neither
  std::string salt, password;
  std::string token;   // stands for the password until the next login
  std::string guid;    // at the game servers
  std::string ticket;  // lets him in there until the next login
  int lastServer{};    // the one that is proposed to him next time
  FIELDS(userId, name, phone, salt, password, token, guid, ticket, lastServer)

  void setPassword(const std::string& text);
  bool isPassword(const std::string& text) const;
};

class Accounts {
 public:
  std::vector<Account> all;
  FIELDS(all)

  Account& add();
  Account* byName(std::string_view nameOrPhone);
  Account* byId(std::string_view userId);
  Account* byToken(std::string_view userId, std::string_view token);
  Account* byTicket(std::string_view guid, std::string_view ticket);
};

std::string randomHex(size_t bytes);
