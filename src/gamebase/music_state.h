// Chooses the tune for what the player sees, five times a second.
#pragma once

class mxMusicState {
 public:
  void update(float dt);
  // Another tune for the next battle. It starts with the next choice.
  void randomCombatMusic();

 private:
  float accumTime_ = 0;
};

extern mxMusicState& g_MusicState;
