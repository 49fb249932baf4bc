/*
 * Keeps the accounts and remembers, for one transaction, how each that was handed out looked
 * before. Lookups and additions note this in before_, changed() compares with it, and then
 * accept() forgets it or takeBack() restores it. Passwords are kept as salted PBKDF2 hashes.
 */
#include "practice/accounts.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>

#include "engine/encoding.h"
#include "engine/lists.h"
#include "gamebase/types.h"

std::string randomHex(size_t bytes) {
  std::string out;
  for (size_t i = 0; i < bytes; ++i) {
    unsigned char byte;
    RAND_bytes(&byte, 1);
    (out += "0123456789abcdef"[byte >> 4]) += "0123456789abcdef"[byte & 15];
  }
  return out;
}

namespace {
// Rounds, digest and length are not stored beside the hash: changing one of them would make the
// passwords already kept fail.
std::string hashed(const std::string& password, const std::string& salt) {
  std::string hash(32, '\0');
  PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const unsigned char*>(salt.data()),
                    int(salt.size()), 20'000, EVP_sha256(), int(hash.size()),
                    reinterpret_cast<unsigned char*>(hash.data()));
  return encodeBase64(hash);
}
}  // namespace

void Account::setPassword(const std::string& text) {
  // Asked before the new hash is stored: whoever sets his first password keeps his token.
  if (!password.empty()) token = randomHex(16);  // who knew the old one is not let in any more
  salt = randomHex(16);
  password = hashed(text, salt);
}
bool Account::isPassword(const std::string& text) const { return !password.empty() && hashed(text, salt) == password; }

Account& Accounts::add() {
  Account account;
  account.userId = numText(100'000 + nextId_());
  account.guid = "g" + account.userId;
  account.token = randomHex(16);
  all.push_back(std::move(account));
  // A deque does not move its elements on push_back, so the pointers in before_ stay good.
  before_[&all.back()] = std::nullopt;
  return all.back();
}

Account* Accounts::find(const std::function<bool(const Account&)>& match) {
  const auto found = findIf(all, match);
  if (!found) return nullptr;
  // try_emplace keeps the first copy: a second lookup after a change does not overwrite the
  // earlier state.
  before_.try_emplace(found, *found);
  return found;
}
Account* Accounts::byName(std::string_view text) {
  // Empty text would match every guest, whose name and phone are both empty.
  return text.empty() ? nullptr : find([&](const Account& a) { return a.name == text || a.phone == text; });
}
Account* Accounts::byId(std::string_view userId) {
  return find([&](const Account& a) { return a.userId == userId; });
}
Account* Accounts::byToken(std::string_view userId, std::string_view token) {
  return token.empty() ? nullptr : find([&](const Account& a) { return a.userId == userId && a.token == token; });
}
Account* Accounts::byTicket(std::string_view guid, std::string_view ticket) {
  return ticket.empty() ? nullptr : find([&](const Account& a) { return a.guid == guid && a.ticket == ticket; });
}

std::vector<const Account*> Accounts::changed() const {
  std::vector<const Account*> accounts;
  for (const auto& [account, before] : before_)
    if (before != *account) accounts.push_back(account);
  return accounts;
}

void Accounts::takeBack() {
  size_t added = 0;
  for (const auto& [account, before] : std::exchange(before_, {}))
    if (before)
      *account = *before;
    else
      ++added;
  // add() appends, so the new accounts are the last ones, and cutting off their number leaves the
  // old.
  all.resize(all.size() - added);
}

const Json& inLanguage(const Json& texts, int language) {
  const Json& own =
      at(texts, enumName<ELanguageType>(language == ELanguageType::zh_tw ? ELanguageType::zh_cn : language));
  return own.is_null() ? at(texts, "en") : own;
}
