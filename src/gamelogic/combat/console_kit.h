// What the parts of the battle window and the windows over it share.
#pragma once
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat_system.h"
#include "gamelogic/combat/field/field_time.h"

// A time on the engine's clock that is the same at any battle speed.
inline float realSeconds(float time) { return time / realPace(); }

bool isReacting(Battle& battle);  // a reaction ring is open, or about to be
bool isBigBossBattle(const Battle& battle);
const std::string& nameOf(const mxHero& hero);  // in the language in use

// The node "nodeScene" of a window, whose places are the battle's. On a short screen it loses sky, on a tall one the
// hero cards hide where it ends.
Node& placeScene(mxBaseWnd& wnd);
void holdBattleWhileShown(mxBaseWnd& wnd);

// A tap acts. A press of a second explains instead: `explain` opens the window `tip`, if it has something to tell, and
// that stays until the finger lifts.
void onTapOrHold(Button& button, std::function<void()> tap, std::function<bool()> explain, std::string_view tip);
