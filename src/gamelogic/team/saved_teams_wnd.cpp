// The ten places for saved teams. A tap edits one; held, it offers to be renamed, moved to the top or removed.
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/team/msg_formation.h"
#include "gamelogic/team/saved_teams.h"
#include "gamelogic/team/screens.h"

namespace {
// The layout must have a cell for each, "place1" to "place10".
constexpr int kPlaces = 10;

// The one empty place where a team can be made.
bool isNextFree(int index) { return index == int(g_GameData->LayoutInfo.size()) + 1; }

// Naming sends the whole team again, with heroes and formation unchanged. It works on a copy,
// since the stored list may change while the player types.
void askForName(int index) {
  const LayoutInfo* const saved = savedTeamAt(index);
  if (!saved) return;
  showChangeTextWnd(saved->Name, [team = *saved](const std::string& name) {
    GS_Layout_Set_Req(team.Index, name, team.Layout, team.FormationId);
  });
}

void askToRemove(int index) {
  showMessageNewBoxWnd(text(11898), {}, [index] { GS_Layout_Remove_Req(index); });
}
}  // namespace

// Draws each place as a saved team, as the one place where a team can be added, or as locked. The
// tools only send requests; the answers post Event_SetMultLayout, and that redraws all places.
class qnMultEditWnd : public Wnd<qnMultEditWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mult_edit", .keep = ERetainLevel::Lv2, .full = true};

  qnMultEditWnd() {
    for (int index = 1; index <= kPlaces; ++index) {
      Node& cell = place(index);
      auto& card = cell.at<Button>("card");
      // A new press closes the tools of any other place before the release decides what to do. No
      // place has the number 0, so it hides them all.
      card.on(ControlEvent::Down, [this] { showToolsOf(0); });
      card.onTap([this, index] { onRelease(index); });
      // Uses the default name of the place, which stays even when the team on it is renamed.
      cell.at<Label>("lbPlace").setText(newTeamAt(index).Name);
      cell.at<Button>("locked").onTap([] { g_Bubble.bubbleInfo(text(13070)); });
      cell.at<Button>("tools").onTap([this] { showToolsOf(0); });
      cell.at<Button>("btnName").onTap([index] { askForName(index); });
      cell.at<Button>("btnTop").onTap([index] { GS_Layout_SortTop_Req(index); });
      cell.at<Button>("btnRemove").onTap([index] { askToRemove(index); });
    }
    registerEvent(Event_SetMultLayout, [this] { refresh(); });
  }

  void refresh() {
    // After a move or removal another team may stand on the place, so its tools must not stay
    // open.
    showToolsOf(0);
    for (int index = 1; index <= kPlaces; ++index) {
      Node& card = place(index).at("card");
      const LayoutInfo* const saved = savedTeamAt(index);
      // With three teams, places 1 to 3 show them, 4 offers to add one, and 5 to 10 are locked.
      // With ten, nothing is left to add or lock.
      card.visible = saved || isNextFree(index);
      place(index).at("locked").visible = !card.visible;
      showSavedTeam(card, saved ? *saved : newTeamAt(index));
      card.at("formation").visible = saved != nullptr;
      card.at("add").visible = isNextFree(index);
    }
  }

 private:
  Node& place(int index) { return at("place" + numText(index)); }

  void showToolsOf(int held) {
    for (int index = 1; index <= kPlaces; ++index) place(index).at("tools").visible = index == held;
  }

  void onRelease(int index) {
    // Only a saved team has tools. The free place opens the editor however long it was held.
    if (!isNextFree(index) && stage().heldFor() > kLongPress) return showToolsOf(index);
    showMultEditLayoutWnd(index);
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showMultEditWnd() { openWnd<qnMultEditWnd>(); }
