/*
 * Keeps the player's team as a local copy that changes at once and is then brought in line with
 * the server. Saving sends the slots through sendLayout, which counts the teams still unanswered;
 * an answer lowers that count, and updateServerFormation overwrites slots and lastSlots with the
 * server's layout. The lookups at the end read the formations in g_GameData and keep nothing
 * themselves.
 */
#include "gamecore/formation/formation_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/events.h"
#include "gamecore/formation/auto_formation.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/requests.h"

FormationSlots FormationSlots::ofPositions(const std::vector<int>& heroes) {
  FormationSlots team;
  for (size_t i = 0; i < heroes.size() && i < 5; ++i) team[int(i) * 2 + 1] = heroes[i];
  return team;
}

std::string FormationSlots::toText() const { return ::toText(json::array(begin(), end())); }

void mxFormationHandler::replaceSlots(const std::vector<int>& heroes) {
  // Slots beyond the end of a shorter list keep what they held.
  const int count = std::min(FormationSlots::count, static_cast<int>(heroes.size()));
  for (int i = 0; i < count; ++i) slots[i + 1] = heroes[static_cast<size_t>(i)];
}

std::vector<const HeroInfo*> mxFormationHandler::getWorkingHero() const {
  std::vector<const HeroInfo*> heroes;
  for (int slot = 1; slot <= 9; ++slot)
    if (const HeroInfo* hero = ownHero(slots[slot])) heroes.push_back(hero);
  return heroes;
}

bool mxFormationHandler::isWorking(int heroTid) const {
  // For 0 this is true whenever a grid slot is empty, which is why isInFormation first asks for a
  // positive id.
  return std::find(slots.begin(), slots.begin() + 9, heroTid) != slots.begin() + 9;
}

void mxFormationHandler::updateServerFormation(const BattleLayout& layout) {
  // A layout shorter than nine clears the remaining grid slots instead of leaving old heroes
  // there.
  for (int slot = 1; slot <= 9; ++slot)
    slots[slot] = slot <= static_cast<int>(layout.Layout.size()) ? layout.Layout[static_cast<size_t>(slot - 1)] : 0;
  lastSlots = slots.toText();
  g_GameEventMgr.sendEvent(Event_Update_Formation);
}

void mxFormationHandler::save() {
  isSelfClick = false;
  sendLayout(slots);
  g_GameEventMgr.sendEvent(Event_Update_Formation);
}

// Say the server confirmed team A and B is under way. Going back to A must still be sent although
// it equals lastSlots, or the server would end with B.
void mxFormationHandler::sendLayout(const FormationSlots& team) {
  // While an answer is under way, lastSlots is not what the server will have in the end.
  if (unanswered_ == 0 && team.toText() == lastSlots) return;
  ++unanswered_;
  g_SendRequest("GS_Formation_SetLayout_Req", {{"Layout", json::array(team.begin(), team.end())}});
}

// Held at 0, since a negative count would defeat the tests for "nothing under way".
void mxFormationHandler::onLayoutAnswered() { unanswered_ = std::max(0, unanswered_ - 1); }

// A refusal does not name its request. Should it be another's, the team's own answer still comes and puts it right.
void mxFormationHandler::onRefused() {
  // With no team under way, slots may hold edits not yet saved, which the refusal of some other
  // request must not wipe out.
  if (unanswered_ == 0) return;
  onLayoutAnswered();
  updateServerFormation(*g_GameData->BattleLayout);
}

std::vector<const HeroInfo*> mxFormationHandler::getSortedHeros() const {
  std::vector<const HeroInfo*> heroes;
  // The pointers lead into HeroList and are good only while its elements stay where they are.
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (hero.FashionAwake.MasterId == 0) heroes.push_back(&hero);
  // Highest FV first, ties broken by quality and then by level; heroes equal in all three keep
  // their order in HeroList.
  std::ranges::stable_sort(heroes, std::ranges::greater{}, [](const HeroInfo* hero) {
    const HeroBaseInfo& base = hero->HeroBaseInfo;
    return std::tuple(base.FV, base.QualityLevel, base.Level);
  });
  return heroes;
}

void mxFormationHandler::onAutoFormation() {
  slots = strongestTeam();
  save();
}

const FormationDetail* mxFormationHandler::getFormationDetail(int formationId) const {
  const auto& formations = g_GameData->FormationInfo->FormationList;
  return findIn(formations, formationId, &FormationDetail::FormationId);
}

const ActSkillInfo* mxFormationHandler::getFormationActSkill(int formationId) const {
  const FormationDetail* formation = getFormationDetail(formationId);
  return formation ? &formation->ActSkill : nullptr;
}

bool mxFormationHandler::isPassiveActive(int formationId, int skillId) const {
  const FormationDetail* formation = getFormationDetail(formationId);
  return formation && contains(formation->PasSkill, skillId);
}

double mxFormationHandler::getFormationAttr(int attrType) const {
  const Attr* attr = findAttr(g_GameData->FormationInfo->AttrList, attrType);
  return attr ? attr->value : 0;
}
