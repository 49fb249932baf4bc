// Talismans, and the troops that they serve.
#pragma once

struct TalismanInfo;

// Gives it the attributes of its level, and draws the abilities that the level has opened.
void countTalisman(TalismanInfo& talisman);
