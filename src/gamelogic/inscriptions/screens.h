// The screens of inscriptions.
#pragma once
#include <functional>
#include <vector>

struct MowenInfo;

// One that the player owns, or else any of that template. With a hero: it is offered for his place.
void showMowenTipsWnd(const MowenInfo* owned, int templateId = 0, bool isBag = false, int heroTid = 0);
void showMowenCompareWnd(const MowenInfo& candidate, int heroTid);
void showMowenChangeWnd(int heroTid, int type = 0);  // 0: the place that it showed last
void showMowenDecomposeWnd();
void showMowenSuitWnd();

// What the player has ticked: suits or places, and qualities. An empty list allows all.
struct MowenTicks {
  std::vector<int> kinds, qualities;
};
using OnMowenTicks = std::function<void(const MowenTicks&)>;
void showMowenFilterWnd(OnMowenTicks confirmed);      // its kinds are suits
void showMowenSuitFilterWnd(OnMowenTicks confirmed);  // its kinds are places
