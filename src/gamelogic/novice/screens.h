// The screens of the novices' goals.
#pragma once
#include <optional>

#include "engine/geometry.h"

void showNoviceTask7Wnd();
void showNoviceTask14Wnd();
void showLoginAwardWnd();
// Without a day, that whose award is next. `isSubject`: it greets the player, and the next greeting follows it.
// `dstPos`: the button that it shrinks into when he turns it down.
void showNoviceRechargeWnd(int day = 0, bool isSubject = false, std::optional<Vec2> dstPos = {});
