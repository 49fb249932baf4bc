// The device's sound. Before `openAudio`, and where there is no device, everything works in silence.
#pragma once
#include <string>

bool openAudio();
void closeAudio();
// The device that plays has gone, or another one has come, which may be the first: the tune goes on there.
void changeAudioDevice(bool isGone);

// Everything falls silent, and goes on where it was.
void pauseAudio(bool paused);

// Whether there is a sound in the file, which may be one of the player's own; a line in the log when not.
bool canPlay(const std::string& file);

// One tune at a time; another one takes its place. Files are real paths, levels run from 0 to 1.
void startMusic(const std::string& file, bool loop, float level = 1);
void setMusicVolume(float volume);
float musicVolume();

// Gives a number by which the effect can be stopped.
int startEffect(const std::string& file, bool loop = false, float level = 1);
void loadEffect(const std::string& file);  // ahead of its first start
void stopEffect(int id);
void stopAllEffects();
void setEffectsVolume(float volume);
float effectsVolume();

// Lets go of the effects that nobody hears.
void releaseUnusedEffects();
