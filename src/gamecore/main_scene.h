// The screens of the game. Whoever wants one shown asks here; no screen knows another, and the player's model knows
// none of them.
//
//   g_MainScene->showLockTipWnd(EFuncType::Arena);
//
// An opener is declared here and written beside its window, usually in one line:
//
//   void mxMainScene::showLockTipWnd(EFuncType func) { openWnd<qnLockTipWnd>(func); }
//
// These are the screens of the game's main road, and those that the model asks for. Every other feature declares its
// openers as free functions in a gamelogic/<feature>/screens.h of its own, so that a new window recompiles little.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/ref.h"
#include "gamebase/award.h"
#include "gamebase/types.h"

class Node;
class mxBaseWnd;
struct ActSkillInfo;
struct BagEntry;
struct BatchGoods;
struct FormationRow;
struct FormationSkillRow;
struct EquipInfo;
struct FunctionRow;
struct HeroBaseInfo;
struct HeroFashionRow;
struct HeroFateRow;
struct HeroInfo;
struct HeroSkillRow;
struct TalismanAbilityRow;
struct TalismanInfo;
enum RuleType : int;
struct HeroFilter;
struct LocalTeams;
struct ResourceStack;
struct ResultInfo;
struct SoulHeroInfo;

class mxMainScene {
 public:
  // ---- The scene: it runs from entering the game until leaving it.
  void create();
  void free();
  bool isRunning() const { return running_; }
  void update(float dt);

  void showMain(int tab = EMainTab::City, int subTab = 0);
  bool isMainVisible() const;      // the main window is shown, covered or not
  bool isOnlyMainVisible() const;  // and nothing else is
  bool isAtHome() const;           // on its city tab
  void refreshCityHero();          // new heroes may walk there
  void hideAllWnd(const mxBaseWnd* keep = nullptr);
  void hideFriendWnd();
  void hideGuideWnd();

  // ---- Entering the game
  void showLoadingWnd();
  void showRoleCreateWnd();
  void onRoleReadyAck();   // the player's state has come
  void showFirstScreen();  // where he left off, with its tutorial or an offer
  void showServerNotice();

  // ---- Shared popups
  using Handler = std::function<void()>;
  // A title left out reads "OK" or "Cancel".
  void showMessageBoxWnd(const std::string& text, Handler confirm = {}, const std::string& title = {});
  void showMessageNewBoxWnd(const std::string& text, const std::string& hint, Handler yellow,
                            const std::string& yellowTitle = {}, Handler red = {}, const std::string& redTitle = {});
  void showUnDiamondBoxWnd(Handler yellow, Handler red = {});
  void showExitGameWnd();
  void showAwardWnd(const std::vector<Award>& awards, float after = 0);  // up to five, in passing, some seconds later
  void showAwardMuchWnd(const std::vector<Award>& awards);               // any number, to be taken
  void showAwardFoldWnd(const std::vector<Award>& awards);               // uncovered one by one
  void showOnlineAwardWnd(const std::vector<Award>& awards, const std::string& title = {});
  void showWsConnectWaitWnd();
  void showLockTipWnd(EFuncType func);
  void showUpgradeLockTipWnd();
  void showBuyCombatWnd(EBuyType mode, int bought, int most, int trialType = 0);  // today
  void showItemBatchWnd(EBatchType moneyKind, int wanted);
  void showItemBatchWnd(EBatchType kind, int most, const BatchGoods& goods);  // a time-limited shop finds its own most
  void showFightPowerUpWnd();                                                 // if it has risen
  void showInvestigationWnd();
  void showRuleWnd(RuleType page);  // gamecore/rule_types.h
  void showRuleStringWnd(const std::string& rules);
  void showRuleGemWnd();
  void showSkipWnd(Handler skip);
  void hideSkipWnd();

  // ---- Tips
  void showTextTip(const std::string& text, const Node* anchor = nullptr);
  void showAwardTip(int type, int id);
  void showHeroTip(const HeroBaseInfo& hero);
  void showTipHeroWnd(const HeroInfo& hero, bool own, double divisor = 1);  // his attributes are divided by that
  void showTipHeroSkillWnd(int heroTid);
  void showTipSkillWnd(int level, const HeroSkillRow& skill, int slot = 0);  // level 0: not learnt yet
  void showEquipTipsWnd(const EquipInfo& equip, int heroTid = 0, int slot = 0, bool withButtons = false);
  void showEquipFragTipsWnd(int equipTid);
  void showGemTipsWnd(int heroTid, const EquipInfo& equip, int holeIndex);  // no hero: the piece lies in the bag
  void showBuffTipWnd(int buffId);
  void showTalismanSkillTipWnd(const TalismanAbilityRow& ability, bool buffOnly = false);
  // Options from 1 to 4, in the order in which they were ticked; each stands for the quality one above it.
  void showTalismanNotifyWnd(std::function<void(const std::vector<int>&)> chosen);

  // ---- Where to get things. Heroes and equipment stand for their fragments.
  void showGetWayWnd(int type, int id, double needed = 0);
  void showHeroGetWay(int heroTid);
  void showGetWayFate(int heroTid);

  // ---- The player's settings
  void showSetWnd(int tab = ESetTab::Info);
  void showPlayerStyleWnd();
  void showActiveWnd(int itemId, bool isStyle = false);  // the frame or style of that item has just been unlocked
  void showChangeNameWnd();
  void showChangeTextWnd(const std::string& text, std::function<void(const std::string&)> changeText);
  void showPreviewWnd();
  void showAppCommentWnd();

  // ---- Functions that open. Nothing is shown of one that is never announced, or whose award has been taken.
  void showNewFuncWnd(const FunctionRow* func, bool isAutoShow = false);
  void showNewFuncListWnd();

  // ---- The battle window. It opens with `g_CombatSystem->startBattle` and closes with `finish`.
  void showCombat();
  void hideCombatUI();  // its controls and the heroes go, the ground stays: for the windows that show a result
  // The battle stands still while one of these is shown.
  void showCombatPause();
  void showCombatFocus();
  void showNewBossWnd(int heroTid);

  // ---- Heroes
  void showHeroDetailWnd(const HeroInfo& hero);
  void showHeroEquipSelectWnd(int heroTid, int slotType);
  void showHeroAttrDetailWnd(const HeroInfo& hero);
  void showHeroMowenAttrWnd(const HeroInfo& hero);  // what his inscriptions add
  void showHeroJinjieGrowWnd(const HeroInfo& hero);
  void showHeroFateupWnd(const HeroFateRow& fate, const HeroInfo& hero);
  void showArmsRelationWnd();  // a battle stands still meanwhile

  // ---- The bag
  void showBagWnd();
  void showBagItemDetailWnd(const BagEntry& entry);
  void showBagItemSellWnd(EResourceType type, int id);
  void showBagItemExpireTmWnd();
  // `chosen` hears of 0 when the player leaves without choosing.
  void showBagItemCountSelWnd(const Award& stack, std::function<void(int count, const Award& stack)> chosen);
  void showBagBoxOpenWnd(int boxId);
  void showComposeBoxWnd(int boxId);
  void showBagBoxPreViewWnd(int boxId, const std::vector<Award>& choices);
  void showFragComposeWnd(const ResourceStack& fragments, int kind);  // EEquipSlotType: Hero, or Bag for equipment

  // ---- Celebrations of what has just risen
  void showShowHeroJinjieWnd(int heroTid);
  void showHeroStarWnd(const HeroBaseInfo& hero);
  void showShowHeroFateWnd(int fateId);
  void showHeroSoulLevelUpWnd(const SoulHeroInfo& soul);
  void showShowTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation);
  void showVipLevelUpWnd(int levelBefore);

  // ---- Team setup
  // For the fight whose preview has come. The parameters of each mode: gamelogic/team/battle_modes.cpp.
  void showEmbattleNormal(int battleMode, long long param1 = 0, int param2 = 0);
  void showEmbattleReplay();  // for the same fight once more
  void showMultEditWnd();     // the saved teams
  void showMultEditLayoutWnd(int index);
  void showMultEditTechChangeWnd(int formationId, std::function<void(int formationId)> onChange);

  // ---- Formations
  void showTechWnd();
  void showTechChangeWnd();
  void showTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation);  // beside its next level
  void showTechTipWnd(const FormationSkillRow& skill);
  void showNewTechWnd(int formationId);

  // ---- Battles on the device
  void showCombatTrainWnd(const LocalTeams* teams = nullptr);  // without teams: as the last visit left it
  void showCombatTestWnd();
  void showHeroFilterWnd(const HeroFilter& filter, std::function<void(const HeroFilter&)> confirmed,
                         bool hideOther = false);

  // ---- After a battle
  void finishTalk();
  void showBalance();  // the victory or the defeat
  void showMirageBalance();
  void showGradeResult();
  void showBloodyBalance();
  void showBalanceWin();
  void showBalanceLose();
  void showBalanceDataWnd(bool ranked = false);  // ranked: the player's heroes by their scores
  void showComBalanceDataWnd(const ResultInfo& record);
  void showBossRecordWnd(const Json& recordList);
  void showWorldBossRebornWnd(const Json& fightReadyAckData, double damage);
  void showWorldBossBalance();
  void checkShowLevelUpWnd();

  // ---- The campaign
  void showForceLevelWnd(int chapter, int stage = 0);  // 0: the first stage that is still to be won
  void fightNextForceLevel();                          // as if the player had pressed "fight" there
  void showLevelWnd(int levelId);
  void showLevelSweepWnd(int levelId, const std::vector<std::vector<Award>>& sweeps);
  void showForceTargetWnd();
  void showNewForceChapterWnd(int chapter, Handler then);  // the first chapter has no banner: `then` runs at once

  // ---- The tavern
  void showBarWnd(int tab = EBarTab::Normal);
  void showBarGetItemWnd(const Award& drawn);
  void showBarGetTenWnd(const std::vector<Award>& drawn);
  void showBarHopeHeroWnd();
  void showBarMoneyWnd(int moneyType);
  void showBarPoolWnd(int tab);
  void showBarCountryWnd();

  // ---- What has just been received, shown off. `then` follows when the player has seen all of it.
  void showBarGetHeroCardWnd(const std::vector<Award>& heroes, Handler then = {});
  void showBarGetNewHeroWnd(const std::vector<Award>& heroes, Handler then = {});  // those that came as fragments
  void showNewEquipWnd(const std::vector<int>& equipTids, Handler then = {});

  // ---- Screens that some buttons and answers ask for and the game doesn't have: a line in the log is all.
  void noSuchScreen(const char* opener);
  void showShowFashionWnd(const HeroFashionRow&) { noSuchScreen("showShowFashionWnd"); }
  void showTalismanSelectWnd(int, int) { noSuchScreen("showTalismanSelectWnd"); }
  void showTalismanTipWnd(const TalismanInfo&, int, int) { noSuchScreen("showTalismanTipWnd"); }

 private:
  Ref<Node> scene_;
  bool running_ = false;
};

extern mxMainScene* const g_MainScene;
