// The language that the player reads, and what goes with it.
#pragma once
#include <string_view>

#include "gamebase/types.h"

// Read by everyone, changed by setLanguageConfig alone.
extern const ELanguageType& g_eLanguage;
extern const int& g_FontSizeAdd;  // points added to the size of every label

void setLanguageConfig(ELanguageType language);  // and keeps it for the next start
// The saved choice; without one, that of the device ("code|locale").
void initLanguageConfig(std::string_view phoneInfo);

std::string_view getLanguageKey();  // "zh_cn", "en" ...
std::string_view getLanguageFontName();
std::string_view getLanguageRandomName(ELanguageType language = g_eLanguage);
// The folder of config/language/ that holds its texts; empty when it has none.
std::string_view getLanguageFolder(ELanguageType language = g_eLanguage);
// Whether that folder holds a string table. The other languages read English.
bool isLanguageShipped(ELanguageType language);
std::string_view getLanguageDigitGroupMark();  // the "," of 8,650

bool isLanguageZh();
// Languages with long words, whose labels are drawn smaller.
bool isLanguageLong();
