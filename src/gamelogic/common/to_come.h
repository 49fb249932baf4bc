// Screens still to be built. In a feature's screens.h, TO_COME(showArenaWnd) stands for the opener until its window
// exists: it takes any arguments, logs its name and shows the lock tip.
#pragma once
#include <type_traits>

// A screen that would come by itself shows no tip: the player has not asked for it, and misses nothing.
void screenToCome(const char* opener, bool asked = true);

// What was to follow a screen follows at once.
template <class Arg>
void goOnWithoutScreen(const Arg& arg) {
  if constexpr (std::is_invocable_v<Arg>) arg();
}

#define SCREEN_TO_COME(opener, asked) \
  template <class... Args>            \
  void opener(const Args&... args) {  \
    screenToCome(#opener, asked);     \
    (goOnWithoutScreen(args), ...);   \
  }
#define TO_COME(opener) SCREEN_TO_COME(opener, true)
#define UNASKED_TO_COME(opener) SCREEN_TO_COME(opener, false)
