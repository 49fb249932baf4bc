// The home of the idle battle: the chapter's map, the team on its march, and the chest that fills meanwhile.
#include "engine/label.h"
#include "engine/settings.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/idle/idle_stages.h"
#include "gamelogic/idle/idle_view.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/until_answered.h"
#include "gamelogic/ranks/msg_rank.h"

namespace {
constexpr double kWorthOffering = 900;  // seconds of gains

// For the button and for the offer upon opening. It needs a first level and a least time of gains,
// and only asks the server; the window with the gains is not opened here.
void askForGains() {
  const IdleProgress idle = g_Self->kIdleHandler->progress();
  attempt({need(idle.info.LevelId != 0, 10384), need(idle.gainTime() >= IdleProgress::kLeastToLook, 11594)},
          GS_Idle_Data_Req);
}

// Once for each chapter but the first.
void announceIdleChapter() {
  // Shows a chapter only while its first level is the next to be fought, and only if it is above
  // the highest one stored. With 3 stored, chapter 4 is shown and 4 is stored by the callback;
  // after that 4 >= 4 returns early. The key holds the player's id, so several players on one
  // device do not share it.
  const IdleLevel next = g_Self->kIdleHandler->getCurLevelId();
  const std::string key = numText(g_Self->getPlayerId()) + "_idle_chaptershow";
  const IdleLevelRow* const first = mxIdleLevelTable.getRecordByChapterAndIndex(next.chapter, 1);
  if (!first || first->id != next.level || next.chapter == 1 || toInt(getConfigValue(key)) >= next.chapter) return;
  showNewForceChapterWnd(next.chapter, [key, next] { setConfigValue(key, next.chapter); });
}

void takeFastGain(const IdleInfo& after, const std::vector<Award>& awards) {
  // The new data goes in first, so that the award window and whoever hears the event find the
  // state after the gain.
  g_GameData.edit().IdleInfo.set(after);
  showIdleFastAwardWnd(awards);
  g_GameEventMgr.sendEvent(Event_Update_Idle);
}
}  // namespace

// refresh() sets up the road and the icons, and events only mark or redraw parts of them. What has
// to wait for the right moment, such as the new chapter and the rain of coins, is started from
// onFrameUpdate().
class qnIdleForceWnd : public Wnd<qnIdleForceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "idleforce", .full = true};

  qnIdleForceWnd() {
    button("btnAwards", askForGains);
    button("btnFight", [this] { onBoss(); });
    button("btnGoto", [this] { onGoto(); }).setGray(true);
    button("btnSweep", showIdleFastWnd);
    button("btnFirstAward/button", showFirstAwardWnd);
    button("btnRank/button", [] { GS_Rank_List_Req(ERankType::Idle); });
    button("btnPreview/button", showIdlePreviewWnd);
    // Only noted here, since another window may still lie on top; onFrameUpdate starts the rain
    // when this one is uppermost.
    whileShown({Event_Update_IdleGetGain}, [this] { coinsWait_ = true; });
    registerEvent(Event_Update_IdlePlay, [this] { refreshIdleStages(map_); });
    whileShown({Event_BalanceOver_Win, Event_BalanceOver_Lose}, [this] {
      // The balance events come from other kinds of battle too, and those do not change the road.
      if (g_CombatSystem->combatData.combatType == COMBAT_TYPE_IDLE) refresh();
    });
  }

  void refresh(bool offerGains = false) {
    // Counting starts again, so each refresh gives announceIdleChapter another chance; its stored
    // chapter keeps it from repeating itself.
    frames_ = 0;
    dark_.visible = false;
    g_Guide->execGuide(GUIDE_STEP_IDLE, 1);
    refreshRoad();
    refreshAwardIcon();
    // Gains are offered only if the caller wishes it and more than 15 minutes have gathered.
    // Refreshes after a battle leave the flag out and so do not bring up the offer.
    if (offerGains && g_Self->kIdleHandler->progress().gainTime() > kWorthOffering) askForGains();
    GS_Idle_PlayerList_Req();
  }

  void onBoss() {
    const IdleLevel next = g_Self->kIdleHandler->getCurLevelId();
    if (!attempt({need(!next.allPassed, 11559)})) return;
    dark_.visible = true;
    settle();  // the layout has a place for the sword, too
    auto& sword = dark_.at<mxUIAnimation>("sword");
    // The place is given in the map's coordinates and the sword lies on the dark layer, so it goes
    // through world coordinates. The remainder by 1000 is the level's number within its chapter:
    // 3012 gives 12.
    sword.position = dark_.localOf(map_.worldOf(idleStagePlace(next.chapter, next.level % 1000) + Vec2{0, 50}));
    const auto blow = [&sword] {
      sword.setAnimation("animation");
      g_Audio.playSound("audio/sound/dw_attack_lxh_rx.mp3");
    };
    // A second call, as from fightIdleBoss, must not leave an earlier sequence running that would
    // send its own request.
    dark_.stopActions();
    // After a sixth of a second the sword strikes, and one second later the request goes out. The
    // dark layer stays until the answer and then hides itself.
    dark_.run(sequence({blocking(sequence({delay(1.f / 6), call(blow), delay(1)})), call(GS_Idle_FightPreview_Req),
                        untilAnswered("GS_Idle_FightPreview_Req"), ::hide()}));
  }

  // Plays the charge and calls `then` at its end, whether it has run through or was skipped, since
  // skipping only ends the scene's sweep. The controls come back and the skip window goes before
  // `then` opens anything.
  void sweep(std::function<void()> then) {
    view_.scene().sweep([this, then = std::move(then)] {
      showControls(true);
      hideSkipWnd();
      then();
    });
    showControls(false);
    showSkipWnd([this] { view_.scene().endSweep(); });
  }

  void onFrameUpdate(float dt) override {
    // Frames count only once the window is drawn, and the test for exactly 2 lets this run once
    // for each refresh. If the boss's dark layer is up in that frame, the chapter waits for the
    // next refresh.
    if (drawn && ++frames_ == 2 && !dark_.visible) announceIdleChapter();
    if (coinsWait_ && g_Windows.top() == this) rainGold();
    view_.update(dt);
  }
  void onSecond() override { refreshAwardIcon(); }
  void onRestoreRender() override { refreshRoad(); }  // after a battle, whoever has closed its result
  // During a charge, going back skips it; only without one does it close the window.
  void onBackspace() override { isSweeping() ? view_.scene().endSweep() : hide(); }

 private:
  void refreshRoad() {
    const IdleLevel next = g_Self->kIdleHandler->getCurLevelId();
    at<Label>("lbTitle").setText(text(12920, getNumberBig(next.chapter)));
    at("btnFight").visible = next.open;
    at("btnGoto").visible = !next.open;
    view_.refresh();
    refreshIdleStages(map_);
  }

  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Idle, NEWTAG_STATE_OPENED); }
  // A hidden scene stands still: the gains of its charge must not wait for it.
  void onHide() override {
    // Coins that have not flown yet are given up, so they do not start when the window is shown
    // again.
    coinsWait_ = false;
    dark_.stopActions();
    if (g_MainScene->isRunning()) view_.scene().endSweep();
  }

  bool isSweeping() { return view_.scene().getCurrStateId() == IdleState::Sweep; }

  void showControls(bool shown) {
    for (const char* name : {"tools", "btnAwards", "btnClose", "buttons"}) at(name).visible = shown;
  }

  // The button is gray but still answers. If the next level has opened meanwhile, the refresh
  // brings the fight button back; otherwise he is told the role level that the next chapter needs,
  // or gets another text if there is no next chapter.
  void onGoto() {
    const IdleLevel next = g_Self->kIdleHandler->getCurLevelId();
    if (next.open) return refresh();
    const IdleChapterRow* const ahead = mxIdleChapterTable.getRecord(next.chapter + 1);
    g_Bubble.bubbleInfo(ahead ? text(10387, ahead->roleLvl) : text(11358));
  }

  void refreshAwardIcon() {
    const IdleProgress idle = g_Self->kIdleHandler->progress();
    at("btnFirstAward/point").visible = idle.hasFirstAwardNotify();
    at("btnRank/point").visible = g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::Idle);
    at("btnSweep/point").visible = idle.info.FastGain == 0;
    const auto [left, limit] = g_Self->kIdleHandler->getFastGains();
    at<Label>("lbSweeps").setText(outOf(left, limit));
    at<Label>("lbGainTime").setText(SprintfHHMMSSNo24(idle.gainTime()));
    // Runs every second, so it must leave the chest alone while coins wait or its fade is running.
    // Otherwise the chest would change to its new state before the coins have left it.
    if (!coinsWait_ && !at("btnAwards/stages").isRunning()) view_.refreshChest();
  }

  // The full chest fades while its coins fly off: when the awards have been taken, and nothing hides it any more.
  void rainGold() {
    // Cleared first, or the next frame would start the rain again.
    coinsWait_ = false;
    view_.scene().emitGold([this] { money_.setIconScaleAnim(EMoneyType::Gold); });
    Node& chest = at("btnAwards/stages");
    // Stops a fade that is still running, so that two of them do not work on the same chest.
    chest.stopActions();
    // The chest fades out within a second and stays hidden for another. It changes to its new
    // state while it cannot be seen, then comes back in 0.2 seconds.
    chest.run(sequence({fadeTo(1, 0), delay(1), call([this] { view_.refreshChest(); }), fadeTo(0.2f, 1)}));
  }

  Node &map_ = at("map"), &dark_ = at("dark");
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::HeroExp}};
  // The view is given a condition that holds only while the window is both shown and drawn.
  IdleView view_{*this, g_IdleSystem, [this] { return isShow() && drawn; }};
  int frames_ = 0;          // that he has seen since the last refresh
  bool coinsWait_ = false;  // the gains have been claimed
};

void showIdleForceWnd(bool offerGains) { openWnd<qnIdleForceWnd>(offerGains); }
// The fight starts after the window has been opened, since refresh() would hide the dark layer
// that onBoss() shows.
void fightIdleBoss() { openWnd<qnIdleForceWnd>().onBoss(); }

// The charge is only a show before the gain is entered. Without the window the gain is taken at
// once; with it, copies of the data wait in the callback until the charge ends, as the references
// do not last that long.
void showIdleSweep(const IdleInfo& after, const std::vector<Award>& awards) {
  if (!isWndShown<qnIdleForceWnd>()) return takeFastGain(after, awards);
  findWnd<qnIdleForceWnd>()->sweep([=] { takeFastGain(after, awards); });
}
