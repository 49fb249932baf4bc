/*
 * Passes tunes and effects on to the engine and limits how often effects start. init sends the
 * stored volumes through the setters and hooks the controls, so that a tap ends in playSound with
 * the sound of its tag. playSound counts its starts in startedThisSecond_, which only update sets
 * back; without that call effects would soon fall silent.
 */
#include "gamebase/audio_system.h"

#include <algorithm>

#include "engine/audio.h"
#include "engine/clock.h"
#include "engine/control.h"
#include "engine/settings.h"
#include "gamebase/native.h"
#include "gamebase/sound_files.h"

mxAudioSystem& g_Audio = *new mxAudioSystem;

namespace {
constexpr double kRepeatPause = 0.25;
constexpr float kSilence = 0.01f;

float storedVolume(std::string_view key) {
  // An empty setting is stored as 100 at once, so the key has a value from then on. A stored 50
  // comes back as 0.5.
  if (getConfigValue(key).empty()) setConfigValue(key, 100);
  return float(toNumber(getConfigValue(key)) / 100);
}

bool playsOnce(std::string_view tune) {
  using namespace AudioDefine;
  return tune == BGM_FIGHT_CHEER_WIN || tune == BGM_FIGHT_CHEER_LOSE || tune == BGM_FIGHT_BALANCE_WIN ||
         tune == BGM_FIGHT_BALANCE_LOSE;
}

std::string_view soundOfTag(int tag) {
  // SOUNDTAG_CLICK has no case of its own: it takes the default, as does any number outside the
  // list.
  switch (tag) {
    case SOUNDTAG_CANCEL:
      return "audio/sound/dw_cancel.mp3";
    case SOUNDTAG_ENTERGAME:
      return "audio/sound/dw_enter_game.mp3";
    case SOUNDTAG_INSTALL:
      return "audio/sound/dw_install.mp3";
    case SOUNDTAG_NOSOUND:
      return "";
    case SOUNDTAG_OPEN:
    case SOUNDTAG_OPEN_TASK:
      return "audio/sound/dw_open.mp3";
    case SOUNDTAG_REMOVE:
      return "audio/sound/dw_remove.mp3";
    case SOUNDTAG_SELECT:
      return "audio/sound/dw_select.mp3";
    case SOUNDTAG_TAB:
      return "audio/sound/dw_tab.mp3";
    case SOUNDTAG_GUIDE:
    case SOUNDTAG_TIP:
      return "audio/sound/dw_tip.mp3";
    default:
      return AudioDefine::UI_CLICK;
  }
}

// Not when a touch is taken away: that is how a list begins to scroll.
bool isHeard(ControlEvent event) {
  return event == ControlEvent::UpInside || event == ControlEvent::DragEnter || event == ControlEvent::ValueChanged;
}
}  // namespace

void mxAudioSystem::init() {
  setMusicVolume(storedVolume(CONFIG_KEY_MUSIC_VALUE));
  setEffectVolume(storedVolume(CONFIG_KEY_EFFECT_VALUE));
  Control::setHook([this](Control& control, ControlEvent event) {
    if (isHeard(event)) playSound(soundOfTag(control.soundTag));
  });
}

void mxAudioSystem::free() {
  Control::setHook(nullptr);
  lastStarts_.clear();  // the next client has a clock of its own
}

void mxAudioSystem::update(bool oneSecondPassed) {
  if (oneSecondPassed) startedThisSecond_ = 0;
}

void mxAudioSystem::setMusicVolume(float volume) { ::setMusicVolume(std::clamp(volume, 0.f, 1.f)); }

void mxAudioSystem::setEffectVolume(float volume) {
  effectVolume_ = std::clamp(volume, 0.f, 1.f);
  setEffectsVolume(effectVolume_);
}

void mxAudioSystem::playMusic(std::string_view path) {
  // music_ keeps its path after a tune has ended, so asking again for one that plays once doesn't
  // repeat it.
  if (path == music_) return;
  music_ = path;
  const SoundFile tune = soundFile(path);
  startMusic(tune.file, !playsOnce(path), tune.level);
}

int mxAudioSystem::playSound(std::string_view path, bool loop) {
  const int most = getTargetPlatform() == TARGET_PLATFORM_IOS ? 10 : 8;
  // The count is compared before this start is added: from zero, 11 effects can start on iOS
  // before the next reset, and 9 elsewhere.
  if (path.empty() || effectVolume_ <= kSilence || startedThisSecond_ > most) return -1;
  const double now = getGlobalTime();
  // For a new path this stores the time and plays; for a known one it finds the last start. A path
  // started at 10.0 is refused until 10.25, and a refusal leaves the stored time alone, so steady
  // requests can't put the next start off.
  const auto [last, isNew] = lastStarts_.try_emplace(std::string(path), now);
  if (!isNew && now < last->second + kRepeatPause) return -1;
  last->second = now;
  ++startedThisSecond_;
  const SoundFile sound = soundFile(path);
  return startEffect(sound.file, loop, sound.level);
}

void mxAudioSystem::preloadSound(std::string_view path) { loadEffect(soundFile(path).file); }
void mxAudioSystem::stopSound(int id) { stopEffect(id); }
void mxAudioSystem::stopAllSound() { stopAllEffects(); }
