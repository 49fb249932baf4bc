// From a fresh connection into the game, and out of it.
#pragma once
#include <string>

#include "gamebase/record.h"

// The player's role on the server that he last logged in to.
struct RoleState {
  int State{};  // ERoleState
  FIELDS(State)
};
extern RoleState g_GameRole;

void GL_Game_Login_Req();
void GL_Game_Kick_Req();  // ends the same player's login elsewhere
void GL_Game_LoginOut_Req();
void HB_HeartBeat_Req();
void RS_Role_Create_Req(int avatarId, int headId, const std::string& roleName);
void RS_Role_Ready_Req();
void GS_Account_BindAward_Req();
