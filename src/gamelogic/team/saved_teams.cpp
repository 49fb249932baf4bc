/*
 * Draws saved teams and lets them take the place of the bench. The button flips isTeam_ and
 * refresh() shows the one list or the other; the Use given at construction decides which card is
 * marked and what a tap does. Choosing does not redraw anything here, so the owner must call
 * refresh() once the team has changed. The functions for single places and cards also serve the
 * window where teams are edited.
 */
#include "gamelogic/team/saved_teams.h"

#include "gamebase/layout.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/team/msg_formation.h"

namespace {
// A hero whom the player does not own leaves his head hidden. The face is made untouchable so that
// a tap on it can reach the card.
void showHead(Node& head, int heroTid) {
  const HeroInfo* const hero = ownHero(heroTid);
  head.visible = hero != nullptr;
  if (!hero) return;
  const HeroFace face = faceOf(*hero);
  showFace(head, {.portrait = face.portrait, .name = {}, .quality = face.quality, .level = {}, .fragments = {}})
      .touchable = false;
}
}  // namespace

const LayoutInfo* savedTeamAt(int index) {
  const std::vector<LayoutInfo>& teams = g_GameData->LayoutInfo;
  // With three teams, 1 to 3 are valid, while 0 and 4 give null. The pointer leads into the stored
  // list, so it must not be kept until that list is replaced.
  return index >= 1 && index <= int(teams.size()) ? &teams[size_t(index) - 1] : nullptr;
}

LayoutInfo newTeamAt(int index) {
  return {.Index = index, .Name = "Team " + numText(index), .Layout = {}, .FormationId = 1};
}

void showSavedTeam(Node& card, const LayoutInfo& team) {
  card.at<Label>("lbName").setText(team.Name);
  card.at<Sprite>("formation").swapPicture(mxFormationCsvTable.getFormationBigSkillIcon(team.FormationId));
  const FormationSlots slots = FormationSlots::ofPositions(team.Layout);
  // Position 1 is slot 1, position 2 is slot 3, and position 5 is slot 9.
  for (int position = 1; position <= 5; ++position)
    showHead(card.at("head" + numText(position)), slots[2 * position - 1]);
}

SavedTeams::Use SavedTeams::inBattle() {
  return {.isMarked =
              [](const LayoutInfo& saved) {
                // The same heroes in another formation do not count as the battle team.
                return FormationSlots::ofPositions(saved.Layout) == g_Self->kFormation->slots &&
                       saved.FormationId == g_GameData->BattleLayout->FormationId;
              },
          .choose =
              [](const LayoutInfo& saved) {
                // He may have become one since the team was saved.
                const auto partner = std::ranges::find_if(
                    saved.Layout, [](int heroTid) { return g_Self->kHeroHandler->isPartner(heroTid); });
                // Stays null when nobody in the team is a partner, and the request may go out.
                // Otherwise his name goes into the refusal.
                const HeroRow* const hero = partner == saved.Layout.end() ? nullptr : mxHeroTable.getRecord(*partner);
                attempt({need(!hero, hero ? text(12961, hero->name.str(), text(11778)) : "")},
                        [&] { GS_Layout_SetBattle_Req(saved.FormationId, saved.Layout); });
              }};
}

SavedTeams::SavedTeams(Node& screen, Use use) : screen_(screen), use_(std::move(use)) {
  screen.at<Button>("btnTeam").onTap([this] {
    isTeam_ = !isTeam_;
    refresh();
  });
}

// Keeps the player's last view, unless it would begin with an empty list.
void SavedTeams::open() { isTeam_ = isTeam_ && !g_GameData->LayoutInfo.empty(); }

void SavedTeams::refresh() {
  Node& toggle = screen_.at("btnTeam");
  toggle.visible = !mxFunHelper.isLockNoTip(EFuncType::Layout);
  toggle.at<Sprite>("icon").swapPicture(isTeam_ ? "image/qn_button/btn_edit2.png" : "image/qn_button/btn_edit1.png");
  screen_.at("listHeroes").visible = !isTeam_;
  screen_.at("savedTeams").visible = isTeam_;
  // On the bench's side the cards are left as they were; they are filled when the saved teams are
  // shown.
  if (!isTeam_) return;
  screen_.at<ListView>("listTeams").fill(g_GameData->LayoutInfo, [this](Button& card, const LayoutInfo& saved) {
    card.setGround(rowGround(false, use_.isMarked(saved)));
    showSavedTeam(card, saved);
    // The team is captured by value, as the stored list may be replaced before the tap.
    card.onTap([this, saved] { use_.choose(saved); });
  });
  screen_.at("lbNoTeams").visible = g_GameData->LayoutInfo.empty();
}
