// The screens of the player's settings.
#pragma once
#include <functional>
#include <string>

#include "gamebase/types.h"

ENUM(ESetTab, Info = 1, Head, HeadFrame, Music);

void showSetWnd(int tab = ESetTab::Info);
void showPlayerStyleWnd();
void showActiveWnd(int itemId, bool isStyle = false);  // the frame or style of that item has just been unlocked
void showChangeNameWnd();
void showChangeTextWnd(const std::string& text, std::function<void(const std::string&)> changeText);
void showPreviewWnd();
void showAppCommentWnd();
