// The base of the popups that celebrate a rise: an effect, then the titles, at last what has been won. Their layouts
// are a <celebration/> around that.
#pragma once
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"

class mxUIAnimation;

class mxCelebrationWnd : public mxBaseWnd {
 protected:
  // In thirtieths of a second.
  struct Times {
    int titles = 10, sound = 22, award = 55, end = 60;
    std::string_view fanfare = AudioDefine::UI_EQUIP_UPGRADE;  // the sound
  };
  mxCelebrationWnd(std::string winName, const WndTraits& traits);

  void play(const Times& times);  // nothing is heard of the player until it ends: its button comes with the awards
  void play() { play(Times{}); }
  void playSkippable();  // the first touch of its button ends it at once

  virtual void onEnd() {}
  virtual void onConfirm() { hide(); }

 private:
  Ref<Action> begin(const Times& times);
  void showAward();
  void skip();
  void onHide() override { stopActions(); }

  mxUIAnimation& effect_;
  Node &titles_, &award_;
  Node* const confirm_ = find("btnConfirm");
};
