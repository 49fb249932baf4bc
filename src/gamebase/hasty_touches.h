// Windows that come by themselves stand where the player may be touching something else: a battle's cards, the button
// of the window before. That touch is not meant for them.
//
//   void onShow() override { ignoreHastyTouches(*this); }
#pragma once

class Node;

// For the first second that it is seen.
void ignoreHastyTouches(Node& window);
bool isIgnoringTouches(Node& window);
