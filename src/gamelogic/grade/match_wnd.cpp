// The search for an opponent: it ends face to face with one whom the server has chosen, or with four to choose from.
#include "engine/random.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/grade/badge.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"

namespace {
void showContestant(Node& place, const GradeOpponent& player) {
  qnGradeEffect(place).refreshGradeId(player.AchieveInfo.GradeId);
  place.at<Label>("lbLevel").setText(text(10014, player.RoleBaseInfo.Level));
  place.at<Label>("lbFight").setText(foramatCurrency(player.RoleBaseInfo.FV));
}

// Only the first wave of a team is shown. A side without waves gets an empty list of heroes, so
// that front() is never called on an empty vector.
void showMatchedSide(Node& side, const GradeOpponent& player, const std::vector<BattleTeam>& waves) {
  showContestant(side, player);
  showHeadHero(side.at<mxUIAnimation>("hero"), player.RoleBaseInfo.HeadId);
  side.at<Label>("lbServer").setText(setServerString(player.RoleBaseInfo.ServerId));
  side.at<Label>("lbName").setText(player.RoleBaseInfo.RoleName);
  const std::vector<BattleHeroDetail> none;
  fillSlots(side.at("heroes"), waves.empty() ? none : waves.front().HeroList,
            [](Node& icon, const BattleHeroDetail& hero) {
              qnItem(icon).refreshBalanceHero(hero, 1);
              qnItem(icon).setNeedTip(false);
            });
}

void showOpponentToChoose(Node& cell, const GradeOpponent& opponent) {
  showContestant(cell, opponent);
  showPlayerHead(cell.at("head"), opponent.RoleBaseInfo);
  cell.at<Label>("lbName").setText(nameWithServer(opponent.RoleBaseInfo));
  // The button keeps its own copy of the role, since the next list from the server overwrites the
  // one this cell was filled from. The request goes out only from the message box, which needs no
  // more than the id.
  cell.at<Button>("btnFight").onTap([player = opponent.RoleBaseInfo] {
    showMessageBoxWnd(text(11824, player.RoleName), [id = player.RoleId] { GS_GradeRace_SelectFightStart_Req(id); });
  });
}
}  // namespace

// The window starts in Matching and asks the server. A match leads to FaceToFace and, after a
// short countdown, to the battle; a list of opponents leads to Choosing, where the player picks
// one. The message handlers store an answer in gradeRace() before they post its event, and the
// window reads it from there.
class qnGradeMatchWnd : public Wnd<qnGradeMatchWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_match", .keep = ERetainLevel::Lv2};

  qnGradeMatchWnd() {
    button("btnCancel", [this] { hide(); });
    closeOutside(at("opponents/panel"));
    // countDown sends this event itself once it has started the battle, so the window also closes
    // by this way after a match.
    whileShown({Event_CommFight_Ack}, [this] { hide(); });
    whileShown({Event_RandomFightStart_Ack}, [this] { onMatch(EGradeFightType::Random); });
    whileShown({Event_UpgradeFightStart_Ack}, [this] { onMatch(EGradeFightType::Upgrade); });
    whileShown({Event_SelectCombatList_Ack}, [this] { onOpponents(); });
  }

  // The kind has to be set before anything is asked: it selects the request, and later decides
  // which answers are accepted.
  void refresh(int kind) {
    kind_ = kind;
    clock_ = 0;
    resendSecond_ = commonRandom().range(3, 5);
    enter(Phase::Matching);
    setScaleAnim(at("matching/panel"));
    showClock();
    ask();
  }

  // The clock stops with the Matching phase, so a list of opponents can stay open for as long as
  // the player likes.
  void onSecond() override {
    if (phase_ == Phase::Matching) search();
    if (phase_ == Phase::FaceToFace) countDown();
  }

  void onOutside() override {
    if (phase_ == Phase::Choosing) hide();
  }
  // Face to face, the server has begun the fight.
  void onBackspace() override {
    if (phase_ != Phase::FaceToFace) hide();
  }

 private:
  enum class Phase { Matching, FaceToFace, Choosing };
  static constexpr int kLastResend = 10, kPatience = 15, kCountdown = 2;

  void enter(Phase phase) {
    phase_ = phase;
    at("matching").visible = phase == Phase::Matching;
    at("match").visible = phase == Phase::FaceToFace;
    at("opponents").visible = phase == Phase::Choosing;
  }

  void ask() const {
    if (kind_ == EGradeFightType::Select) return GS_GradeRace_SelectCombatList_Req();
    kind_ == EGradeFightType::Upgrade ? GS_GradeRace_UpgradeFightStart_Req() : GS_GradeRace_RandomFightStart_Req();
  }

  void showClock() { at<Label>("lbClock").setText(SprintfHHMMSSNo24(clock_)); }

  // The request is sent up to three times: at once by refresh, at the second drawn there, and at
  // second 10. With 4 drawn, that is 0, 4 and 10. Second 15 still waits; at 16 the window closes
  // and a bubble says why.
  void search() {
    ++clock_;
    showClock();
    if (clock_ == resendSecond_ || clock_ == kLastResend) ask();
    if (clock_ <= kPatience) return;
    hide();
    g_Bubble.bubbleInfo(text(11823));
  }

  // The answer to a repeated request replaces the first: it is the one that the server waits for.
  void onMatch(int kind) {
    // Taking the answer out of the handler makes sure that it is used once, even if it is then
    // refused. It is refused when it belongs to another kind of search or brings no battle, and
    // the search goes on.
    Json answer = std::exchange(gradeRace().matchFightData, {});
    if (kind != kind_ || !::at(answer, "BattleInfo").is_object()) return;
    match_ = std::move(answer);
    const auto battle = fromJson<BattleInfo>(::at(match_, "BattleInfo"));
    enter(Phase::FaceToFace);
    g_Audio.playSound("audio/sound/dw_vs2.mp3");
    at<mxUIAnimation>("versus").playAnimationOnce("enter", "loop");
    showMatchedSide(at("own"), {*g_GameData->RoleBaseInfo, raceRecord().AchieveInfo}, battle.Self);
    showMatchedSide(at("enemy"), fromJson<GradeOpponent>(::at(match_, "EnemyInfo")), battle.Enemy);
    settle();
    slideIn(at("own"), -size.w);
    slideIn(at("enemy"), size.w);
    countdown_ = kCountdown;
    at<Label>("lbCountdown").setText(text(11822, countdown_));
  }

  // The side is set off by its distance and moved back by the same, so it ends where it stood: the
  // own one comes in from the left, the enemy from the right. One still on its way is left alone,
  // or a second answer would throw it out again.
  static void slideIn(Node& side, float from) {
    if (side.isRunning()) return;
    side.position.x += from;
    side.run(moveBy(0.35f, {-from, 0}, easeBack));
  }

  // From 2 the label goes to 1 after a second, and the next second starts the battle. The stored
  // match is handed over and left empty. Only random and upgrade searches get here, as onMatch
  // accepts no other kind.
  void countDown() {
    if (--countdown_ > 0) return at<Label>("lbCountdown").setText(text(11822, countdown_));
    g_CombatSystem->startBattle(std::exchange(match_, {}), kind_ == EGradeFightType::Upgrade
                                                               ? COMBAT_TYPE_GRADERACEUPGRADE
                                                               : COMBAT_TYPE_GRADERACERANDOM);
    g_GameEventMgr.sendEvent(Event_CommFight_Ack);
  }

  // A list that arrives for another kind of search is ignored. A repeated one just fills the cells
  // anew.
  void onOpponents() {
    if (kind_ != EGradeFightType::Select) return;
    enter(Phase::Choosing);
    setScaleAnim(at("opponents/panel"));
    fillSlots(at("cells"), gradeRace().combatList, showOpponentToChoose);
  }

  Phase phase_ = Phase::Matching;
  int kind_ = 0;
  int clock_ = 0, resendSecond_ = 0, countdown_ = 0;  // seconds
  // The whole answer, kept from onMatch until countDown gives it to the battle.
  Json match_;
};

void showGradeMatchWnd(int kind) { openWnd<qnGradeMatchWnd>(kind); }
