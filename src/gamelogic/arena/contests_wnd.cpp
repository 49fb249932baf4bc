// The choice between the two contests of players: the arena and the grade race.
#include "gamebase/base_wnd.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/grade/screens.h"

// Keeps no state of its own: both entries are worked out anew each second, at new arena data and
// in onRestoreRender().
class qnArenaListWnd : public Wnd<qnArenaListWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena_list", .keep = ERetainLevel::Lv2, .full = true};

  qnArenaListWnd() {
    button("btnArena", [] { execLink("arena"); }).pressedScale = 1.03f;
    button("btnGrade", onGrade).pressedScale = 1.03f;
    button("btnGradeTip", showGradeAwardWnd);
    whileShown({Event_Update_ArenaInfo}, [this] { refresh(); });
  }

  void refresh() {
    // A rank of 0 or less leaves the text empty, and showContest() then hides the info.
    const int rank = g_GameData->ArenaInfo->Rank;
    showContest(at("arena"), EFuncType::Arena, ENewTagType::Arena, g_Self->kArenaHandler->hasRedPoint(),
                rank > 0 ? text(11718) + numText(rank) : "");
    showContest(at("grade"), EFuncType::CrossGradeRace, ENewTagType::Grade, g_Self->kGradeHandler->hasGradeNotify(),
                g_Self->kGradeHandler->getGradeRaceTimeDesc());
    // Reads the lock that showContest() has just set for the grade race, so it has to come after
    // that call.
    at("btnGradeTip").visible = !at("grade/lock").visible;
  }
  void onSecond() override { refresh(); }
  void onRestoreRender() override { refresh(); }

 private:
  // A locked contest shows the reason and hides its info. The mark for new takes the place of the
  // point, so the two aren't seen together.
  static void showContest(Node& entry, EFuncType func, ENewTagType tag, bool waits, std::string info) {
    const bool isLocked = mxFunHelper.isLockNoTip(func), isNew = g_Self->kNewTagHandler->isNewTag(tag);
    entry.at("lock").visible = entry.at("shade").visible = isLocked;
    entry.at<Label>("lbLock").setText(isLocked ? mxFunctionUnlockTable.getUnlockShortDesc(func) : "");
    entry.at("new").visible = isNew;
    entry.at("point").visible = waits && !isNew;
    entry.at("info").visible = !info.empty() && !isLocked;
    // Moved last, because empty() above still needs the text.
    entry.at<Label>("lbInfo").setText(std::move(info));
  }

  static void onGrade() {
    const GradeOpenInfo season = g_GameData->GradeRaceInfo->season();
    // Only the first season can be too early: season 1 starting at 500 gives the message 10272 at
    // 400, while season 2 goes through whatever its start.
    attempt({need(season.Season != 1 || season.StartTm < serverTime(), 10272)}, [] { execLink("grade"); });
  }
};

void showArenaListWnd() { openWnd<qnArenaListWnd>(); }
