// A touch is meant for what the player sees, not for a window that opens under his finger:
//
// - None is taken from before a window's first picture. After a wait, in which he may have touched again and again,
//   none for as long as he has waited, a quarter of a second at least and a second at most. `mxBaseWnd::show` sees to
//   both.
// - Windows that come by themselves stand where he may be touching something else: a battle's cards, the button of the
//   window before. They wait until he has stopped: `void onShow() override { ignoreHastyTouches(*this); }`
#pragma once

class Node;

void ignoreEarlyTouches(Node& window);
void ignoreHastyTouches(Node& window);
bool isIgnoringTouches(const Node& window);
