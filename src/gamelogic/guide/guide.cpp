#include "gamelogic/guide/guide.h"

#include "engine/lists.h"
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/player_key.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/guide/guides.h"
#include "gamelogic/guide/screens.h"
#include "gamelogic/messages/msg_comm.h"

namespace {
std::string markerOf(const ModeGuide& mode) { return playerKey("_guide_", mode.markerFunc); }

// Until the city is free, the player may close what covers it in any way.
Script firstVisit(const ModeGuide& mode, bool isThere, bool& rests) {
  if (!isThere) {
    rests = true;
    co_await home();
    rests = false;
    co_await mode.wayThere();
  }
  co_await shown(mode.window);
  setConfigValue(markerOf(mode), 1);
  co_await mode.inside();
}

// The guide of a mode lasts as long as its script. That of a stage lasts until the stage is won: whenever its preview
// comes, it takes the player by the hand again. Between a defeat and that he is on his own, and nothing is forbidden.
class qnGuide final : public mxGuide {
 public:
  qnGuide() { g_Guide = this; }
  ~qnGuide() override { g_Guide = &g_NoGuide; }

  bool isGuiding() const override { return curGuideStep_ != 0 && !rests_; }
  int guidedStage() const override { return rests_ ? 0 : currentStage(); }

  bool execGuide(int step, int from) override {
    if (step == GUIDE_STEP_STORY) {
      curGuideStep_ = step;
      rests_ = false;
      showGuideLabelWnd();
      return true;
    }
    if (const auto mode = findIn(modeGuides(), step, &ModeGuide::step)) return startMode(*mode, from == 1);
    if (!startStage(step)) return false;
    triedTavern_ = lacksThirdHero(currentStage());
    play(fromEntry(currentStage()));
    return true;
  }

  bool execFirstEntry(int func) override {
    const auto mode = findIn(modeGuides(), func, &ModeGuide::func);
    return mode && startMode(*mode, false);
  }

  void stopCurGuideStep() override {
    curGuideStep_ = 0;
    rest();
  }

  void update(float dt) override {
    if (next_) script_ = *std::exchange(next_, std::nullopt);
    if (!script_ || script_.update(dt) || next_) return;
    rests_ = script_.isLost();
    script_ = {};
    if (currentStage() == 0) stopCurGuideStep();
  }

 private:
  int currentStage() const {
    const int stage = kFirstGuidedStage + curGuideStep_ - GUIDE_STEP_FRISTIN;
    return stage >= kFirstGuidedStage && stage <= kLastGuidedStage ? stage : 0;
  }

  // From the next frame on: it may be the running script whose tap has led here.
  void play(Script script) {
    rests_ = !script;
    next_ = std::move(script);
    g_MainScene->hideGuideWnd();
  }
  void rest() { play({}); }

  // A mode's window asks at each of its refreshes, also while it is hidden: that disturbs no guide that runs.
  bool startMode(const ModeGuide& mode, bool isThere) {
    if (curGuideStep_ != 0) return curGuideStep_ == mode.step;
    if (g_IOSTSCheck || mode.wasPlayed() || toInt(getConfigValue(markerOf(mode))) == 1) return false;
    curGuideStep_ = mode.step;
    play(firstVisit(mode, isThere, rests_));
    return true;
  }

  bool startStage(int step) {
    curGuideStep_ = step;
    if (currentStage() == 0) {
      stopCurGuideStep();
      return false;
    }
    GL_Game_Process_Req("mainlevel_start_" + numText(currentStage()));
    return true;
  }

  void onPreview(long long stage) {
    if (stage == 0 || stage != currentStage()) return;
    if (lacksThirdHero(currentStage()) && !std::exchange(triedTavern_, true)) return play(toTheTavern());
    canBeTaught(currentStage()) ? play(fromPreview(currentStage())) : stopCurGuideStep();
  }

  void onResult() {
    const int stage = currentStage();
    if (stage == 0) return;
    if (g_Self->kForceHandler->getCurForceLevelId().level <= stage) return rest();
    GL_Game_Process_Req("mainlevel_end_" + numText(stage));
    if (startStage(curGuideStep_ + 1)) play(fromVictory());
  }

  int curGuideStep_ = 0;
  bool rests_ = false;
  Script script_;
  std::optional<Script> next_;
  bool triedTavern_ = false;
  const EventToken previewed_ = g_GameEventMgr.registerEvent(
      Event_GS_Force_FightPreview_Ack, [this](const EventParams& preview) { onPreview(preview.param1); });
  const EventToken fought_ = g_GameEventMgr.registerEvent(Event_Force_FightResult_Ack, [this] { onResult(); });
};
}  // namespace

std::unique_ptr<mxGuide> createGuide() { return std::make_unique<qnGuide>(); }
