// After a fight of a run: a cup more, or shields less, or the end of the run.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/combat/result/balance_wnd.h"
#include "gamelogic/combat/result/victors.h"
#include "gamelogic/combat/screens.h"

// Leads from the end of a fight to the next step of the run. After a win the cup effect plays
// first, and hiding it opens the win window or, when the level is complete, the balance. The win
// and lose windows share a base that returns to the board, while the balance closes the run and
// asks the server what comes next. All of them read the counts from the shared run data, so the
// result must be stored before they open.
class qnBloodyEffectWnd : public Wnd<qnBloodyEffectWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_effect", .keep = ERetainLevel::Lv2};

  void refresh() {
    // Copied into the callback, so the choice belongs to this fight even if the run data changes
    // before the window hides. The endless level goes to the win window at any count, because it
    // has no goal to complete.
    const int wins = bloodyRun().WinCount, level = bloodyRun().AttackLevelId;
    setHideCallback(
        [=] { wins == kBloodyWins&& level != kBloodyEndlessLevel ? showBloodyBalanceWnd() : showBloodyWinWnd(); });
    // Counts on the fight having been won: 8 wins of 10 show "7/10" turning into "8/10".
    at<Label>("lbOld").setText(bloodyWinsText(wins - 1, level));
    at<Label>("lbNew").setText(bloodyWinsText(wins, level));
    at<mxUIAnimation>("effect").setAnimation("animation");
    // Counted in thirtieths of a second. The cup and the old count are there after 0.7 seconds,
    // the old count fades from 1.0 to 1.2, the new one comes from 1.03 to 1.23, and the window
    // hides at 2.03.
    appear(at("cup"), {delay(16.f / 30), fadeTo(5.f / 30, 1)});
    appear(at("lbOld"), {delay(16.f / 30), fadeTo(5.f / 30, 1), delay(0.3f), fadeTo(0.2f, 0)});
    appear(at("lbNew"), {delay(31.f / 30), fadeTo(0.2f, 1)});
    // Drops the timer of an earlier refresh, which would hide the window too soon.
    stopActions();
    after(61.f / 30, [this] { hide(); });
  }

 private:
  // Starts from nothing each time, since a kept window still has the opacity and the actions of
  // its last showing.
  static void appear(Node& part, std::vector<Ref<Action>> steps) {
    part.opacity = 0;
    part.stopActions();
    part.run(sequence(std::move(steps)));
  }
  // If it is closed early, the waiting timer must not hide it again at the next opening.
  void onHide() override { stopActions(); }
};

void showBloodyEffectWnd() { openWnd<qnBloodyEffectWnd>(); }

// The run goes on: both windows lead back to the board.
class BloodyFightOverWnd : public qnBalanceWnd {
 public:
  void onReturn() override {
    hide();
    showBloodyMainWnd();
  }
  void onBackspace() override { hide(); }

 protected:
  BloodyFightOverWnd(std::string winName, const WndTraits& traits) : qnBalanceWnd(std::move(winName), traits) {
    button("btnDamageStat", [] { showBalanceDataWnd(); });
  }

  // The first `lit` of the row are there; those above `from` up to `to` have just come or gone.
  void showTally(Node& row, int lit, int from, int to) {
    at<Label>("lbFood").setText("+" + formatMoney(bloody().SettleFood));
    for (int number = 1; const auto& piece : row.children()) {
      // A third win passes 3, 2, 3: pieces 1 to 3 are lit and the third shrinks from double size.
      // A fall from 3 shields to 2 passes 2, 2, 3: the third is gray and shrinks. With `from`
      // equal to `to`, none stands out.
      piece->gray = number > lit;
      piece->opacity = piece->gray ? 0.45f : 1;
      piece->stopActions();
      piece->scale = number > from && number <= to ? Vec2{2, 2} : Vec2{1, 1};
      piece->run(scaleTo(0.2f, 1));
      ++number;
    }
  }
};

class qnBloodyWinWnd : public Wnd<qnBloodyWinWnd, BloodyFightOverWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_win", .keep = ERetainLevel::Lv2, .full = true};

  void refresh() {
    const int wins = bloodyRun().WinCount;
    showVictors();
    showTally(at("cups"), wins, wins - 1, wins);
    // The row of cups holds only until kBloodyWins; from there on the number takes its place.
    at("cups").visible = wins < kBloodyWins;
    at("more").visible = wins >= kBloodyWins;
    at<Label>("lbMore").setText(numText(wins));
  }

 private:
  void showVictors() {
    // While the battle is still there its own victors are shown; otherwise they are built from the
    // stored team.
    if (g_CombatSystem->battle()) return victors_.refresh();
    std::vector<Victors::Hero> team;
    for (const BloodyHero& hero : bloody().BloodyTeamInfo.HeroList) team.push_back({hero.TemplateId, hero.AvatarId});
    victors_.refresh(team);
  }

  Victors victors_{at("victors")};
};

void showBloodyWinWnd() { openWnd<qnBloodyWinWnd>(); }

class qnBloodyLoseWnd : public Wnd<qnBloodyLoseWnd, BloodyFightOverWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_lose", .keep = ERetainLevel::Lv2, .full = true};

  // The shields left are both the lit count and the start of the lost ones. lastShiel was kept
  // before the new state came in.
  void refresh() { showTally(at("shields"), bloodyRun().Shiel, bloodyRun().Shiel, bloody().lastShiel); }
};

void showBloodyLoseWnd() { openWnd<qnBloodyLoseWnd>(); }

class qnBloodyBalanceWnd : public Wnd<qnBloodyBalanceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_balance", .keep = ERetainLevel::Lv2, .full = true};

  qnBloodyBalanceWnd() {
    at<Scenery>("scenery").show(sceneryOf(kBloodyScene));
    // The touch that ends a run asks for the data, and this event is its answer. After a restart
    // the window is hidden by the answer to the level start instead.
    whileShown({Event_BloodyData_Ack}, [this] { hide(); });
  }

  void refresh(bool isRestart) {
    const BloodyBaseInfo& base = bloodyRun();
    // A restart is ruled out first, because the combat result would then be that of some earlier
    // battle. Results from Win1 upward count as won.
    const bool isCleared = !isRestart && g_CombatSystem->combatData.result >= EBattleResult::Win1;
    btnTouchTest_.onTap(isRestart ? GS_Bloody_LevelStart_Req : GS_Bloody_Data_Req);
    // The goal is left off once the wins exceed it: with a goal of 10, "10/10" is followed by
    // "11".
    at<Label>("lbWins").setText(numText(base.WinCount) +
                                (base.WinCount > kBloodyWins ? "" : "/" + numText(kBloodyWins)));
    showBloodyTeam(at("team"), bloody().BloodyTeamInfo, false);
    at("passed").visible = isCleared && base.PassLevelId < kBloodyEndlessLevel;
    at("stamp").visible = isCleared && base.WinCount == kBloodyWins;
    at("food").visible = !isCleared;
    at<Label>("lbInitFood").setText(formatMoney(base.InitFood));
    at<Label>("lbResetFood").setText("+" + formatMoney(base.ResetFood));
    at<Label>("lbResult").setText(text(isCleared ? 12971 : 12972));
    // The endless level can't be won, and so its end is no defeat.
    showEffect(isCleared || base.AttackLevelId == kBloodyEndlessLevel ? "effect/spine/ui_jiesuan2/ui_jiesuan2"
                                                                      : "effect/spine/ui_jiesuan3/ui_jiesuan3");
  }

 private:
  void showEffect(std::string_view figure) {
    auto& effect = at<mxUIAnimation>("effect");
    effect.refreshBone(figure);
    effect.playAnimationOnce("enter", "loop");
    // The parts are hidden as soon as the step is built, not when its turn comes; the step itself
    // only shows them again.
    const auto reveal = [this](std::initializer_list<const char*> names) {
      std::vector<Node*> parts;
      for (const char* part : names) parts.emplace_back(&at(part))->visible = false;
      return call([parts] {
        for (Node* const part : parts) part->visible = true;
      });
    };
    stopActions();
    // The result shows after 0.5 seconds and the touch button after about 2.03, so the window
    // can't be tapped away before the effect has played.
    run(sequence({delay(0.5f), reveal({"main", "lbResult"}), delay(46.f / 30), reveal({"btnTouchTest", "lbGoOn"})}));
  }

  void onShow() override { hideCombatUI(); }
  // Waiting reveals are dropped, and the battle is finished only now, since refresh still reads
  // its result. The test covers a hide that comes when the combat system is gone.
  void onHide() override {
    stopActions();
    if (g_CombatSystem) g_CombatSystem->finish();
  }

  Button& btnTouchTest_ = at<Button>("btnTouchTest");
};

void showBloodyBalanceWnd(bool isRestart) {
  // Back to normal speed first, so that a scale left from the battle doesn't shorten or stretch
  // the delays of the window.
  g_GameStateMachine->setTimeScale(1);
  openWnd<qnBloodyBalanceWnd>(isRestart);
}
