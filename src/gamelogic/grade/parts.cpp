/*
 * Gives the race windows short access to the handler and the record, and fills the pieces they
 * share: flags, names with servers, and the step from one grade to another. A streak is drawn as a
 * series made up of wins alone, so both kinds of flags go through one function. The accessors
 * dereference the player's data, which has to exist by then.
 */
#include "gamelogic/grade/parts.h"

#include "engine/label.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/grade/badge.h"

mxGradeHandler& gradeRace() { return *g_Self->kGradeHandler; }
const GradeRaceInfo& raceRecord() { return *g_GameData->GradeRaceInfo; }

std::string nameWithServer(const RoleBaseInfo& player) {
  return setServerString(player.ServerId) + "  " + player.RoleName;
}

// The clamp comes before the cast, since a negative count would turn into a huge size.
void showStreak(Node& marks, int wins) {
  showSeries(marks,
             {.UpgradeRecord = std::vector<int>(size_t(std::clamp(wins, 0, kGradeStreak)), EUpgradeRaceState::Win)});
}

// Flags beyond the record show as undetermined: a win and a loss on five flags leave three open.
// Outcomes beyond the last flag are dropped. Each child has to be a Sprite.
void showSeries(Node& flags, const GradeFightInfo& fight) {
  auto outcome = fight.UpgradeRecord.begin();
  for (const auto& flag : flags.children()) {
    const int shown = outcome == fight.UpgradeRecord.end() ? 0 : *outcome++;
    static_cast<Sprite&>(*flag).swapPicture(shown == EUpgradeRaceState::Win ? "image/qn_grade/grade_win.png"
                                            : shown == EUpgradeRaceState::Fail
                                                ? "image/qn_grade/grade_lose.png"
                                                : "image/qn_grade/grade_undetermined.png");
  }
}

void showGradeRise(Node& rise, int from, int to) {
  for (const auto& [side, grade] : {std::pair("old", from), {"new", to}}) {
    qnGradeEffect(rise.at(side)).refreshGradeId(grade);
    rise.at(side).at<Label>("lbGrade").setText(mxGradeTable.getNameById(grade));
  }
  rise.at("between").visible = rise.at("new").visible = mxGradeTable.getRecord(to) != nullptr;
  // An arrow already in motion is left alone, so that a repeated refresh does not add a second
  // movement to it.
  if (Node& arrow = rise.at("arrow"); !arrow.isRunning()) {
    rise.at("between").settle();
    mxUIEffect::createRowMoveAction(arrow, 5, 2);
  }
}
