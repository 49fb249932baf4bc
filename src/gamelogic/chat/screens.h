// The screens of the chat.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/json.h"

struct Award;
struct EquipInfo;
struct RoleBaseInfo;
struct TipsInfo;

// What a chat button does: one store wants the rules shown before the first time.
void onChat(int channel = 0);
void showChat(int channel = 0);  // EChatType; 0: where the player left it
// Unless the chat is still locked; false then.
bool showChatPrivate(const RoleBaseInfo& partner);
void showChatRuleWnd();
void showChatFaceWnd(std::function<void(const std::string& code)> chosen);

// What has been shared, in full.
void showChatBarInfoWnd(const std::vector<Award>& drawn, bool isSeasonDraw = false);
void showChatFormationInfoWnd(const TipsInfo& player);
void showChatHeroCommentInfoWnd(const Json& commentDetail);
void showChatHole5InfoWnd(const EquipInfo& equip);

void showCommonTransWnd(int kind);  // E_TRAN_TYPE
void showTransSelWnd();
