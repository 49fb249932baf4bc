// From a login on this device to the game server, whatever store the build was made for.
#pragma once
#include <string_view>

std::string_view getChannelKeyById(int channel);  // "mx" for a number of no channel
void onSetChannelTypeByChanelType(std::string_view key);
bool isVisitorAccount();

// ---- On the device
void onSdkLogin();    // takes the way that this build and what it has kept allow
void callsdkLogin();  // logs in to the store as before, or asks the player how
void logOut();        // whoever logs in next is new to the account service
void sdkLoginGame(std::string_view type);
// A guest leaves the game, signs in to a store and finds his roles under that account.
void beginBindSdkAccount(int loginType);

// ---- At the account service and the game server
void sendNativeLogin();    // every frame: passes a fresh login on, once
void initSdkLoginState();  // the account service has taken it
void onLoginGameSdkReq();  // and has named the game server
void onEnterGame();        // the player is in the game

// ---- Watches over the store's kit, for every frame
void showSdkLoginError();         // in the Login state
void checkSdkLoginStateChange();  // in the Main state
