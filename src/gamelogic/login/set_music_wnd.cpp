// Sound and language, before the player has entered the game.
#include "gamelogic/login/language_panel.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/settings/volume_panel.h"

class qnSetMusicWnd : public Wnd<qnSetMusicWnd> {
 public:
  static constexpr WndTraits traits{.layout = "set_music", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() {
    refreshLanguagePanel(*this);
    refreshVolumePanel(*this);
  }
};

void mxLoginScene::showSetMusicWnd() { openWnd<qnSetMusicWnd>(); }
