// Six stages, each with a lesson: a hero's ultimate, the formation's skill, placing heroes, the tavern and levels,
// focus fire, and a farewell.
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat_system.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/guide/guides.h"
#include "gamelogic/guide/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/team/guided_teams.h"

namespace {
constexpr int kLei = 2105, kLiu = 2103, kDrawnHero = 4104;
constexpr int kPlacing = 10'003, kRecruiting = 10'004;
constexpr float kAboveTheTeams = 1130, kBelowTheTeams = 400;
constexpr const char *kMapWnd = "qnForceLevelWnd", *kHeroWnd = "qnHeroDetailWnd", *kBattleWnd = "mxCombatWnd";

std::string cellOf(int heroTid) { return "hero" + numText(heroTid) + "/btnTouch"; }

// A stage with a general has a window of its own. For any other the preview comes, and with it the next script.
Script throughTheMap() {
  co_await press(kMainWnd, "btnChapter");
  co_await press(kMapWnd, "btnFight");
  co_await press("qnLevelWnd", "btnFight");
}

// After a restart some may have risen as far as they can.
std::vector<int> weakHeroes() {
  // Heroes he does not own are passed over. The rest count as weak while below the player's own
  // level.
  std::vector<int> weak;
  for (const int hero : {kDrawnHero, kLei, kLiu})
    if (const HeroInfo* own = ownHero(hero); own && own->HeroBaseInfo.Level < g_Self->getLevel()) weak.push_back(hero);
  return weak;
}

// The list is made once, before any level is gained. The first hero is opened from the main
// window, the others from within the hero window. The list should not be empty, since the hero
// window that gets closed at the end is opened only for a weak hero.
Script raiseHeroes() {
  co_await talk(4003);
  co_await press(kMainWnd, "tab4/button");
  const std::vector<int> weak = weakHeroes();
  for (const int hero : weak) {
    co_await press(hero == weak[0] ? kMainWnd : kHeroWnd, cellOf(hero));
    // Here the script itself sends the request for ten levels, once the player has been pointed to
    // the button.
    co_await point(kHeroWnd, "btnten");
    GS_Hero_LevelUpgrade_Req(hero, 10);
  }
  co_await press(kHeroWnd, "btnClose");
  co_await press(kMainWnd, "tab3/button");
  co_await throughTheMap();
}

// Leads from the main window to the tavern, through one draw, and on to raising the heroes and the
// map, so it covers the whole way to the stage.
Script drawAHero() {
  co_await press(kMainWnd, "tab1/button");
  co_await tipOn(kMainWnd, "btnBar/button", 4002, 560);
  showBarWnd();
  co_await press("qnBarWnd", "btnOne");
  co_await press("qnBarGetItemWnd", "btnSure");
  co_await press("qnBarWnd", "btnClose");
  co_await raiseHeroes();
}

// A hand that shows the move, for as long as the script waits for it.
class DragHint {
 public:
  explicit DragHint(const GuidedTeam& lesson) {
    Node *const from = findShown(kTeamWnd, "own/slot" + numText(lesson.from)), *const to = findShown(
                                                                                   kTeamWnd,
                                                                                   "own/slot" + numText(lesson.to));
    // Without both slots on screen there is no hand, and the lesson goes on without it.
    if (!from || !to) return;
    Node& window = *g_Windows.findExistWin(kTeamWnd);
    // The hand is a child of the window, not of a slot, so each point is converted through world
    // coordinates.
    const auto middle = [&](const Node& slot) { return window.localOf(slot.worldOf({slot.size.w / 2, 70})); };
    hand_->name = "dragHint";
    hand_->position = middle(*from);
    // One round takes 1.7 seconds: a pause, the move, a pause. The last move takes no time and
    // puts the hand back at the start.
    hand_->run(
        forever(sequence({delay(0.5f), moveTo(0.8f, middle(*to), easeInOut), delay(0.4f), moveTo(0, middle(*from))})));
    window.addChild(hand_, ZORDER_TOP);
  }
  DragHint(const DragHint&) = delete;
  ~DragHint() { hand_->remove(); }

 private:
  const Ref<Node> hand_ =
      make<mxUIAnimation>("effect/spine/ui_xinshouyindao_20200915/ui_xinshouyindao_20200915", "animation");
};

bool standsAsTaught(int stage) { return guidedTeamOf(stage)->isDone(g_Self->kFormation->slots); }

// The hero is pressed only while the team has fewer than the lesson wants, as he may already stand
// in it. Then the script waits until the formation matches, whatever moves lead there.
Script placeHero(int stage, int hero) {
  if (std::ssize(g_Self->kHeroHandler->getWorkHeros()) < guidedTeamOf(stage)->size())
    co_await press(kTeamWnd, cellOf(hero));
  if (stage == kPlacing) co_await tip(3003, kAboveTheTeams);
  // Lives in the script's own frame, so the hand disappears when the script ends, and also if it
  // is dropped halfway.
  const DragHint hint(*guidedTeamOf(stage));
  co_await until(kTeamWnd, [stage] { return standsAsTaught(stage); });
}

Script teachPlacing() {
  co_await talk(3001);
  // A formation already right would leave nothing to drag, so only the part about weaknesses
  // remains.
  if (!standsAsTaught(kPlacing)) {
    co_await tipOn(kTeamWnd, "enemy/slot5/btnHeroTouch", 3002, kAboveTheTeams);
    co_await placeHero(kPlacing, kLiu);
  }
  co_await tipOn(kTeamWnd, "btnAweakTip", 3004, 770);
  showArmsRelationWnd();
  co_await press("qnArmsRelationWnd", "btnClose");
}

Script beforeTheFight(int stage) {
  if (stage == 10'001) co_await tip(1003, kBelowTheTeams);
  if (stage == 10'002) co_await tip(2001, kBelowTheTeams);
  if (stage == kPlacing) co_await teachPlacing();
  if (stage == kRecruiting) {
    co_await tip(4004, kAboveTheTeams);
    co_await placeHero(stage, kDrawnHero);
  }
  if (stage == 10'005) co_await tipOn(kTeamWnd, "enemy/slot7/btnHeroTouch", 5001, kBelowTheTeams);
  if (stage == 10'006) co_await tip(6001, kBelowTheTeams);
}

// Null unless the battle window is shown, so a battle that has no window yet does not count. The
// conditions ask anew each time and keep no pointer.
Battle* battleOnScreen() { return g_Windows.isShown(kBattleWnd) ? g_CombatSystem->battle() : nullptr; }
// True from the given round on, not just in it, so a late check does not miss the moment. A paused
// battle does not count as fighting.
bool isFightingIn(int round) {
  const Battle* const battle = battleOnScreen();
  return battle && battle->state == CombatState::Fight && battle->round.getCurRound() >= round &&
         !g_CombatSystem->isPaused();
}

// The battle stands still until the player has pressed what the tip is about.
Script pressInBattle(const char* control, int talkId) {
  // The pause lasts as long as this handle. It is released before the tap, so that the tap meets a
  // running battle; if the script is dropped earlier, the handle goes with it and the battle moves
  // on.
  auto standstill = g_CombatSystem->pause();
  co_await tipOn(kBattleWnd, control, talkId, 540);
  co_await point(kBattleWnd, control);
  standstill = nullptr;
  tapOn(kBattleWnd, control);
}

Script teachUltimate() {
  co_await until(kBattleWnd, [] { return isFightingIn(2); });
  // Fills the first hero's points to the maximum, so that the lesson does not depend on how the
  // fight has gone.
  g_CombatSystem->battle()->left.heros.front()->addMp(mxHero::maxMp);
  co_await pressInBattle("card1/btnFrame", 1004);
}

Script teachFormationSkill() {
  co_await until(kBattleWnd, [] { return isFightingIn(2); });
  g_CombatSystem->battle()->left.legend.addEnergy(100);
  co_await pressInBattle("btnLegend", 2002);
}

// The one to strike stands in the back row, and so comes last among the targets.
Script teachFocus() {
  co_await until(kBattleWnd, [] { return isFightingIn(1) && findShown(kBattleWnd, "btnFocus"); });
  // The buttons are numbered from 1 and the count stops at 4: three enemies lead to the third
  // button, five to the fourth.
  const size_t last = std::min<size_t>(g_CombatSystem->battle()->right.heros.size(), 4);
  co_await pressInBattle("btnFocus", 5002);
  co_await press("qnCombatFocusWnd", "btnTouchs" + numText(int(last)));
}

// The result ends the tutorial meanwhile: it is the talk that keeps the battle standing.
Script sayFarewell() {
  co_await until(kBattleWnd, [] { return battleOnScreen() && battleOnScreen()->isFinished(); });
  // Only a victory gets the farewell. The callback does nothing when called; it owns the pause,
  // which therefore lasts as long as the talk keeps the callback.
  if (battleOnScreen()->result().Result >= EBattleResult::Win1)
    showGuideTalkWnd(6002, [standstill = g_CombatSystem->pause()] {});
}
}  // namespace

bool lacksThirdHero(int stage) { return stage == kRecruiting && g_Self->kHeroHandler->getHeroCount() < 3; }

// A stage without a lesson can always be played. In a lesson 0 marks an empty place, and any other
// hero has to be the player's own.
bool canBeTaught(int stage) {
  const GuidedTeam* const lesson = guidedTeamOf(stage);
  return !lesson || std::ranges::all_of(lesson->heroes, [](int hero) { return hero == 0 || ownHero(hero); });
}

// Finds where the player stands in the lesson. In the recruiting stage, too few heroes lead to the
// tavern; a drawn hero still below level 4, with someone left to raise, leads to the hero window.
// Otherwise the way goes straight over the map.
Script fromEntry(int stage) {
  const HeroInfo* const drawn = ownHero(kDrawnHero);
  if (stage == kFirstGuidedStage) co_await tip(1002);
  if (lacksThirdHero(stage))
    co_await drawAHero();
  else if (stage == kRecruiting && drawn && drawn->HeroBaseInfo.Level < 4 && !weakHeroes().empty())
    co_await raiseHeroes();
  else
    co_await throughTheMap();
}

Script fromVictory() {
  co_await press(kVictoryWnd, "btnNext");
  co_await press("qnLevelWnd", "btnFight");
}

// For a player who is already at the team window: it and the map are closed first, because the
// tavern is reached from the main window.
Script toTheTavern() {
  co_await tip(4001);
  g_Windows.hide(kTeamWnd);
  co_await press(kMapWnd, "btnClose");
  co_await drawAHero();
}

// The second half of a stage, from the team window on: the lesson before the fight, the fight
// button, then the lesson in battle. The placing and recruiting stages teach only before the
// fight.
Script fromPreview(int stage) {
  co_await shown(kTeamWnd);
  co_await beforeTheFight(stage);
  co_await press(kTeamWnd, "btnFight");
  if (stage == 10'001) co_await teachUltimate();
  if (stage == 10'002) co_await teachFormationSkill();
  if (stage == 10'005) co_await teachFocus();
  if (stage == kLastGuidedStage) co_await sayFarewell();
}
