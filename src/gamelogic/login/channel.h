// From a login on this device to the game server, whatever store the build was made for.
#pragma once
#include <string_view>

std::string_view getChannelKeyById(int channel);  // "mx" for a number of no channel
void callsdkLogin();                              // logs in as before, or asks the player how
void initSdkLoginState();                         // after each login at the account service
void onLoginGameSdkReq();                         // the account service has named the game server
void onEnterGame();                               // the player is in the game
