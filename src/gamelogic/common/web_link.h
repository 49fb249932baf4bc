// Addresses outside the game, from its own settings, from mails and from notices.
#pragma once
#include <string>

// In the system's browser.
void LinkToURL(const std::string& url);
void openPageInLanguage(const std::string& url);  // terms and the like, in the language in use
// What a link opens. The operators' own pages learn who comes; nobody else does: a guest logs in with his device's id.
std::string addressForPlayer(const std::string& url);
