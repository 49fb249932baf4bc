// The grade race: the player's grade, and the way to the next one by points or by a series of fights.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/time_text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/rule_types.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/grade/badge.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"
#include "gamelogic/grade/targets.h"
#include "gamelogic/team/formation_page.h"
#include "gamelogic/tips/screens.h"

// Two states share the layout: climbing by points, and a series of fights for the next grade.
// RaceState chooses between them and the season's phase decides which parts are offered.
// Everything is read from the record at each refresh; only shownPhase_ is remembered, to notice
// when the phase moves on.
class qnGradeWnd : public Wnd<qnGradeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade", .full = true};

  qnGradeWnd() {
    at<Scenery>("scenery").show(sceneryOf(kScene));
    button("btnHelp", [] { showRuleWnd(RuleType_Grade); });
    button("btnRecord", [] { attempt({need(phase() != Phase::Before, 11844)}, GS_GradeRace_LogList_Req); });
    button("btnAward", showGradeAwardWnd);
    button("btnFormation", showGradeFormationWnd);
    button("btnStreak", [this] { showTextTip(text(11865), &at("streak")); });
    button("btnCard", [] { showAwardTip(EResourceType::Money, EMoneyType::GradeRaceScore); });
    button("btnSelectFight", onSelectFight);
    button("btnUpgrade",
           [] { raceRecord().fight().isSeriesOver() ? GS_GradeRace_UpgradeConfirm_Req() : showGradeBuffWnd(); });
    whileShown({Event_Update_GradeRaceInfo, Event_Update_Data}, [this] { refresh(); });
    whileShown({Event_Update_Money}, [this] { refreshCard(); });
  }

  void refresh() {
    // Without FightInfo neither state can be shown, so the window closes before the line below
    // reads it.
    if (!raceRecord().FightInfo) return hide();
    const GradeFightInfo& fight = *raceRecord().FightInfo;
    const bool climbs = fight.RaceState == EGradeRaceState::Grade;
    refreshParts(climbs);
    refreshLeftTime();
    refreshCard();
    refreshRoad(climbs);
    climbs ? refreshGrade(fight) : refreshUpgrading(fight);
    // Under a battle it is for its result window to confirm.
    if (fight.isSeriesOver() && !g_GameStateMachine->isFighting()) GS_GradeRace_UpgradeConfirm_Req();
  }

  // Normally only the countdown changes. When the clock passes the start or the end of the season,
  // the phase differs from the one shown and the whole window is built again.
  void onSecond() override { phase() == shownPhase_ ? refreshLeftTime() : refresh(); }

 private:
  enum class Phase { Before, Running, Over };
  static constexpr int kScene = 139;

  // The start belongs to the season, the end does not: with a start at 100 and an end at 200, 99
  // is Before, 100 to 199 is Running and 200 is Over.
  static Phase phase() {
    const GradeOpenInfo season = raceRecord().season();
    if (serverTime() < season.StartTm) return Phase::Before;
    return serverTime() < season.EndTm ? Phase::Running : Phase::Over;
  }
  static int gradeId() { return raceRecord().AchieveInfo.GradeId; }
  // Grades are numbered one after the other, so the top grade is the one whose successor the table
  // lacks. Callers must be ready for null.
  static const GradeRow* nextGrade() { return mxGradeTable.getRecord(gradeId() + 1); }
  // Never below zero: 5 allowed and 3 used leave 2, and 6 used leave 0.
  static int fightsLeft() { return std::max(0, raceRecord().SelfInfo.SelectMax - raceRecord().SelfInfo.SelectNum); }
  static int mostBought() {
    const VipRow* const vip = mxVipTable.getRecord(g_Self->getVipLevel());
    return vip ? vip->gradeSelectBuy : 0;
  }

  void onShow() override {
    targets_.open();
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Grade, NEWTAG_STATE_OPENED);
    // The first grade is celebrated only for a player without points whose flag is still on; the
    // celebration turns the flag off.
    if (raceRecord().AchieveInfo.Score <= 0 && g_Self->kSetHandler->GradeFirstIn.isOn()) showGradeFirstWnd();
  }

  // Fights in hand are used first. Only when none is left are more offered for sale, up to the
  // number his VIP level grants; a level missing from the table grants none.
  static void onSelectFight() {
    if (fightsLeft() > 0) return showGradeMatchWnd(EGradeFightType::Select);
    attempt({need(raceRecord().SelfInfo.SelectBuy < mostBought(), 10093)}, [] { showBuyCombatWnd(EBuyType::E_Grade); });
  }

  // Must run before the other parts of refresh: it records the phase that onSecond compares with.
  // The way to fight depends on the state: by points only while the season runs, in a series until
  // the season is over. The series button can thus show even before the start.
  void refreshParts(bool climbs) {
    shownPhase_ = phase();
    const bool fights = climbs && shownPhase_ == Phase::Running;
    at("card").visible = at("targets").visible = climbs;
    at("rise").visible = !climbs;
    at("fight").visible = at("attempts").visible = at("btnSelectFight").visible = fights;
    at("series").visible = at("btnUpgrade").visible = !climbs && shownPhase_ != Phase::Over;
    at("seasonOver").visible = shownPhase_ == Phase::Over;
    at("notStarted").visible = climbs && shownPhase_ == Phase::Before;
  }

  void refreshLeftTime() {
    const GradeOpenInfo season = raceRecord().season();
    // Counts down to the start before the season and to its end afterwards. Once the end has
    // passed the difference is negative, and a fixed text replaces the time.
    const double left = timeUntil(phase() == Phase::Before ? season.StartTm : season.EndTm);
    at<Label>("lbLeftTime").setText(left < 0 ? text(10820) : getPassTime1(left));
  }

  void refreshCard() {
    const long long cards = g_Self->kMoneyHandler->getResourceMoneyByType(EMoneyType::GradeRaceScore);
    at<Label>("lbCard").setText("×" + numText(cards));
  }

  // The step at hand stands out. The top grade has none before it.
  void refreshRoad(bool climbs) {
    // While climbing the road reads grade, points, series, next grade. During a series the middle
    // step becomes the series and the later label is emptied. At the top grade its name moves to
    // the middle, and the labels and arrows around it disappear.
    const GradeRow* const next = nextGrade();
    const std::string name = mxGradeTable.getNameById(gradeId());
    at<Label>("lbFrom").setText(next ? name : "");
    at<Label>("lbStep").setText(!next ? name : text(climbs ? 11837 : 11838));
    at<Label>("road/lbSeries").setText(next && climbs ? text(11838) : "");
    at<Label>("lbNext").setText(next ? next->name.str() : "");
    at("toStep").visible = at("toNext").visible = next != nullptr;
    at("toSeries").visible = next && climbs;
  }

  void refreshGrade(const GradeFightInfo& fight) {
    const int score = raceRecord().AchieveInfo.Score, toBuy = mostBought() - raceRecord().SelfInfo.SelectBuy;
    qnGradeEffect(at("card")).refreshGradeId(gradeId());
    at<Label>("card/lbTitle").setText(mxGradeTable.getNameById(gradeId()));
    at("need").visible = nextGrade() != nullptr;
    // With 950 points and 1000 needed it says 50. More points than needed give 0, not a negative
    // number.
    if (nextGrade()) at<Label>("lbNeed").setText(text(11839, std::max(0, nextGrade()->score - score)));
    at<Label>("lbOwnScore").setText(text(11192) + foramatCurrency(score));
    settle();  // the strip scrolls only once it has its room
    targets_.refresh();
    showStreak(at("streak"), fight.VictoryCount);
    // With no fights left but some still to be bought, the number is that of purchases. In all
    // other cases it is the fights left, which is 0 when neither remains.
    at<Label>("lbSelect")
        .setText(fightsLeft() == 0 && toBuy > 0 ? text(11609) + numText(toBuy) : text(10279) + numText(fightsLeft()));
  }

  void refreshUpgrading(const GradeFightInfo& fight) {
    // A series is fought for the very next grade, hence the id plus one.
    showGradeRise(at("rise"), gradeId(), gradeId() + 1);
    showSeries(at("flags"), fight);
  }

  GradeTargets targets_{at("targets")};
  mxMoneyItem money_{at("money"), EMoneyType::WorldWar};
  // The starting value hardly matters, as refreshParts overwrites it at the first refresh.
  Phase shownPhase_ = Phase::Running;
};

void showGradeWnd() { openWnd<qnGradeWnd>(); }

// Only a frame for the formation page, which does the work. Showing and hiding are passed on to
// it, because the page is a member and not a window of its own.
class qnGradeFormationWnd : public Wnd<qnGradeFormationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_formation", .keep = ERetainLevel::Lv2, .full = true};

  void refresh() { page_.refresh(); }

 private:
  // The window is kept after closing, so the page is not destroyed with it and has to be told that
  // it is out of view.
  void onHide() override { page_.hide(); }

  qnFormationWnd page_{at("formationPage"), at("scenery")};
};

void showGradeFormationWnd() { openWnd<qnGradeFormationWnd>(); }
