// The player's last fights in the race, under the tally of all of them.
#include <cmath>

#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"

namespace {
// A row says only what its own entry tells.
void showGradeLogEntry(Node& line, const GradeLogEntry& entry) {
  const std::optional<ResultInfo>& report = entry.ResultInfo;
  // A report can come without an enemy, so the opponent and the outcome are tested apart. Without
  // a report the row counts as not won.
  const bool hasOpponent = report && !report->Enemy.empty(), won = report && report->Result != 0;
  line.at<Label>("lbTime").setText(SprintfMMDDHHMM(entry.Time, g_Self->kTimeHandler->getTimeZoneDelt()));
  line.at("btnPlayer").opacity = hasOpponent;
  if (hasOpponent) {
    // A copy, because the name gets its server put before it and the log entry has to stay as it
    // came.
    RoleBaseInfo opponent = report->Enemy.front().RoleBaseInfo;
    opponent.RoleName = nameWithServer(opponent);
    showPlayerLine(line, opponent);
  }
  line.at("result").visible = report.has_value();
  line.at<Label>("lbResult").setText(text(won ? 10039 : 10038));
  line.at<Label>("lbResult").setFill(won ? FONT_COLOR_GREEN : FONT_COLOR_RED);
  for (const char* part : {"btnPlayer", "btnTouch"})
    line.at<Button>(part).onTap([&report] {
      if (report) showComBalanceDataWnd(*report);
    });
}
}  // namespace

class qnGradeLogWnd : public Wnd<qnGradeLogWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_log", .keep = ERetainLevel::Lv2, .full = true};

  // The totals come from the race record and are not counted from the log, so they can cover more
  // fights than the list has rows.
  void refresh(const std::vector<GradeLogEntry>& log) {
    const GradeAchieveInfo& own = raceRecord().AchieveInfo;
    at<Label>("lbFights").setText(numText(own.FightCount));
    at<Label>("lbWins").setText(numText(own.WinCount));
    // Scaling by 1e4 before rounding leaves two decimals: 1 win in 3 fights gives 3333.33, then
    // 3333, then 33.33. The factor also makes the division a floating one. Without a fight there
    // is nothing to divide by, hence the dash.
    at<Label>("lbRate").setText(
        own.FightCount == 0 ? "-" : fillText("%s%%", std::round(1e4 * own.WinCount / own.FightCount) / 100));
    at("empty").visible = log.empty();
    at<ListView>("list").fill(log, showGradeLogEntry);
    at<ListView>("list").scrollToStart();
  }
};

void showGradeLogWnd(const std::vector<GradeLogEntry>& log) { openWnd<qnGradeLogWnd>(log); }
