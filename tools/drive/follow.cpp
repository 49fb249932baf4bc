// A player who does as he is told: he presses what the tutorial points at, and taps away what is shown to him.
#include "driver.h"
#include "engine/number_text.h"
#include "engine/stage.h"
#include "finder.h"
#include "gamebase/base_wnd.h"
#include "gamebase/guide.h"
#include "gamelogic/team/guided_teams.h"

namespace {
// The slot must be on the screen, as nothing here checks for it.
Vec2 slotSpot(int slot) { return findControl("own/slot" + numText(slot))->middle(); }
}  // namespace

bool Driver::followOnce() {
  const bool acted = obey();
  // Time passes even when nothing was done; otherwise follow would count its idle rounds without
  // the client moving.
  wait(0.2);
  return acted;
}

bool Driver::obey() {
  const mxBaseWnd* const top = g_Windows.top();
  if (!top || !stage().isTouchEnabled()) return false;
  if (const GuidedTeam* lesson = guidedTeamOf(g_Guide->guidedStage()); lesson && findControl("dragHint")) {
    // The drag is told as a distance, so the target is given relative to the slot where it starts.
    const Vec2 way = slotSpot(lesson->to) - slotSpot(lesson->from);
    drag("own/slot" + numText(lesson->from), way.x, way.y);
    return true;
  }
  const std::string& name = top->winName();
  if (name == "qnGuideWnd") {
    tap("btnFunc");
    return true;
  }
  const bool tells = name == "qnGuideTipWnd" || name == "qnGuideTalkWnd";
  if (tells || name.starts_with("qnShow") || name == "qnBarGetHeroCardWnd") {
    stage().touchDown({360, 200});
    stage().touchUp({360, 200});
  }
  // Windows that are merely tapped away don't count as progress, so one that never closes still
  // brings follow to its limit.
  return tells;
}

void Driver::follow(const std::string& window) {
  const auto isThere = [&] { return window.empty() ? !g_Guide->isGuiding() : g_Windows.isShown(window); };
  // Only rounds in a row count: over 600 of them at 0.2 seconds are about two minutes of the game.
  for (int idle = 0; !isThere(); idle = followOnce() ? 0 : idle + 1)
    if (idle > 600) throw Failure("the tutorial does not go on");
}
