// The tutorial: the opening story, the first six stages, and a first visit to each of six modes.
#pragma once
#include <memory>

#include "gamebase/guide.h"

// It is `g_Guide` while it lives.
std::unique_ptr<mxGuide> createGuide();
// Tests and tools that are about something else play without.
inline bool g_WithGuide = true;
