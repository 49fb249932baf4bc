/*
 * Shows a team outside any fight and lets the player change it, be it the battle team or one that
 * the caller lends. The board writes into team_ and calls save(), which stores the battle team
 * through the formation handler but only redraws a lent one. Formation events and refresh() lead
 * to onFormationChanged() too, which draws the value, the board and the saved teams.
 */
#include "gamelogic/team/formation_page.h"

#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamecore/formation/auto_formation.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/team/screens.h"

namespace {
// The cooldown of the world channel is checked before the question is even asked.
void onShareFormation() {
  if (!g_Self->kChatHandler->isCdEnd(EChatType::EWorld)) return;
  showMessageBoxWnd(text(11312), [] {
    CS_Chat_FormationShare_Req(EChatType::EWorld);
    g_Bubble.bubbleInfo(text(11313));
  });
}
}  // namespace

// team_ is a reference to the lent slots or to the battle team, so a lent team must outlive the
// page. The order of the members matters: savedTeams_ is built from useOfSaved(), which already
// reads own_.
qnFormationWnd::qnFormationWnd(Node& page, Node& scenery, FormationSlots* own)
    : page_(page),
      scenery_(scenery),
      own_(own),
      team_(own ? *own : g_Self->kFormation->slots),
      onFormation_(g_GameEventMgr.registerEvent(Event_Update_Formation, [this] { onFormationChanged(); })),
      onTeams_(g_GameEventMgr.registerEvent(Event_SetMultLayout, [this] { savedTeams_.refresh(); })) {
  page.at<Button>("legend/button").onTap([] { showTechChangeWnd(); });
  page.at<Button>("btnAweakTip/button").onTap([] { showArmsRelationWnd(); });
  page.at<Button>("btnShare/button").onTap(onShareFormation);
  page.at<Button>("btnAuto/button").onTap([this] {
    team_ = strongestTeam();
    save();
  });
  page.at<Button>("btnEdit").onTap([] { showMultEditWnd(); });
  hide();
}

// The page must be visible first, or onFormationChanged() would return without drawing. Likewise
// open() has to settle the view before savedTeams_ is refreshed there.
void qnFormationWnd::refresh() {
  page_.visible = scenery_.visible = true;
  board_.fillBench();
  savedTeams_.open();
  onFormationChanged();
}

void qnFormationWnd::hide() {
  page_.visible = scenery_.visible = false;
  board_.free();
}

void qnFormationWnd::save() { own_ ? onFormationChanged() : g_Self->kFormation->save(); }

// A saved team gives its heroes to the page's own one, as far as the player still has them.
SavedTeams::Use qnFormationWnd::useOfSaved() {
  if (!own_) return SavedTeams::inBattle();
  return {.isMarked = [this](const LayoutInfo& saved) { return FormationSlots::ofPositions(saved.Layout) == team_; },
          .choose =
              [this](const LayoutInfo& saved) {
                // Cleared first, so that nobody from the former team stays on a slot that the
                // saved one leaves empty.
                team_ = {};
                for (const PlacedHero& hero : lineupOf(FormationSlots::ofPositions(saved.Layout)))
                  team_[hero.slot] = hero.heroTid;
                save();
              }};
}

double qnFormationWnd::fightValue() const {
  if (!own_) return g_Self->getFightValue();
  double sum = 0;
  // lineupOf() lists only heroes that the player owns, which is why ownHero() can be followed
  // without a check.
  for (const PlacedHero& hero : lineupOf(team_)) sum += ownHero(hero.heroTid)->HeroBaseInfo.FV;
  return sum;
}

void qnFormationWnd::onFormationChanged() {
  // Events still arrive while the page is hidden; the next refresh() catches up on them.
  if (!page_.visible) return;
  page_.at<Label>("lbFight").setText(foramatCurrency(fightValue()));
  page_.at<Sprite>("legend/icon")
      .swapPicture(mxFormationCsvTable.getFormationBigSkillIcon(g_GameData->BattleLayout->FormationId));
  board_.redraw();
  savedTeams_.refresh();
}
