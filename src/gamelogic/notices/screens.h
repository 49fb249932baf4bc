// Notices: what the game tells the player unasked, and windows that wait for a way in.
#pragma once
#include <string>
#include <vector>

void showSubjectWnd();       // the last step of entering the game
void showAccountAwardWnd();  // for a guest who binds his account
void startTalk(std::vector<std::string> lines = {});

// Of the login screen.
void showAccountDelWnd();
void showAppUpdateWnd();
bool bNeedUpdateApp();  // shows that tip, too
void showLimmitPopWnd();
void showSetLanguageTestWnd();
