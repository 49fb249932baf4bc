// A step of the run as a small door: `<bgz_step/>` in a layout.
#pragma once
#include "engine/label.h"
#include "engine/number_text.h"
#include "engine/sprite.h"

// The door that its clue names, or a question while that is 0.
inline void showClue(Node& step, int clue) {
  step.at<Sprite>("door").swapPicture("image/qn_bgz/bgz_num" + numText(clue) + ".png");
  step.at<Label>("lbClue").setText(clue != 0 ? numText(clue) : "?");
}
