// Every sound of the client: one tune at a time, and effects that cannot flood the ear.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/strings.h"

constexpr std::string_view CONFIG_KEY_MUSIC_VALUE = "set_music_value";    // 0 to 100
constexpr std::string_view CONFIG_KEY_EFFECT_VALUE = "set_effect_value";  // the same

// Sounds and tunes by what they are for.
namespace AudioDefine {
constexpr std::string_view BGM_LOGIN = "audio/music/dw_login.mp3";
constexpr std::string_view BGM_CITY = "audio/music/dw_city.mp3";
inline std::string BGM_FIGHT = "audio/music/dw_main1.mp3";  // chosen anew for every battle
constexpr std::string_view BGM_FIGHT_CHEER_WIN = "audio/music/dw_victory.mp3";
constexpr std::string_view BGM_FIGHT_CHEER_LOSE = "audio/music/dw_defeat.mp3";
constexpr std::string_view BGM_FIGHT_BALANCE_WIN = "audio/music/dw_won.mp3";
constexpr std::string_view BGM_FIGHT_BALANCE_LOSE = "audio/music/dw_lost.mp3";

constexpr std::string_view UI_CLICK = "audio/sound/dw_ui_click.mp3";
constexpr std::string_view UI_AWARD = "audio/sound/dw_ui_award.mp3";
constexpr std::string_view UI_BATTLE_MPFULL = "audio/sound/dw_energy_full.mp3";
constexpr std::string_view UI_EQUIP_UPGRADE = "audio/sound/dw_equip_upgrade.mp3";
constexpr std::string_view UI_FORCE_STRIKE = "audio/sound/dw_skill_jian2.mp3";
constexpr std::string_view UI_HERO_STAR = "audio/sound/dw_ui_herostar.mp3";
constexpr std::string_view UI_HERO_UPGRADE = "audio/sound/dw_hero_upgrade.mp3";
constexpr std::string_view UI_ITEM_GET = "audio/sound/dw_item_get.mp3";
constexpr std::string_view UI_NEWHERO = "audio/sound/dw_ui_newhero.mp3";
constexpr std::string_view UI_NORMAL_UPGRADE = "audio/sound/dw_gem_set.mp3";
constexpr std::string_view UI_TECH_UPGRADE = "audio/sound/dw_tech_upgrade.mp3";
}  // namespace AudioDefine

// What a button says when it is pressed: `button.soundTag = SOUNDTAG_TAB`. Without a tag it clicks.
enum ESoundTag {
  SOUNDTAG_CLICK = 1,
  SOUNDTAG_CANCEL,
  SOUNDTAG_ENTERGAME,
  SOUNDTAG_GUIDE,
  SOUNDTAG_INSTALL,
  SOUNDTAG_NOSOUND,
  SOUNDTAG_OPEN,
  SOUNDTAG_OPEN_TASK,
  SOUNDTAG_REMOVE,
  SOUNDTAG_SELECT,
  SOUNDTAG_TAB,
  SOUNDTAG_TIP,
};

class mxAudioSystem {
 public:
  // Takes the volumes from the device's settings and gives every control its sound.
  void init();
  void free();
  void update(bool oneSecondPassed);

  // From 0 to 1. Whoever changes them stores them, too.
  void setMusicVolume(float volume);
  void setEffectVolume(float volume);

  // Goes on when it is playing already.
  void playMusic(std::string_view path);
  const std::string& currentMusic() const { return music_; }

  // The number that stops it; -1 when nothing plays.
  int playSound(std::string_view path, bool loop = false);
  void preloadSound(std::string_view path);
  void stopSound(int id);
  void stopAllSound();

 private:
  float effectVolume_ = 1;
  std::string music_;
  ByText<double> lastStarts_;
  int startedThisSecond_ = 0;
};

extern mxAudioSystem& g_Audio;
