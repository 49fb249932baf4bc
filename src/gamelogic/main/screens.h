// The main window, what it announces, and pages of rules.
#pragma once
#include <functional>
#include <string>

#include "gamebase/types.h"

struct FunctionRow;

void showMain(int tab = EMainTab::City, int subTab = 0);
// The same, and nothing else stays open; but what comes up as it closes is seen.
void leaveFor(int tab, int subTab = 0);

void showRuleStringWnd(const std::string& rules);
void showRuleGemWnd();
void showSkipWnd(std::function<void()> skip);
void hideSkipWnd();

// ---- Functions that open. Nothing is shown of one that is never announced, or whose award has been taken.
void showNewFuncWnd(const FunctionRow* func, bool isAutoShow = false);
void showNewFuncListWnd();
