// Sounds and tunes by the paths that the game calls them: "audio/sound/dw_ui_award.mp3". A real file below res/ goes
// first; then the sound of that name in res/audio/sounds.json, or the one that a table in sound_files.cpp names for it.
#pragma once
#include <string>
#include <string_view>

struct SoundFile {
  std::string file;  // on this device; empty, with a line in the log, when there is no such sound
  float level = 1;
};
// Of a sound that was recorded several times one is picked by chance, never the same one twice running.
SoundFile soundFile(std::string_view path);
