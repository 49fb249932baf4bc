/*
 * Keeps the list of accounts as JSON in one file in the writable folder. Each change reads the
 * whole list, edits it in memory and writes it back. Passwords and tokens are protected on the way
 * out and restored on the way in, so callers handle plain values.
 */
#include "gamelogic/login/saved_accounts.h"

#include <algorithm>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/protect.h"
#include "engine/vital_files.h"

namespace {
std::string path() { return writableFolder() + "xxxac.txt"; }

void write(std::vector<SavedAccount> accounts) {
  for (SavedAccount& account : accounts) {
    account.pwd = protect(account.pwd);
    account.token = protect(account.token);
  }
  writeLater(path(), toText(toJson(accounts)));
}

void remove(std::vector<SavedAccount>& accounts, std::string_view name) {
  const auto found = std::ranges::find(accounts, name, &SavedAccount::account);
  if (found != accounts.end()) accounts.erase(found);
}
}  // namespace

std::vector<SavedAccount> getLocalAccount() {
  auto accounts = fromJson<std::vector<SavedAccount>>(readKept(path()));
  for (SavedAccount& account : accounts) {
    // Older versions kept the password in Base64 and the token as it is.
    account.pwd = isProtected(account.pwd) ? unprotect(account.pwd) : decodeBase64(account.pwd);
    account.token = unprotect(account.token);
  }
  return accounts;
}

void saveLocalAccount(SavedAccount account) {
  auto accounts = getLocalAccount();
  // Taking the old entry out first keeps each name in the list once and moves it to the front.
  remove(accounts, account.account);
  accounts.insert(accounts.begin(), std::move(account));
  // The minimum matters, as resize alone would pad a short list with empty accounts: six become
  // five, three stay three.
  accounts.resize(std::min<size_t>(accounts.size(), 5));
  write(std::move(accounts));
}

void delLocalAccount(std::string_view account) {
  auto accounts = getLocalAccount();
  remove(accounts, account);
  write(std::move(accounts));
}
