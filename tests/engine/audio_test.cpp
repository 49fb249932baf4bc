// What is heard, and when.
#include "engine/audio.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/button.h"
#include "engine/clock.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/music_state.h"
#include "gamebase/sound_files.h"
#include "own_files.h"

namespace {
// Each test gets an audio system of its own and a clock that moves by hand. The clock is declared
// first, so it is there before the audio system and goes after it.
struct AudioTest : testing::Test {
  AudioTest() {
    audio.init();
    audio.update(true);
  }
  ~AudioTest() override { audio.free(); }
  // Whether each of these starts.
  std::vector<bool> starts(const std::vector<std::string>& sounds) {
    std::vector<bool> started;
    // A number above 0 means that the sound has started; a refused one gives -1.
    for (const std::string& sound : sounds) started.push_back(audio.playSound(sound) > 0);
    return started;
  }
  ManualClock clock;
  mxAudioSystem audio;
};
std::string pathOfSound(const std::string& name) { return "audio/sound/dw_" + name + ".mp3"; }
}  // namespace

TEST_F(AudioTest, ASoundMayNotStartTwiceWithinAQuarterOfASecond) {
  std::vector<bool> started;
  for (const double time : {0., 0.1, 0.25, 0.3}) {
    // Advancing by the difference sets the clock to 1000, 1000.1, 1000.25 and 1000.3, far from
    // anything played earlier.
    clock.advance(1000 + time - getGlobalTime());
    updateGlobalTime();
    started.push_back(audio.playSound(pathOfSound("click")) > 0);
  }
  // The refused try at 0.1 doesn't lengthen the wait: 0.25 is measured from the start at 0, and
  // 0.3 from the one at 0.25.
  EXPECT_THAT(started, testing::ElementsAre(true, false, true, false));
}

TEST_F(AudioTest, OnlyNineSoundsStartInASecond) {
  // Ten different names, so that the rule about repeating one sound can't be what refuses the
  // last.
  std::vector<std::string> names;
  for (const char* name : {"tip", "tab", "open", "close", "cancel", "select", "install", "remove", "toast", "refuse"})
    names.push_back(pathOfSound(name));
  EXPECT_THAT(starts(names), testing::ElementsAre(true, true, true, true, true, true, true, true, true, false));
  // Lets the count of started sounds begin anew, though the clock stands still. The tenth sound
  // never started, so it needs no pause of its own.
  audio.update(true);
  EXPECT_GT(audio.playSound(names.back()), 0);
}

TEST_F(AudioTest, WithoutVolumeNothingStarts) {
  // So small a volume already counts as silence, and the call is refused.
  audio.setEffectVolume(0.01f);
  EXPECT_EQ(audio.playSound(pathOfSound("tip")), -1);
  // Limited to 1. With the volume back, the empty name below is refused for its own sake.
  audio.setEffectVolume(7);
  EXPECT_EQ(effectsVolume(), 1);
  EXPECT_EQ(audio.playSound(""), -1);
}

TEST_F(AudioTest, VolumesComeFromTheSettings) {
  setConfigValue(CONFIG_KEY_MUSIC_VALUE, 40);
  // An empty setting means full volume, and init() writes that back as "100". The music's 40 is a
  // percentage and becomes 0.4.
  setConfigValue(CONFIG_KEY_EFFECT_VALUE, "");
  // The fixture has called init() before these values were set, so they must be read once more.
  audio.init();
  EXPECT_FLOAT_EQ(musicVolume(), 0.4f);
  EXPECT_FLOAT_EQ(effectsVolume(), 1);
  EXPECT_EQ(getConfigValue(CONFIG_KEY_EFFECT_VALUE), "100");
  // Settings outlast this test, so the music gets its full volume back.
  setConfigValue(CONFIG_KEY_MUSIC_VALUE, 100);
}

TEST_F(AudioTest, ButtonsClickUnlessTheirTagSaysOtherwise) {
  const auto button = make<Button>();
  // Taps the button, then tries the wanted sound: a refusal means that the tap started it less
  // than a quarter of a second ago. The clock moves by a second first, so that an earlier tap
  // can't cause the refusal.
  const auto tapped = [&](int tag, const std::string& wanted) {
    clock.advance(1);
    updateGlobalTime();
    button->soundTag = tag;
    button->onTouchBegan({});
    button->onTouchEnded({});
    return audio.playSound(wanted) < 0;  // it has just been played
  };
  button->size = {10, 10};
  EXPECT_FALSE(tapped(0, std::string(AudioDefine::UI_CLICK))) << "it does nothing yet";
  button->onTap([] {});
  EXPECT_TRUE(tapped(0, std::string(AudioDefine::UI_CLICK)));
  EXPECT_TRUE(tapped(SOUNDTAG_TAB, pathOfSound("tab")));
  EXPECT_FALSE(tapped(SOUNDTAG_NOSOUND, std::string(AudioDefine::UI_CLICK)));
}

TEST(Music, FollowsWhatThePlayerSees) {
  struct Here final : GameState {
    void onEnter() override {}
    void onExit() override {}
  };
  mxGameStateMachine machine;
  // The global points to a local machine and therefore has to be cleared at the end, before the
  // machine is gone.
  g_GameStateMachine = &machine;
  for (const GameStateId state : {GameState_Logo, GameState_Login, GameState_Main})
    machine.RegisterState(state, std::make_unique<Here>());
  static constexpr WndTraits plain{};
  // Enters the state, shows the window if one is named, lets the music state look at both and
  // tells what plays then. The window is destroyed again, so the next call starts without it.
  const auto heard = [&](GameStateId state, const char* window) -> std::string_view {
    machine.SetState(state);
    machine.update();
    Ref<mxBaseWnd> wnd;
    if (window) {
      wnd = make<mxBaseWnd>(window, plain);
      g_Windows.insertExistWinTable(wnd);
      wnd->show();
    }
    g_MusicState.update(0.2f);
    if (wnd) wnd->freeDestroy();
    return g_Audio.currentMusic();
  };
  using namespace AudioDefine;
  g_Audio.playMusic("");  // whatever an earlier test has left
  EXPECT_EQ(heard(GameState_Logo, nullptr), "");
  EXPECT_EQ(heard(GameState_Login, nullptr), BGM_LOGIN);
  EXPECT_EQ(heard(GameState_Main, "qnBagWnd"), BGM_CITY);
  EXPECT_EQ(heard(GameState_Main, "mxCombatWnd"), BGM_FIGHT);
  g_Audio.playMusic(BGM_FIGHT_CHEER_WIN);
  // A tune that was started by hand during the fight isn't replaced by the fight's usual one.
  EXPECT_EQ(heard(GameState_Main, "mxCombatWnd"), BGM_FIGHT_CHEER_WIN);
  EXPECT_EQ(heard(GameState_Main, "qnBalanceWinWnd"), BGM_FIGHT_BALANCE_WIN);
  // The window decides before the state does: in GameState_Main this one brings the login's music.
  EXPECT_EQ(heard(GameState_Main, "qnRoleCreateWnd"), BGM_LOGIN);
  g_GameStateMachine = nullptr;
}

// A device that plays to nobody: every recording can be read.
TEST(Audio, PlaysEverySoundAndTune) {
  // SDL chooses its driver when audio is opened, so this must come first; the 1 overrides a value
  // that is already set.
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(openAudio());
  LogCapture log;
  const Json list = readJson("res/audio/sounds.json");
  EXPECT_GT(listOf(list).size(), 100u);
  for (const Json& recording : listOf(list)) {
    const bool tune = textOf(at(recording, "file")).starts_with("music/");
    const SoundFile file = soundFile("audio/" + textOf(at(recording, "name")) + ".mp3");
    if (tune)
      startMusic(file.file, true);
    else
      startEffect(file.file);
  }
  for (const char* path : {"audio/music/dw_main2.mp3", "audio/sound/qn_attack_lxh_rx.mp3"})
    EXPECT_FALSE(soundFile(path).file.empty()) << path;
  // Closing before the log is checked lets complaints from closing count too.
  closeAudio();
  EXPECT_THAT(log.lines, testing::IsEmpty());
}

TEST(Audio, PlaysTheGamesOwnWhereOnesOwnLacksOrIsBroken) {
  testWithOwnFiles([](const OwnFiles& files) {
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(openAudio());
    // Holds Ogg data under an mp3 name and is still to be taken: the content decides, not the
    // ending.
    files.write("res/audio/sound/qn_open.mp3", *readFile(ownPath("res/audio/ui/open.ogg")));
    files.write("res/audio/sound/qn_select.mp3", "no sound");
    files.write("res/audio/ui/tip.ogg", "no sound");
    // The list sends "tip" to a file that is broken and "tab" to one that isn't there.
    files.write("res/audio/sounds.json",
                R"([{"name": "tip", "file": "ui/tip.ogg"}, {"name": "tab", "file": "ui/x.ogg"}])");
    // Cuts the path after its last slash, which leaves the folder of the game's own interface
    // sounds.
    const std::string open = ownPath("res/audio/ui/open.ogg"), own = open.substr(0, open.rfind('/') + 1);
    EXPECT_EQ(soundFile(pathOfSound("open")).file, givenPath("res/audio/sound/qn_open.mp3"));
    for (const auto& [name, broken] : {std::pair("select", "sound/qn_select.mp3"), std::pair("tip", "ui/tip.ogg")}) {
      const LogCapture log;
      // Asked twice, while the count below allows one complaint about the broken file. Just the
      // beginning of the path is compared, so its ending stays open.
      for (int i = 0; i < 2; ++i) EXPECT_THAT(soundFile(pathOfSound(name)).file, testing::StartsWith(own + name));
      EXPECT_EQ(std::ranges::count_if(log.lines, [&](const auto& line) { return line.ends_with(broken); }), 1) << name;
    }
    EXPECT_THAT(soundFile(pathOfSound("tab")).file, testing::StartsWith(own + "tab"));
    closeAudio();
  });
}
