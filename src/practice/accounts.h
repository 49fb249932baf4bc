// The accounts of the practice server. Passwords are kept as what cannot be turned back.
#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "gamebase/record.h"

struct Account {
  std::string userId;       // at the account service
  std::string name, phone;  // what he may log in with; a guest has neither
  std::string salt, password;
  std::string token;   // stands for the password until that changes
  std::string guid;    // at the game servers
  std::string ticket;  // lets him in there until the next login
  int lastServer{};    // the one that is proposed to him next time
  int language{};      // ELanguageType, as he last came
  FIELDS(userId, name, phone, salt, password, token, guid, ticket, lastServer, language)

  bool operator==(const Account&) const = default;
  bool isGuest() const { return name.empty() && phone.empty(); }
  void setPassword(const std::string& text);
  bool isPassword(const std::string& text) const;
};

class Accounts {
 public:
  explicit Accounts(std::function<long long()> nextId) : nextId_(std::move(nextId)) {}
  std::deque<Account> all;

  // What these give may be changed: it is part of the world's transaction.
  Account& add();
  Account* byName(std::string_view nameOrPhone);
  Account* byId(std::string_view userId);
  Account* byToken(std::string_view userId, std::string_view token);
  Account* byTicket(std::string_view guid, std::string_view ticket);

  std::vector<const Account*> changed() const;
  void accept() { before_.clear(); }
  void takeBack();

 private:
  Account* find(const std::function<bool(const Account&)>& match);

  const std::function<long long()> nextId_;
  std::map<Account*, std::optional<Account>> before_;  // nothing for a new one
};

std::string randomHex(size_t bytes);

// One of {"zh_cn": …, "en": …, "fr": …}: English for a language that is not among them.
const Json& inLanguage(const Json& texts, int language);
