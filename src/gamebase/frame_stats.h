// For developers: frames a second and the time of one, in a corner of the screen.
#pragma once

inline bool g_DisplayStats = false;  // as the device says; the game heeds it at its start
void setDisplayStats(bool shown);
