/*
 * Answers the account forms, which are picked by name from one table that ties each name to a
 * function and to the address in Services. answerForm finds the row, checks the texts and runs the
 * function, which finds or adds an Account in world.accounts, changes it and gives the reply.
 * Whatever is wrong with a form leaves as a Refusal through refuseIf. A guest begins with visitor
 * and gets a name and password through visitorRegister, or through upgradeVisitor when he already
 * has a token.
 */
#include "practice/forms.h"

#include <algorithm>

#include "engine/utf8.h"

namespace {
json::object bindInfo(const Account& account) {
  return {{"bind_name", account.name}, {"bind_email", ""}, {"bind_phone", account.phone}};
}
// The token stays the same with each login: the device that has it is let in by an older state of the saved game, too.
json::object loggedIn(Account& account) {
  if (account.token.empty()) account.token = randomHex(16);
  json::object data = bindInfo(account);
  data["userid"] = account.userId;
  data["token"] = account.token;
  return data;
}

// Finds the sender by user id and token together. It refuses instead of giving null, so the
// callers use the reference without a check.
Account& known(World& world, FormFields& fields) {
  Account* account = world.accounts.byToken(fields["userid"], fields["token"]);
  refuseIf(!account, ERefusal::TokenExpired);
  return *account;
}

// The name or phone, whichever the form is about.
void setName(World& world, Account& account, FormFields& fields) {
  const std::string& text = fields["account"];
  refuseIf(text.empty(), ERefusal::IllegalRequest);
  // The same lookup serves names and phones, so a text that it finds is refused for either. An
  // account_type of "2" sets the phone, anything else the name.
  refuseIf(world.accounts.byName(text), ERefusal::AccountExists);
  (fields["account_type"] == "2" ? account.phone : account.name) = text;
}
void setPassword(World& world, Account& account, const std::string& password) {
  // An account with an empty password may still look unclaimed to visitorRegister, so none is ever
  // set here.
  refuseIf(password.empty(), ERefusal::IllegalRequest);
  account.setPassword(password);
  world.copySoon();
}

json::object login(World& world, FormFields& fields) {
  Account* account = world.accounts.byName(fields["account"]);
  // An unknown name and a wrong password get the same refusal. The null test must stay first, as
  // isPassword needs an account.
  refuseIf(!account || !account->isPassword(fields["password"]), ERefusal::WrongPassword);
  return loggedIn(*account);
}

// A guest account, and a name that it may be registered under.
json::object visitor(World& world, FormFields&) {
  const Account& account = world.accounts.add();
  // The name is only a proposal and is not stored: user id "17" gives "guest17".
  return {{"userid", account.userId}, {"fast_name", "guest" + account.userId}};
}
json::object visitorRegister(World& world, FormFields& fields) {
  Account* account = world.accounts.byId(fields["userid"]);
  // The form proves nothing: an account that somebody has played with is not to be had by its number.
  refuseIf(!account || !account->password.empty() || !account->ticket.empty(), ERefusal::IllegalRequest);
  setName(world, *account, fields);
  setPassword(world, *account, fields["password"]);
  return loggedIn(*account);
}
json::object registerAccount(World& world, FormFields& fields) {
  refuseIf(world.accounts.byName(fields["account"]), ERefusal::AccountExists);
  // Tested before add(), because setPassword would refuse an empty password only after the account
  // was made and named.
  refuseIf(fields["password"].empty(), ERefusal::IllegalRequest);
  Account& account = world.accounts.add();
  setName(world, account, fields);
  setPassword(world, account, fields["password"]);
  return loggedIn(account);
}

json::object checkAccount(World& world, FormFields& fields) {
  refuseIf(world.accounts.byName(fields["account"]), ERefusal::AccountExists);
  return {};
}
// No message is sent to a phone from here, so any code is as good as another.
json::object verify(World&, FormFields& fields) {
  refuseIf(fields["check_code"].empty(), ERefusal::WrongCode);
  return {};
}
json::object resetPassword(World& world, FormFields& fields) {
  Account* account = world.accounts.byName(fields["account"]);
  // Finding the account is not enough: the text must be its phone, so a plain name ends here.
  refuseIf(!account || account->phone != fields["account"], ERefusal::NoSuchPlayer);
  refuseIf(fields["check_code"].empty(), ERefusal::WrongCode);
  setPassword(world, *account, fields["password"]);
  return {};
}
json::object changePassword(World& world, FormFields& fields) {
  Account& account = known(world, fields);
  refuseIf(!account.isPassword(fields["old_pass"]), ERefusal::WrongPassword);
  setPassword(world, account, fields["new_pass"]);
  return {};
}

json::object bindPhone(World& world, FormFields& fields) {
  Account& account = known(world, fields);
  // This may change the name instead of the phone, depending on account_type; the reply shows both
  // as they now are.
  setName(world, account, fields);
  return bindInfo(account);
}
// A guest gets a name or a phone, and a password.
json::object upgradeVisitor(World& world, FormFields& fields) {
  Account& account = known(world, fields);
  // Tested ahead of setName, or an empty password would be refused only after the name had
  // changed.
  refuseIf(fields["password"].empty(), ERefusal::IllegalRequest);
  setName(world, account, fields);
  setPassword(world, account, fields["password"]);
  return bindInfo(account);
}
json::object refreshToken(World& world, FormFields& fields) { return loggedIn(known(world, fields)); }

struct Form {
  std::string_view name;
  json::object (*work)(World& world, FormFields& fields);
  std::string Services::*address;
};
// answerForm and addFormAddresses both read this table, so one new row gives a form its work and
// its address.
constexpr Form forms[] = {{"login", login, &Services::loginPost_url},
                          {"register", registerAccount, &Services::registerPost_url},
                          {"visitor", visitor, &Services::visitorPost_url},
                          {"visitorRegister", visitorRegister, &Services::visitorRegPost_url},
                          {"check", checkAccount, &Services::checkAccountPost_url},
                          {"verify", verify, &Services::verifyPost_url},
                          {"bind", bindPhone, &Services::accountBindPost_url},
                          {"upgrade", upgradeVisitor, &Services::visitorBindPost_url},
                          {"resetPassword", resetPassword, &Services::findpwdBackPost_url},
                          {"refreshToken", refreshToken, &Services::refreshTokenPost_url},
                          {"changePassword", changePassword, &Services::change_pwd}};
}  // namespace

json::object answerForm(World& world, std::string_view name, FormFields fields) {
  const Form* form = std::ranges::find(forms, name, &Form::name);
  refuseIf(form == std::end(forms), ERefusal::NotSupported);
  // Checked for all fields before any work, so the functions can store the texts and put them into
  // JSON as they are.
  for (const auto& [field, text] : fields) refuseIf(!isUtf8(text), ERefusal::IllegalRequest);
  return form->work(world, fields);
}

void addFormAddresses(Services& services, const std::string& base) {
  // Nothing is put between the two parts, so base must end with its own separator: "x/" gives
  // "x/login".
  for (const Form& form : forms) services.*form.address = base + std::string(form.name);
}
