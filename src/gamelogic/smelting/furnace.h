// What the three windows of the furnace have in common.
#pragma once
#include "gamebase/base_wnd.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/rule_types.h"

class FurnaceWnd : public mxBaseWnd {
 protected:
  FurnaceWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {}

  void introduce(ENewTagType tag, RuleType rules);
  // The fire flares up, and nothing is heard of the player until `then`. Another blaze begins the wait anew.
  void blaze(float seconds, std::function<void()> then);
};
