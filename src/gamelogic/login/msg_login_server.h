// The account service: accounts, servers, notices, the language, translations.
#pragma once
#include <string>
#include <string_view>

void US_User_VisitorInit_Req();
void US_User_VisitorBind_Req(const std::string& visitorToken, int bindChannel, const std::string& bindToken);
void US_User_Login_Req(const std::string& token, int loginChannel);  // token: user id ";" token
void US_User_Ready_Req();
void US_User_SetLang_Req();
void AS_Notice_List_Req(bool open);  // open: the player wants to see them
void AS_Server_List_Req();
void AS_Translate_Baidu_Req(std::string_view text, std::string_view language);
