/*
 * Ties the music and effect sliders to their stored settings and to the audio system through one
 * shared helper.
 */
#include "gamelogic/settings/volume_panel.h"

#include <cmath>

#include "engine/number_text.h"
#include "engine/settings.h"
#include "engine/slider.h"
#include "gamebase/audio_system.h"

namespace {
void showVolume(Slider& slider, std::string_view key, void (mxAudioSystem::*setVolume)(float)) {
  slider.setValue(float(toInt(getConfigValue(key))));
  // Rounding up keeps sound and setting in step: 34.2 is heard as 0.35 and stored as 35.
  slider.onChange([key, setVolume](float value) {
    (g_Audio.*setVolume)(std::ceil(value) / 100);
    setConfigValue(key, int(std::ceil(value)));
  });
}
}  // namespace

void refreshVolumePanel(Node& owner) {
  showVolume(owner.at<Slider>("music/slider"), CONFIG_KEY_MUSIC_VALUE, &mxAudioSystem::setMusicVolume);
  showVolume(owner.at<Slider>("effect/slider"), CONFIG_KEY_EFFECT_VALUE, &mxAudioSystem::setEffectVolume);
}
