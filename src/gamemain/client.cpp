/*
 * Builds the game in the constructor, hands its hooks to the application's loop and takes
 * everything down in the destructor. Fonts, atlas, layouts and data are ready before the first
 * state is registered, and findServices fills g_Services from a file or from a practice server of
 * the client's own. One state machine drives the frames, with music, sound, broadcasts and saving
 * as its services. Settings are saved and writing is finished both on the way to the background
 * and at the end.
 */
#include "gamemain/client.h"

#include "engine/atlas.h"
#include "engine/files.h"
#include "engine/font_file.h"
#include "engine/log.h"
#include "engine/renewal.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "engine/vital_files.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/frame_stats.h"
#include "gamebase/language.h"
#include "gamebase/layout_source.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/music_state.h"
#include "gamebase/native.h"
#include "gamebase/screen_fit.h"
#include "gamebase/services.h"
#include "gamecore/data_config.h"
#include "gamecore/main_scene.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/combat/training/training_state.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/main/main_state.h"
#include "gamelogic/messages/messaging.h"
#include "gamelogic/shop/pay_bridge.h"
#include "gamemain/crash_report.h"
#include "gamemain/saved_game_state.h"
#include "practice/practice_server.h"

namespace {
constexpr std::string_view kBuildVersion = "1.5.0";

void giveBackMemory() {
  forgetTextures();
  g_MemMgr.freeUnusedMem();
  g_MemMgr.update();  // no frame may come for a long time
}
}  // namespace

Client::Client() {
  g_GameStateMachine = &machine_;
  // The report of a fault quotes this value, so it is set before the reporter is installed.
  setConfigValue("current-version-code", std::string(kBuildVersion));
  installCrashReport();
  initLanguageConfig(getPhoneInfoEx());
  for (const auto& [font, package] : {std::pair(Font::Text, "fonts-noto-cjk"), {Font::Title, "fonts-lxgw-wenkai"}})
    if (!hasFont(font)) throw std::runtime_error("A font is missing. Please install " + std::string(package) + ".");
  readAtlas();
  checkLayouts();
  createLayout();
  g_DataConfig.init();
  machine_.RegisterState(GameState_Logo, std::make_unique<mxLogoState>());
  // Comes after the logo state is registered: if the saved game can't be opened, another state
  // takes the same key, and the SetState below enters that one.
  findServices();
  startMessaging(machine_);
  g_Audio.init();
  machine_.addService([](float dt) { g_MusicState.update(dt); });
  machine_.addService([this](float) { g_Audio.update(machine_.isOneSecondPassed()); });
  machine_.addService([](float) { g_Broadcast.update(); });
  machine_.addService([](float) {
    settings().save();
    writeOn();
  });
  setFrameInterval(1.0 / 45);
  machine_.setBackKeyHandler([] { g_Windows.clickBackSDK(); });
  machine_.RegisterState(GameState_Login, std::make_unique<mxLoginState>());
  machine_.RegisterState(GameState_Main, std::make_unique<mxMainState>());
  machine_.SetState(GameState_Logo);
  if (isPhone()) setLogEnabled(false);
  mxChannelUtil_Pay.initIOSPayCallback();
  echoInfo("finish create global handler");

  hooks_ = {.frame = [this] { machine_.update(); },
            .backKey = [] { setStringValueByKey("click_back", "1"); },
            .enterBackground = [this] { goAway(); },
            .enterForeground = [this] { machine_.appWillEnterForeground(); },
            .lowMemory = giveBackMemory};
}

// A phone may end the game at any moment from now on, and does so sooner the more memory it holds.
void Client::goAway() {
  machine_.appDidEnterBackground();
  // Saved before finishWriting, so that the settings are among what it finishes.
  settings().save();
  finishWriting();
  giveBackMemory();
}

Client::~Client() {
  // The state leaves first, while the scene, the messaging and the sound are still there for it.
  machine_.leaveState();
  g_MainScene->free();
  g_Broadcast.free();
  endMessaging();
  g_Audio.free();
  settings().save();
  finishWriting();
  g_GameStateMachine = nullptr;
}

void Client::startTraining() {
  setDisplayStats(g_DisplayStats);
  // Takes the key under which the constructor registered the ordinary main state.
  machine_.RegisterState(GameState_Main, std::make_unique<mxTrainingState>());
  machine_.SetState(GameState_Main);
}

void Client::findServices() {
  if (resourceExists("config/services.json")) {
    g_Services = fromJson<Services>(needJson("config/services.json"));
    return;
  }
  try {
    openPractice();
  } catch (const StoreFault& fault) {
    warn(fault.what());
    // The constructor goes on after a StoreFault; other exceptions leave it. The state keeps the
    // fault and a way to call openPractice again.
    machine_.RegisterState(GameState_Logo, std::make_unique<SavedGameState>(fault, [this] { openPractice(); }));
  }
}

void Client::openPractice() {
  // When this throws, practice_ and g_Services stay as they were and no service has been added, so
  // the call can be repeated and no update reaches through a null pointer.
  practice_ = std::make_unique<PracticeServer>(0, writableFolder() + "practice.db");
  g_Services = practice_->services();
  machine_.addService([this](float) { practice_->update(); });
}
