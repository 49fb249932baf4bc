// How any resource looks: the same for money, items, heroes and everything else that can be given or owned.
#pragma once
#include <string>

#include "gamebase/types.h"

struct ResourceView {
  std::string icon{"image/qn_icon/invalid/invald.png"};
  std::string name, desc;
  int quality{EQuality::Golden};  // picks the frame
};
// The icon of nothing known when there is no such resource. The game's data give the answer.
ResourceView resourceView(int type, int id);
