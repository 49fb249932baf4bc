// A saved team's name, heroes and formation. The server hears of it only when the player saves.
#include <algorithm>

#include "engine/edit_box.h"
#include "engine/strings.h"
#include "gamebase/base_wnd.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/name_input.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/team/msg_formation.h"
#include "gamelogic/team/saved_teams.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/team/team_board.h"

// Edits a copy of the team, held in slots_ and formationId_, so closing the window without onSave
// drops the changes. The board writes into slots_ and reports back through onFormationChanged,
// which redraws it at once.
class qnMultEditLayoutWnd : public Wnd<qnMultEditLayoutWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mult_editlayout", .full = true};

  qnMultEditLayoutWnd() {
    name_.setMaxLength(MAX_ROLENAME_LEN);
    name_.setPlaceholder(text(11693, MAX_ROLENAME_LEN));
    button("legend/button", [this] { showMultEditTechChangeWnd(formationId_, [this](int id) { onChange(id); }); });
    button("btnAweakTip/button", [] { showArmsRelationWnd(); });
    button("btnSave", [this] { onSave(); });
  }

  void refresh(int index) {
    index_ = index;
    const LayoutInfo team = savedTeamAt(index) ? *savedTeamAt(index) : newTeamAt(index);
    name_.setText(team.Name);
    onChange(team.FormationId);
    // A hero whom the player no longer has would hold his place unseen.
    slots_ = {};
    // Filled in place, because board_ holds a reference to slots_, and before fillBench, which
    // marks the heroes who are in the team.
    for (const PlacedHero& hero : lineupOf(FormationSlots::ofPositions(team.Layout))) slots_[hero.slot] = hero.heroTid;
    board_.fillBench();
    onFormationChanged();
  }

 private:
  void onFormationChanged() { board_.redraw(lineupOf(*g_GameData->EnemyTeam)); }

  void onChange(int formationId) {
    formationId_ = formationId;
    at<Sprite>("legend/icon").swapPicture(mxFormationCsvTable.getFormationBigSkillIcon(formationId));
  }

  bool isSavedElsewhere() const {
    // Same heroes in the same slots with the same formation make a double, whatever the names. The
    // team's own index is passed over, so it can be saved again unchanged.
    return std::ranges::any_of(g_GameData->LayoutInfo, [this](const LayoutInfo& other) {
      return other.Index != index_ && other.FormationId == formationId_ &&
             FormationSlots::ofPositions(other.Layout) == slots_;
    });
  }

  void onSave() {
    const std::string typed(trim(name_.text()));
    const int fault = faultOfName(typed, 10763);
    // Other faults leave the text in the box for the player to correct.
    if (fault == kSensitiveName) name_.setText({});
    attempt({need(fault == 0, fault), need(slots_ != FormationSlots{}, 10198), need(!isSavedElsewhere(), 11897)}, [&] {
      // The request carries five positions, from the odd slots; a 0 among them is an empty place.
      GS_Layout_Set_Req(index_, typed, {slots_[1], slots_[3], slots_[5], slots_[7], slots_[9]}, formationId_);
      hide();
    });
  }

  void onHide() override { board_.free(); }

  int index_ = 0, formationId_ = 0;
  FormationSlots slots_;
  EditBox& name_ = at<EditBox>("edName");
  // Declared after slots_, to which its rules refer. Without mustFight the player may clear the
  // whole team while he edits and may place partners; onSave is what refuses an empty one.
  TeamBoard board_{*this, {.team = slots_, .changed = [this] { onFormationChanged(); }, .mustFight = false}};
};

void showMultEditLayoutWnd(int index) { openWnd<qnMultEditLayoutWnd>(index); }
