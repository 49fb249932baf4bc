/*
 * Plays one tune and up to `kChannels` effects through SDL_mixer, and keeps what was asked for
 * apart from what the device can do. `isWanted` says that sound has been asked for, `isOpen` that
 * a device is there. Without one, the tune, the volumes and the pause are still noted, and
 * `openDevice` takes them up when a device comes. Music and chunks are freed before the mixer
 * closes and loaded anew for the next device.
 */
#include "engine/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <utility>

#include "engine/log.h"
#include "engine/strings.h"

namespace {
constexpr int kChannels = 24;
constexpr int kFadeMs = 400;

bool isWanted = false, isOpen = false, isPaused = false;
float musicNow = 1, effectsNow = 1;
struct Tune {
  std::string file;
  bool loop = false;
  float level = 1;
} tune;
Mix_Music* music = nullptr;
// A null stands for a file that couldn't be loaded, so it is tried and logged once for each
// opening of the device.
ByText<Mix_Chunk*> chunks;
int lastEffect = 0;
std::array<int, kChannels> playing{};  // which effect each channel plays

// Rounds to the nearest step: 0.7 of 128 is 89.6 and becomes 90.
int volumeOf(float level) { return int(level * MIX_MAX_VOLUME + 0.5f); }

Mix_Chunk* chunkOf(const std::string& file) {
  const auto known = chunks.find(file);
  if (known != chunks.end()) return known->second;
  Mix_Chunk* chunk = Mix_LoadWAV(file.c_str());
  if (!chunk) warn("broken sound " + file);
  return chunks.emplace(file, chunk).first->second;
}

// By what it holds: its name may say another form.
Mix_Music* musicOf(const std::string& file) { return Mix_LoadMUS_RW(SDL_RWFromFile(file.c_str(), "rb"), 1); }

void openDevice() {
  if (isOpen) return;
  isOpen = Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
  if (!isOpen) return warn(std::string("no sound: ") + SDL_GetError());
  Mix_AllocateChannels(kChannels);
  // A tune that plays once isn't begun again on a new device.
  if (tune.loop) startMusic(std::string(tune.file), true, tune.level);
  // After the music has started, so that a device which comes during a pause stays silent.
  pauseAudio(isPaused);
}

void closeDevice() {
  if (!isOpen) return;
  stopAllEffects();
  Mix_HaltMusic();
  if (music) Mix_FreeMusic(std::exchange(music, nullptr));
  for (const auto& [file, chunk] : chunks)
    if (chunk) Mix_FreeChunk(chunk);
  chunks.clear();
  Mix_CloseAudio();
  isOpen = false;
}
}  // namespace

bool openAudio() {
  // Done at the first call alone, to match the single quit in `closeAudio`.
  if (!std::exchange(isWanted, true)) SDL_InitSubSystem(SDL_INIT_AUDIO);
  openDevice();
  return isOpen;
}

void closeAudio() {
  if (!std::exchange(isWanted, false)) return;
  closeDevice();
  tune = {};
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void changeAudioDevice(bool isGone) {
  if (!isWanted) return;
  if (isGone) closeDevice();
  // Does nothing when a device is already open, so a further one that comes changes nothing.
  openDevice();
}

void pauseAudio(bool paused) {
  isPaused = paused;
  if (!isOpen) return;
  paused ? Mix_PauseMusic() : Mix_ResumeMusic();
  paused ? Mix_Pause(-1) : Mix_Resume(-1);
}

bool canPlay(const std::string& file) {
  // Can't be judged without a device; the answer isn't kept, so a later call tests the file.
  if (!isOpen) return true;
  static ByText<bool> known;
  const auto [sound, isNew] = known.try_emplace(file);
  if (!isNew) return sound->second;
  Mix_Music* const found = musicOf(file);
  if (!found) warn("broken sound " + file);
  Mix_FreeMusic(found);
  return sound->second = found;
}

void startMusic(const std::string& file, bool loop, float level) {
  // Noted before the device is looked at: a looping tune asked for in silence starts once there is
  // one.
  tune = {file, loop, level};
  if (!isOpen) return;
  Mix_HaltMusic();
  if (music) Mix_FreeMusic(music);
  music = musicOf(file);
  setMusicVolume(musicNow);
  if (!music || Mix_FadeInMusic(music, loop ? -1 : 1, kFadeMs) != 0) warnOnce("broken music " + file);
}

void setMusicVolume(float volume) {
  musicNow = volume;
  if (isOpen) Mix_VolumeMusic(volumeOf(musicNow * tune.level));
}
float musicVolume() { return musicNow; }

int startEffect(const std::string& file, bool loop, float level) {
  // Given even when nothing plays, for want of a device, a sound or a free channel; such a number
  // matches no channel.
  const int id = ++lastEffect;
  Mix_Chunk* chunk = isOpen ? chunkOf(file) : nullptr;
  const int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
  if (channel < 0) return id;
  Mix_Volume(channel, volumeOf(effectsNow * level));
  playing[size_t(channel)] = id;
  return id;
}

void loadEffect(const std::string& file) {
  if (isOpen) chunkOf(file);
}

void stopEffect(int id) {
  for (int channel = 0; channel < kChannels; ++channel)
    if (isOpen && playing[size_t(channel)] == id) Mix_HaltChannel(channel);
}

void stopAllEffects() {
  if (isOpen) Mix_HaltChannel(-1);
}

// Holds for effects started from now on; those already playing keep their volume.
void setEffectsVolume(float volume) { effectsNow = volume; }
float effectsVolume() { return effectsNow; }

void releaseUnusedEffects() {
  const auto isHeard = [](const Mix_Chunk* chunk) {
    for (int channel = 0; channel < kChannels; ++channel)
      if (Mix_Playing(channel) && Mix_GetChunk(channel) == chunk) return true;
    return false;
  };
  std::erase_if(chunks, [&](const auto& entry) {
    // Broken files stay known as such. A chunk that still plays is kept, as freeing it would cut
    // it off.
    if (!entry.second || isHeard(entry.second)) return false;
    Mix_FreeChunk(entry.second);
    return true;
  });
}
