// A new grade is celebrated, or mourned: first the badge, then the old one beside the new one. However the player
// leaves the two, the record that was held back for them becomes his.
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamelogic/grade/badge.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"

namespace {
// Shared by the two windows of a change, so both layouts need a board and a lbTitle.
void showGradeChangeTitle(Node& wnd, const UpgradeInfo& outcome) {
  wnd.at<Sprite>("board").swapPicture(outcome.isDrop() ? "kit/fx/img/board_lose" : "kit/fx/img/board_win");
  wnd.at<Label>("lbTitle").setText(text(outcome.isDrop() ? 11829 : 11830));
}
}  // namespace

// What the windows with a falling badge have in common. A subclass calls begin to set the stage,
// then runs a sequence in which announce comes last, after bringIn if the badge has to change.
class GradeBadgeWnd : public mxBaseWnd {
 protected:
  GradeBadgeWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {}

  // The window is kept and used again, so actions of the last showing are stopped first. The stars
  // are hidden after refreshGradeId, because it makes new, visible ones.
  void begin(int gradeId, std::string_view effect) {
    stopActions();
    badge_.refreshGradeId(gradeId);
    badge_.hideStars();
    name_.visible = false;
    effect_.refreshBone(effect);
    effect_.playAnimationOnce("enter", "loop");
  }

  // The badge falls into place.
  Ref<Action> bringIn(int gradeId) {
    // The new badge is set when the step is played, not when the sequence is built; until then the
    // old one stays in view. The delay of 46 frames at 30 a second, about 1.53 s, gives the
    // entrance time before the next step.
    return sequence({call([this, gradeId] {
                       badge_.refreshGradeId(gradeId);
                       badge_.hideStars();
                       badge_.playerEnter();
                     }),
                     delay(46.f / 30)});
  }

  Ref<Action> announce(int gradeId) {
    return call([this, gradeId] {
      name_.setText(mxGradeTable.getNameById(gradeId));
      name_.visible = true;
      badge_.playStarsEnter();
    });
  }

  static constexpr std::string_view
      kRise = "scene/scene_ui/scene_duanweisai1_shengjiangji1/scene_duanweisai1_shengjiangji1",
      kDrop = "scene/scene_ui/scene_duanweisai1_shengjiangji2/scene_duanweisai1_shengjiangji2";
  // These are initialised after the base class, whose constructor has to come first for at() to
  // find the nodes.
  qnGradeEffect badge_{at("badge")};
  mxUIAnimation& effect_ = at<mxUIAnimation>("effect");
  Node& titles_ = at("titles");

 private:
  void onHide() override { stopActions(); }

  Label& name_ = at<Label>("lbGrade");
};

class qnGradeChangeWnd : public Wnd<qnGradeChangeWnd, GradeBadgeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_change", .keep = ERetainLevel::Lv2};

  void refresh(const UpgradeInfo& outcome) {
    const auto [from, to] = outcome.GradeChange;
    // If either end of the change is a big grade, the old badge is shown first and replaced.
    // Otherwise the badge of the new grade is there from the start, and only its name and stars
    // are brought in.
    const bool changesBadge = mxGradeTable.isBigGrade(from) || mxGradeTable.isBigGrade(to);
    // Covers a window closed by any way other than goOn, so the held record is applied then too.
    setHideCallback([] { gradeRace().applyHeldRecord(); });
    // The handler keeps its own copy of the outcome, as the reference need not live until the tap.
    button("btnTouchTest", [this, outcome] { goOn(outcome); });
    begin(changesBadge ? from : to, outcome.isDrop() ? kDrop : kRise);
    showGradeChangeTitle(*this, outcome);
    titles_.visible = false;
    after(14.f / 30, [this] { titles_.visible = true; });
    if (!outcome.isDrop()) g_Audio.playSound(AudioDefine::UI_HERO_STAR);

    std::vector<Ref<Action>> steps;
    // With a change of badge: 1 s of the old one, 0.9 s for its exit, about 1.53 s for the new
    // one, so the name comes after some 3.43 s. Without it the name comes at once. The closing
    // second lies inside blocking as well.
    if (changesBadge) steps = {delay(1), call([this] { badge_.playerExit(); }), delay(0.9f), bringIn(to)};
    steps.insert(steps.end(), {announce(to), delay(1)});
    run(blocking(sequence(std::move(steps))));
  }

 private:
  // Lets the effect play its exit for a third of a second. The callback must be cleared before
  // hide(), which would otherwise apply the record while the second window still has to show the
  // change.
  void goOn(const UpgradeInfo& outcome) {
    effect_.setAnimation("exit");
    titles_.visible = false;
    run(sequence({blocking(delay(10.f / 30)), call([this, outcome] {
                    setHideCallback({});  // the record waits for the next window
                    hide();
                    showGradeChangeBigWnd(outcome);
                  })}));
  }
};

void showGradeChangeWnd(const UpgradeInfo& outcome) { openWnd<qnGradeChangeWnd>(outcome); }

class qnGradeChangeBigWnd : public Wnd<qnGradeChangeBigWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_changebig", .keep = ERetainLevel::Lv2};

  qnGradeChangeBigWnd() {
    button("btnTouchTest", [this] { hide(); });
  }

  void refresh(const UpgradeInfo& outcome) {
    // Takes over the duty that goOn dropped. A tap only hides the window, and the record is
    // applied through this callback.
    setHideCallback([] { gradeRace().applyHeldRecord(); });
    showGradeChangeTitle(*this, outcome);
    showGradeRise(at("rise"), outcome.GradeChange.before, outcome.GradeChange.after);
    at<Sprite>("arrow").swapPicture(outcome.isDrop() ? "image/qn_grade/grade_arrow_down.png"
                                                     : "image/qn_grade/grade_arrow_up.png");
    at<Label>("lbDesc").setText(text(outcome.isDrop() ? 11831 : 11832));
  }
};

void showGradeChangeBigWnd(const UpgradeInfo& outcome) { openWnd<qnGradeChangeBigWnd>(outcome); }

// The first visit: the player is given the first grade.
class qnGradeFirstWnd : public Wnd<qnGradeFirstWnd, GradeBadgeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_change", .keep = ERetainLevel::Lv2};

  void refresh() {
    // Cleared on opening, not on closing, so that the race does not bring this window up again
    // even if it is left early.
    g_Self->kSetHandler->GradeFirstIn.set(false);
    at<Label>("lbTitle").setText(text(12973));
    begin(1, kRise);
    // The window needs no tap: it closes by itself about 4.53 s after opening, 1.53 for the badge
    // and 3 to look at it.
    run(sequence({bringIn(1), announce(1), delay(3), call([this] { hide(); })}));
  }
};

void showGradeFirstWnd() { openWnd<qnGradeFirstWnd>(); }
