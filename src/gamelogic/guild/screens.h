// The screens of the guild. The way in is the link "legion".
#pragma once
#include "engine/json.h"

struct LegionMember;

// ---- Finding one
void showLegionNoWnd(bool joined = false);  // joined: a member looks at other guilds
void showLegionMemberWnd(const Json& legionTipsInfo);
void showLegionCreateWnd();
enum class LegionParting { CoolDown = 1, Quit };
void showLegionJoinCdClearWnd(double secondsLeft, LegionParting kind);
void askToLeaveLegion();  // a leader names another one first

// ---- The player's own
enum ELegionMenuTab { LegionMenu_Info = 1, LegionMenu_List, LegionMenu_Log };
void showLegionSceneWnd(int func = 0);  // ElegionFuncType: the activity that opens there
void showLegionMenuWnd(int tab = LegionMenu_Info);
void showLegionTipWnd();        // what its levels bring
void showLegionAuthorityWnd();  // what its offices may do
void showLegionManage(const LegionMember& member);
void showLegionApplyWnd();
void showLegionLimitSetWnd();
void showLegionChangeWnd();
void showLegionSignChangeWnd();
