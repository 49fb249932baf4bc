// The heroes of the mirage: who is to enter it, and how they fare.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/mirage/hero_card.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/team/formation_page.h"

namespace {
// The request is held back until the player confirms, with its own copy of the team. Three heroes
// placed leave 5 - 3 = 2 empty places, and the question then names that number; a full team gets a
// plainer one.
void confirmMirageTeam(const FormationSlots& team) {
  const auto choose = [team] { GS_Mirage_ChooseHero_Req(team); };
  const int empty = 5 - int(lineupOf(team).size());
  if (empty > 0)
    showMessageNewBoxWnd(text(11879, empty), {}, choose);
  else
    showMessageBoxWnd(text(11880), choose);
}

// Without a revival item nothing is sent. The player is shown where to get one, or just a bubble
// if the item table has no such type.
void reviveMirageHeroes() {
  if (g_Self->kItemHandler->getItemCount(EItemType::Revive) > 0) return GS_Mirage_Revive_Req();
  const ItemRow* const item = mxItemTable.getItemRecordByType(EItemType::Revive);
  item ? showGetWayWnd(EResourceType::Item, item->id) : g_Bubble.bubbleInfo(text(10726));
}
}  // namespace

// The choice begins with the battle team.
class qnMirageFormationWnd : public Wnd<qnMirageFormationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_formation", .keep = ERetainLevel::Lv2, .full = true};

  qnMirageFormationWnd() {
    at("btnShare").visible = false;
    button("btnConfirm", [this] { confirmMirageTeam(team_); });
    // Heroes in the handler's list mean that the choice has been made. While the list is empty the
    // event leaves the window open.
    whileShown({Event_Update_MirageInfo}, [this] {
      if (!g_Self->kMirageHandler->MirageHeroList.empty()) hide();
    });
  }

  void refresh() {
    // A copy, so that changes made here leave the battle team as it is. It must be in place before
    // the page refreshes, because the page works on team_ through a pointer.
    team_ = g_Self->kFormation->slots;
    page_.refresh();
  }

 private:
  void onHide() override { page_.hide(); }

  FormationSlots team_;
  // Declared after team_, whose address it takes.
  qnFormationWnd page_{at("formation"), at("scenery"), &team_};
};

class qnMirageHeroWnd : public Wnd<qnMirageHeroWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_hero", .keep = ERetainLevel::Lv2, .popIn = true};

  qnMirageHeroWnd() {
    whileShown({Event_Update_MirageInfo}, [this] { refresh(); });
  }

  void refresh() {
    const std::vector<MirageHero>& heroes = g_Self->kMirageHandler->MirageHeroList;
    at<ListView>("listHeroes").fill(heroes, [](Node& card, const MirageHero& hero) { showMirageHero(card, hero); });
    // A wound is enough, nobody has to have fallen: one hero at 99 enables the button, and only a
    // team wholly at 100 or an empty list disables it.
    btnRevive_.setEnabled(std::ranges::any_of(heroes, [](const MirageHero& hero) { return hero.HPPct < 100; }));
  }

 private:
  Button& btnRevive_ =
      button("btnRevive", [] { showMessageNewBoxWnd(text(11881), {}, reviveMirageHeroes, text(11459)); });
};

void showMirageFormationWnd() { openWnd<qnMirageFormationWnd>(); }
void showMirageHeroWnd() { openWnd<qnMirageHeroWnd>(); }
