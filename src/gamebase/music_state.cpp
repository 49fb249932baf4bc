#include "gamebase/music_state.h"

#include <algorithm>

#include "engine/random.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"

mxMusicState& g_MusicState = *new mxMusicState;

namespace {
constexpr float kPeriod = 0.2f;

// While a battle lasts its own tunes go on: the one that it began with, and the cheers at its end.
bool isBattleMusic(std::string_view tune) {
  using namespace AudioDefine;
  return tune == BGM_FIGHT || tune == BGM_FIGHT_CHEER_WIN || tune == BGM_FIGHT_CHEER_LOSE;
}

std::string_view musicOfMain() {
  using namespace AudioDefine;
  for (const char* window : {"qnLoadingWnd", "qnGuideLabelWnd", "qnRoleCreateWnd"})
    if (g_Windows.isShown(window)) return BGM_LOGIN;
  if (g_Windows.isShown("qnBalanceWinWnd")) return BGM_FIGHT_BALANCE_WIN;
  if (g_Windows.isShown("qnBalanceLoseWnd")) return BGM_FIGHT_BALANCE_LOSE;
  if (g_Windows.isShown("mxCombatWnd"))
    return isBattleMusic(g_Audio.currentMusic()) ? g_Audio.currentMusic() : BGM_FIGHT;
  return BGM_CITY;
}
}  // namespace

void mxMusicState::update(float dt) {
  accumTime_ += dt;
  if (accumTime_ < kPeriod) return;
  accumTime_ = 0;
  const GameStateId state = g_GameStateMachine ? g_GameStateMachine->getCurrStateId() : GameState_Invalid;
  if (state == GameState_Login) g_Audio.playMusic(AudioDefine::BGM_LOGIN);
  if (state == GameState_Main) g_Audio.playMusic(musicOfMain());
}

void mxMusicState::randomCombatMusic() {
  // Not the battle's own generator: what is heard must not change how a battle goes.
  Random& random = commonRandom();
  AudioDefine::BGM_FIGHT = random.range(1, 1000) <= 750 ? "audio/music/dw_main" + numText(random.range(1, 3)) + ".mp3"
                                                        : "audio/music/dw_combat1.mp3";
}
