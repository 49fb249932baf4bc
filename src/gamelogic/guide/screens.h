// The screens of the tutorial.
#pragma once
#include <functional>
#include <optional>

#include "engine/geometry.h"

// The finger, on top of all windows: only the control that it points at can be pressed. Called again, it moves.
void showGuideWnd(const Rect& control, std::function<void()> pressed);
// The rows of a talk, one for each tap; with a spot, after the light has closed in on that.
void showGuideTipWnd(std::optional<Vec2> spot, int talkId, float height = 740);
void showGuideTalkWnd(int talkId, std::function<void()> then = {});  // `then` runs once, however it ends
void showGuideLabelWnd();                                            // the opening story; it ends where he is named
