// The game's main scene, and those screens that the player's model asks for: it knows no window.
//
//   showLockTipWnd(EFuncType::Arena);
//
// An opener is a free function, written beside its window, usually in one line:
//
//   void showLockTipWnd(EFuncType func) { openWnd<qnLockTipWnd>(func); }
//
// All others are declared in the screens.h of their feature: gamelogic/<feature>/screens.h.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/json.h"
#include "engine/ref.h"
#include "gamebase/award.h"
#include "gamebase/types.h"

class Node;
class mxBaseWnd;
enum RuleType : int;

// It runs from entering the game until leaving it.
class mxMainScene {
 public:
  void create();
  void free();
  bool isRunning() const { return running_; }
  void update(float dt);

  bool isMainVisible() const;      // the main window is shown, covered or not
  bool isOnlyMainVisible() const;  // and nothing else is
  bool isAtHome() const;           // on its city tab
  void refreshCityHero();          // new heroes may walk there
  void hideAllWnd(const mxBaseWnd* keep = nullptr);
  void hideFriendWnd();
  void hideGuideWnd();

 private:
  Ref<Node> scene_;
  bool running_ = false;
};

extern mxMainScene* const g_MainScene;

// ---- Shared popups
// A title left out reads "OK" or "Cancel". What must happen however the box is closed is the returned window's
// `setHideCallback`.
mxBaseWnd& showMessageBoxWnd(const std::string& text, std::function<void()> confirm = {},
                             const std::string& title = {});
void showAwardWnd(const std::vector<Award>& awards, float after = 0);  // up to five, in passing, some seconds later
void showAwardMuchWnd(const std::vector<Award>& awards);               // any number, to be taken
void showLockTipWnd(EFuncType func);
void showRuleWnd(RuleType page);  // gamecore/rule_types.h

// ---- What has just risen
void showFightPowerUpWnd();  // if it has
void showVipLevelUpWnd();
void checkShowLevelUpWnd();

// ---- What has just been received, shown off. `then` follows when the player has seen all of it.
void showBarGetHeroCardWnd(const std::vector<Award>& heroes, std::function<void()> then = {});
void showBarGetNewHeroWnd(const std::vector<Award>& heroes, std::function<void()> then = {});  // came as fragments
void showNewEquipWnd(const std::vector<int>& equipTids, std::function<void()> then = {});

// ---- The battle window. It opens with `g_CombatSystem->startBattle` and closes with `finish`.
void showCombat();
void finishTalk();
void showBalance();  // the victory or the defeat
void hideBalance();  // whatever shows how the last battle has ended
void showMirageBalance();
void showGradeResult();
void showBloodyBalance();
void showWorldBossRebornWnd(const Json& fightReadyAckData, double damage);
void showWorldBossBalance();
