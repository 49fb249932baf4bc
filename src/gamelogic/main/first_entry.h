// The modes that the player enters for the first time explain themselves.
#pragma once

// Starts the first such tutorial that is due, and says whether there was one.
bool onTestExecGuide();
