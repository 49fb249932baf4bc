// Sound and language, before the player has entered the game.
#include <cmath>

#include "engine/settings.h"
#include "engine/slider.h"
#include "gamebase/audio_system.h"
#include "gamelogic/login/language_panel.h"
#include "gamelogic/login/login_scene.h"

class qnSetMusicWnd : public Wnd<qnSetMusicWnd> {
 public:
  static constexpr WndTraits traits{.layout = "set_music", .keep = ERetainLevel::Lv2, .popIn = true};

  qnSetMusicWnd() { closeOutside(at("panel")); }

  void refresh() {
    refreshLanguagePanel(*this);
    showVolume("music/slider", CONFIG_KEY_MUSIC_VALUE, &mxAudioSystem::setMusicVolume);
    showVolume("effect/slider", CONFIG_KEY_EFFECT_VALUE, &mxAudioSystem::setEffectVolume);
  }

 private:
  void showVolume(std::string_view control, std::string_view key, void (mxAudioSystem::*setVolume)(float)) {
    auto& slider = at<Slider>(control);
    slider.setValue(float(toInt(getConfigValue(key))));
    slider.onChange([key, setVolume](float value) {
      (g_Audio.*setVolume)(std::ceil(value) / 100);
      setConfigValue(key, int(std::ceil(value)));
    });
  }
};

void mxLoginScene::showSetMusicWnd() { openWnd<qnSetMusicWnd>(); }
