// The team setup of the mirage: its own grid, and its own heroes with their wounds.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/layout.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/requests.h"
#include "gamelogic/common/item.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/mirage/hero_card.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"
#include "gamelogic/team/setup_wnd.h"

namespace {
// Those from a barrack need not be the player's own.
std::vector<MirageHero> mirageHeroesIn(const FormationSlots& team) {
  std::vector<MirageHero> heroes;
  // Places count from 1. Each hero found is copied and the copy's Index set to his place, which
  // the lineup and the grid rely on later; the handler's own hero is untouched. Ids that the
  // handler does not know are left out.
  for (int slot = 1; isGridSlot(slot); ++slot)
    if (const MirageHero* const hero = g_Self->kMirageHandler->getHeroData(team[slot]))
      heroes.emplace_back(*hero).Index = slot;
  return heroes;
}

// Lets the common team board work on the mirage's heroes: who can be chosen, how they look on
// cards and in the lineup, and who may not be placed all come from the mirage handler.
struct MirageRoster final : TeamRoster {
  std::vector<int> seats() const override {
    std::vector<int> all;
    for (const MirageHero& hero : g_Self->kMirageHandler->MirageHeroList) all.push_back(hero.TemplateId);
    return all;
  }

  Lineup placed(const FormationSlots& team) const override {
    Lineup lineup;
    for (const MirageHero& hero : mirageHeroesIn(team))
      lineup.push_back(
          {hero.Index, hero.TemplateId, hero.AvatarId, hero.Level, hero.QualityLevel, hero.Arms.Type, hero.Arms.Level});
    return lineup;
  }

  Button* show(Node& cell, int heroTid, bool isInTeam) const override {
    using enum HeroFace::Duty;
    const MirageHero* const hero = g_Self->kMirageHandler->getHeroData(heroTid);
    // Being in the team outranks being a partner, so a partner who is placed shows as placed.
    // Either duty dims the card.
    const auto duty = isInTeam ? InTeam : g_Self->kHeroHandler->isPartner(heroTid) ? Partner : None;
    return hero ? &showMirageHero(cell, *hero, false, duty) : nullptr;
  }

  // 0 means that he may be placed; otherwise the result is the number of the text that says why
  // not. A hero unknown to the handler is refused just like a fallen one.
  int whyNotPlaced(int heroTid) const override {
    const MirageHero* const hero = g_Self->kMirageHandler->getHeroData(heroTid);
    return hero && hero->HPPct > 0 ? 0 : 11887;
  }
};

// Below each place's plate.
void showVitalsOnGrid(Node& grid, const std::vector<MirageHero>& heroes) {
  for (int slot = 1; isGridSlot(slot); ++slot) {
    Node* const feet = grid.find("slot" + numText(slot) + "/feet");
    if (!feet) continue;
    // This runs again at every redraw, so the plate is loaded once for each place and found by
    // name from then on.
    Node& vitals = feet->find("vitals") ? feet->at("vitals") : feet->add(loadLayoutNode("mirage_vitals"), 1);
    vitals.anchor = {0.5f, 0};
    vitals.position = {0, -14};
    const auto hero = findIn(heroes, slot, &MirageHero::Index);
    // An empty place keeps its plate but hides it, and the hero is read only where there is one.
    vitals.visible = hero;
    if (vitals.visible) showVitals(vitals, *hero);
  }
}
}  // namespace

// The board edits the handler's slots directly and each change is saved at once. isSaving_ stays
// set from the save until onFrameUpdate sees that the request is over;
// Event_Update_MirageFormation redraws the grid with the vitals under it.
class qnMirageEmbattleWnd : public Wnd<qnMirageEmbattleWnd, TeamSetupWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_embattle", .full = true};

  qnMirageEmbattleWnd() {
    at("btnTeam").visible = false;
    at<ListView>("listHeroes").setCell([] { return loadLayoutNode("tb_mirage_hero"); });
    whileShown({Event_Update_MirageFormation}, [this] { redraw(); });
  }

  using TeamSetupWnd::redraw;
  void refresh(int cell, const std::vector<MirageHero>& enemies) {
    cell_ = cell;
    // A save from before this opening no longer matters, as the window now starts from fresh data.
    isSaving_ = false;
    prepare({COMBAT_TYPE_MIRAGE, cell, 0, *g_GameData->EnemyTeam});
    showVitalsOnGrid(at("enemy"), enemies);
    const MirageCell* const fought = mirage().MirageMapInfo.getDataByIndex(cell);
    // The awards depend on the layer and on the kind of enemy in the cell; a cell that is not
    // found counts as event 0.
    showAwards(at("awards"),
               mxMirageEventAwardTable.getAwardList(g_GameData->MirageBaseInfo->Layer, fought ? fought->Event : 0));
    // Only narrows what is already set, so it has to come after prepare: a hidden button stays
    // hidden, and a visible one goes if every hero has fallen.
    at("btnAuto").visible &=
        std::ranges::any_of(mirage().MirageHeroList, [](const MirageHero& hero) { return hero.HPPct > 0; });
  }

  // Of a team that was refused or lost on the way only the server can say what has become.
  void onFrameUpdate(float) override {
    // Judged only once the save is no longer in flight and the connection is up, so a slow answer
    // or a broken line just means waiting for a later frame.
    if (!isSaving_ || !g_IsOnline() || isInFlight("GS_Mirage_SetLayout_Req")) return;
    isSaving_ = false;
    // The answer to a preview stores the team and opens this window anew, which brings the board
    // back to the server's state.
    if (!mirage().lastSlots) GS_Mirage_FightPreview_Req(cell_);
  }

 private:
  static mxMirageHandler& mirage() { return *g_Self->kMirageHandler; }

  TeamBoard& board() override { return board_; }
  Lineup team() const override { return roster_.placed(mirage().slots); }
  int heroCount() const override { return int(mirage().MirageHeroList.size()); }
  void onAuto() override {
    // Set before the handler is called, as in save, so that onFrameUpdate watches this request as
    // well.
    isSaving_ = true;
    mirage().onAutoFormation();
  }
  void save() {
    isSaving_ = true;
    mirage().save();
  }
  void onRedrawn() override { showVitalsOnGrid(at("own"), mirageHeroesIn(mirage().slots)); }
  // Comes back without a cell or enemies: it shows the window and redraws it rather than going
  // through refresh.
  Opener again() const override {
    return [] { showWnd<qnMirageEmbattleWnd>().redraw(); };
  }

  // Declared before board_, which is built with it; members are constructed in the order of their
  // declaration.
  MirageRoster roster_;
  TeamBoard board_{*this, {.team = mirage().slots, .changed = [this] { save(); }, .roster = roster_}};
  int cell_ = 0;
  bool isSaving_ = false;
};

void showMirageEmbattleWnd(int cell, const std::vector<MirageHero>& enemies) {
  openWnd<qnMirageEmbattleWnd>(cell, enemies);
}
