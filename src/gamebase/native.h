// What the device offers beside drawing and sound.
#pragma once
#include <string>
#include <string_view>

constexpr std::string_view TARGET_PLATFORM_WIN32 = "win32";  // every desktop
constexpr std::string_view TARGET_PLATFORM_ANDROID = "android";
constexpr std::string_view TARGET_PLATFORM_IOS = "ios";

std::string_view getTargetPlatform();
std::string getSystemName();  // the same for people to read: a desktop by its own name
inline bool isPhone() { return getTargetPlatform() != TARGET_PLATFORM_WIN32; }

// The language and the locale that the device is set to: "fr|fr_CA".
std::string getPhoneInfoEx();

// Set while a store reviews the game: some entries are hidden then.
inline bool g_TSCheck = false, g_IOSTSCheck = false;

// Short notes that the device leaves for the client, such as "click_back" when the back key was pressed.
std::string getStringValueByKey(std::string_view key);
void setStringValueByKey(std::string_view key, std::string value);
void delStringValueByKey(std::string_view key);

// Opens a web address in the system's browser. Only http and https; false when it was refused.
bool openUrl(const std::string& url);
void exitGame();
bool isExiting();
