// Boxes open each in the way of its kind.
#pragma once

struct BoxRow;

inline constexpr int kMostBoxesAtOnce = 100;

// At once, or through the window that asks how many or which. Without enough the player learns where to get more.
void useBox(const BoxRow& box);
