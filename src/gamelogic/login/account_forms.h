// The forms of the account service. What they don't take as arguments stands in g_Login; their replies are in
// messages/account_posts.cpp.
#pragma once
#include <string>

#include "gamelogic/login/login.h"
#include "gamelogic/messages/account_posts.h"

void postLogin();
void postRefreshToken(const std::string& token, const std::string& userId);

void postProposeName();
void postRegisterProposed();  // the account that came with the proposed name
void postRegister();

void postCheckPhone();  // is it still free?
void postCheckCode();
void postBindPhone(EAccountPost type);  // to a fresh account, or as an upgrade
void postUpgradeGuest(const std::string& account, E_AccountType type, const std::string& password);

void postResetPassword();
void postChangePassword(const std::string& old, const std::string& fresh);
