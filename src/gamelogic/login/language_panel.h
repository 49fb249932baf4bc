// The choice of language, for any window that has <set_language/> in its layout.
#pragma once
#include "gamebase/base_wnd.h"

// Marks the language in use. A tap on another closes `owner` and brings the player to the login screen in that one.
void refreshLanguagePanel(mxBaseWnd& owner);
