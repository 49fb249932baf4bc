// Fellows talk among themselves, in the world channel and in their guilds, and answer who is alone there.
#pragma once
#include "practice/social/channels.h"

// Some seconds later: one of those who read that line, or the one to whom it was written. Real players among themselves
// can do without.
void answerAsFellows(World& world, const Player& player, const KeptLine& line);
