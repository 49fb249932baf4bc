// After a fight of the race: the points and the streak, or how the series stands.
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/result/balance_wnd.h"
#include "gamelogic/combat/result/victors.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/grade/badge.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"

// What the win and the lose window share. A refresh first clears all the optional parts, then
// shows the ones that fit: points and streak after a common fight, the flags after a fight of a
// series.
class GradeFightOverWnd : public qnBalanceWnd {
 public:
  // The race confirms a series that it finds over.
  void onReturn() override {
    hide();
    showGradeWnd();
  }

 protected:
  GradeFightOverWnd(std::string winName, const WndTraits& traits) : qnBalanceWnd(std::move(winName), traits) {
    button("btnDamageStat", [] { showBalanceDataWnd(); });
    at<Label>("lbBonus").setText("+" + numText(kGradeBaseTable->score.victory3));
    mxUIEffect::createArrowMoveAction(at("arrow"), 5, 1);
  }

  static bool wasSeriesFight() { return combatType() == COMBAT_TYPE_GRADERACEUPGRADE; }
  // Zero or less means that the series is won. It counts in the race record, so the result must
  // have been stored before.
  static int winsToGo() { return kGradeSeriesWins - raceRecord().fight().count(EUpgradeRaceState::Win); }

  // The same window can be refreshed for another fight, and parts left visible by the last one
  // would mix with the new ones.
  void clear() {
    qnGradeEffect(at("badge")).refreshGradeId(raceRecord().AchieveInfo.GradeId);
    for (const char* part : {"score", "streak", "lbBroken", "protect", "series", "kept"}) at(part).visible = false;
  }

  // Only the plus is added by hand, as a negative number brings its own sign: 1200 to 1225 shows
  // +25 in green, 1200 to 1185 shows -15 in red. Without a change the arrow's part is hidden and
  // the text is empty.
  void showScore(GradeStep score) {
    const int change = score.after - score.before;
    at("score").visible = true;
    at("trend").visible = change != 0;
    at<Sprite>("arrow").swapPicture(change > 0 ? "kit/mark/better" : "kit/mark/worse");
    at<Label>("lbScore").setText(foramatCurrency(score.before));
    at<Label>("lbChange").setText(change == 0 ? "" : (change > 0 ? "+" : "") + numText(change));
    at<Label>("lbChange").setFill(change > 0 ? FONT_COLOR_GREEN : FONT_COLOR_RED);
  }

  void showPoints(const GradeFightResult& result) {
    showScore(result.ScoreChange);
    at("streak").visible = true;
    showStreak(at("marks"), result.VictoryChange.after);
    // The bonus shows only at exactly a full streak, while the marks also cope with a greater
    // number.
    at("bonus").visible = result.VictoryChange.after == kGradeStreak;
  }

  void showStanding(std::string words) {
    at("series").visible = true;
    showSeries(at("flags"), raceRecord().fight());
    at<Label>("lbSeries").setText(std::move(words));
  }
};

class qnGradeWinWnd : public Wnd<qnGradeWinWnd, GradeFightOverWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_win", .keep = ERetainLevel::Lv2, .full = true};

  void refresh() {
    clear();
    victors_.refresh();
    // After a fight of a series resultFightInfo still holds an earlier fight, because that answer
    // does not store one. Points are therefore shown only for the other kinds.
    if (wasSeriesFight())
      showStanding(winsToGo() <= 0 ? text(11819) : text(11820, winsToGo()));
    else
      showPoints(gradeRace().resultFightInfo);
  }

 private:
  // Bases are constructed before members, so the layout can already be searched here.
  Victors victors_{at("victors")};
};

void showGradeWin() { openWnd<qnGradeWinWnd>(); }

// Shows one of three things: the points lost in a common fight, how a series stands after a
// defeat, or, once a lost series is confirmed, the points it cost while the grade was kept.
class qnGradeLoseWnd : public Wnd<qnGradeLoseWnd, GradeFightOverWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_lose", .keep = ERetainLevel::Lv2, .full = true};

  // With `kept` the window comes back after the confirmation, without it straight from a fight.
  // The pointer is read during this call and not stored.
  void refresh(const UpgradeInfo* kept) {
    clear();
    hasConfirmed_ = kept != nullptr;
    at("btnDamageStat").visible = !kept;
    if (kept) return showKept(*kept);
    if (!wasSeriesFight()) return showLoss(gradeRace().resultFightInfo);
    const bool isLost = raceRecord().fight().count(EUpgradeRaceState::Fail) >= kGradeSeriesWins;
    showStanding(isLost ? text(11825) : text(11826, winsToGo()));
  }

  // A lost series is confirmed first, and what that costs is shown here. The second time he leaves, answer or not.
  void onReturn() override {
    // The flag is set in the same step that tests it, and only if the series is lost. After any
    // other defeat the first press already leaves.
    if (raceRecord().fight().RaceState == EGradeRaceState::UpgradFail && !std::exchange(hasConfirmed_, true))
      GS_GradeRace_UpgradeConfirm_Req();
    else
      GradeFightOverWnd::onReturn();
  }

 private:
  void showLoss(const GradeFightResult& result) {
    const bool isSaved = result.ScoreProtect == 1;
    showPoints(result);
    // A streak can only break if there was one: from 2 wins without protection the label shows,
    // from 0 it does not.
    at("lbBroken").visible = !isSaved && result.VictoryChange.before != 0;
    at("protect").visible = isSaved;
    at<Label>("lbCards").setText("×" +
                                 numText(g_Self->kMoneyHandler->getResourceMoneyByType(EMoneyType::GradeRaceScore)));
  }

  void showKept(const UpgradeInfo& outcome) {
    showScore(outcome.ScoreChange);
    at("kept").visible = true;
    at<Label>("lbKept").setText(mxGradeTable.getNameById(outcome.GradeChange.before));
  }

  // Set anew by each refresh; true as soon as the confirmation was asked for, or if the window
  // opened with its outcome.
  bool hasConfirmed_ = false;
};

void showGradeLose(const UpgradeInfo* kept) { openWnd<qnGradeLoseWnd>(kept); }
