// The hub of live events, and the events that are lists of targets or offers. Each opens by its UUID.
#pragma once
#include <string>
#include <vector>

#include "gamebase/types.h"
#include "gamecore/events/operate_types.h"

void showOperateWnd(bool isBack = false);  // back from one of its windows, it asks for no fresh data

// Recharges, diamonds spent, days, draws and heroes: any kind that has targets and nothing else.
void showOperateTargetWnd(EOperateType kind, const std::string& uuid);

void showOperateExchangeWnd(const std::string& uuid);
void showOperateJiZiWnd(const std::string& uuid);
void showOperateResourceExchangeWnd(const std::string& uuid);
void showOperateTimeShopWnd(const std::string& uuid);
void showOperateJiZiRuleWnd(const std::vector<struct PropsDrop>& drops);

void showCipherBoxAwardWnd(const std::vector<struct CipherTarget>& codes);
