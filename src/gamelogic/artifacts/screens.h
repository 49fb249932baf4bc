// The screens of artifacts and talismans.
#pragma once
#include <string>

void showArtifactFateWnd();
void showArtifactFateUpWnd(int fateId);
void showArtifactUpWnd(int fateId, int artifactId);

// Of one in the bag.
void showBagTalismanInfoWnd(const std::string& uuid);
void showBagTalismanUpWnd(const std::string& uuid);
// Of the one that a hero wears, and those that he could.
void showTalismanTipWnd(int heroTid);
void showTalismanSelectWnd(int heroTid);
