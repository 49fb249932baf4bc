// The screens of the game. Whoever wants one shown asks here; no screen knows another, and the player's model knows
// none of them.
//
//   g_MainScene->showLockTipWnd(EFuncType::Arena);
//
// An opener is declared here and written beside its window, usually in one line:
//
//   void mxMainScene::showLockTipWnd(EFuncType func) { openWnd<qnLockTipWnd>(func); }
#pragma once
#include <functional>
#include <string>
#include <type_traits>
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
struct HeroFateRow;
struct HeroInfo;
struct HeroSkillRow;
struct TalismanAbilityRow;
enum RuleType : int;
struct HeroFilter;
struct LocalTeams;
struct ResourceStack;
struct ResultInfo;
struct SoulHeroInfo;

// Awards show so many seconds later: an animation of the answer that brings them goes first.
inline float g_AwardShowDelayTime = 0;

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
  void hideGuideTipWnd();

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
  void showAwardWnd(const std::vector<Award>& awards);      // up to five, in passing
  void showAwardMuchWnd(const std::vector<Award>& awards);  // any number, to be taken
  void showAwardFoldWnd(const std::vector<Award>& awards);  // uncovered one by one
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
  void showBagBoxPreViewWnd(const std::vector<Award>& choices, long long boxesOwned);
  void showFragComposeWnd(const ResourceStack& fragments, int kind);  // EEquipSlotType: Hero, or Bag for equipment

  // ---- Celebrations of what has just risen
  void showShowHeroJinjieWnd(int heroTid);
  void showHeroStarWnd(const HeroBaseInfo& hero);
  void showShowHeroFateWnd();  // of the fate last asked for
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
  void showNewTechWnd();  // of the formation last activated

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
  void checkShowLevelUpWnd();

  // ---- The campaign
  void showForceLevelWnd(int chapter, int stage = 0);  // 0: the first stage that is still to be won
  void fightNextForceLevel();                          // as if the player had pressed "fight" there
  void showLevelWnd(int levelId);
  void showLevelSweepWnd(const std::vector<std::vector<Award>>& sweeps);
  void showForceTargetWnd();
  void showNewForceChapterWnd(int chapter, Handler then);  // the first chapter has no banner, and nothing follows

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

  // ---- Screens still to be built: they log their name and show the lock tip. Who builds one takes it out here and
  // declares it above.
  void screenToCome(const char* opener);
  void showToComeTipWnd();
  void showNoviceRechargeWnd(int /*tab*/ = 1, bool atEntry = false) {
    if (!atEntry) screenToCome("showNoviceRechargeWnd");
  }
#define TO_COME(opener)              \
  template <class... Args>           \
  void opener(const Args&... args) { \
    screenToCome(#opener);           \
    (goOn(args), ...);               \
  }
  // clang-format off
  // Battle
  // Where the buttons of a victory or a defeat lead: as if the player had pressed "fight" in the window of that mode
  TO_COME(fightNextEliteLevel) TO_COME(fightIdleBoss)
  // Login, accounts, settings
  TO_COME(showTransSelWnd) TO_COME(showAccountAwardWnd) TO_COME(showSubjectWnd)
  // Main window and information popups
  TO_COME(showTipPlayerWnd)
  TO_COME(showMowenTipsWnd)
  TO_COME(showShowHeroAwakeWnd)
  TO_COME(showBgzPassWnd)
  // Team setup
  TO_COME(showTechDetailWnd)
  // Heroes
  TO_COME(showMijiWnd) TO_COME(showHeroSoulList) TO_COME(showHeroSoulDetailWnd) TO_COME(showHeroIntroduceWnd)
  TO_COME(showHeroIntroduceScoreWnd) TO_COME(showHeroResetWnd) TO_COME(showHeroSelectWnd)
  TO_COME(showHeroAttrWnd)
  TO_COME(showHeroArtWnd) TO_COME(showHeroAwakeWnd) TO_COME(showHeroAwakeVSWnd)
  TO_COME(showHeroAwakeSelectWnd) TO_COME(showHeroGemWnd)
  TO_COME(showMowenChangeWnd) TO_COME(showMowenFilterWnd) TO_COME(showMowenCompareWnd)
  TO_COME(showMowenDecomposeWnd) TO_COME(showMowenSuitWnd) TO_COME(showMowenSuitFilterWnd)
  // Campaign and other fights against the game
  TO_COME(showWorldBossWnd)
  TO_COME(showWorldBossRebornWnd) TO_COME(showWorldBossBalance) TO_COME(showWorldBossRankWnd)
  TO_COME(showWorldBossSweepWnd) TO_COME(showEliteSweepWnd)
  TO_COME(showForceEliteWnd) TO_COME(showPataWnd)
  TO_COME(showTrialWnd) TO_COME(showTrialDetailWnd) TO_COME(showTrialBossWnd) TO_COME(showTrialBossDetailWnd)
  TO_COME(showTrialBossLevelWnd) TO_COME(showMirageWnd) TO_COME(showMirageFormationWnd) TO_COME(showMirageBuffWnd)
  TO_COME(showMirageHeroWnd) TO_COME(showMirageAltarWnd) TO_COME(showMirageBarrackWnd) TO_COME(showMirageEmbattleWnd)
  TO_COME(showMirageWinWnd) TO_COME(showMirageLoseWnd)
  // Equipment, bag, artifacts
  TO_COME(showBagTalismanInfoWnd) TO_COME(showBagTalismanUpWnd)
  TO_COME(showDecomposeList) TO_COME(showHeroSmeltWnd) TO_COME(showDecomposeHeroSetWnd)
  TO_COME(showDecomposeHeroSelWnd) TO_COME(showDecomposeHeroCountSelWnd) TO_COME(showEuipSmeltWnd)
  TO_COME(showDecomposeEquipSetWnd) TO_COME(showDecomposeEquipGetWnd) TO_COME(showGemsSelect)
  TO_COME(showEquipDetailWnd) TO_COME(showEquipAutoStarWnd) TO_COME(showEquipAutoGemWnd) TO_COME(showEquipAutoSelWnd)
  TO_COME(showComposeWnd) TO_COME(showGemComposeWnd) TO_COME(showGemComSelectWnd)
  TO_COME(showGemPreviewWnd) TO_COME(showArtifactFateWnd) TO_COME(showArtifactFateUpWnd) TO_COME(showArtifactUpWnd)
  // Idle fights
  TO_COME(showIdleForceWnd) TO_COME(showIdleFriend) TO_COME(showFirstAwardWnd) TO_COME(showIdleAwardWnd)
  TO_COME(showIdleFastWnd) TO_COME(showIdleFastAwardWnd) TO_COME(showIdlePreviewWnd) TO_COME(showTrialBossPreviewWnd)
  // Tutorial
  TO_COME(showGuideWnd) TO_COME(showGuideTipWnd) TO_COME(showGuideLabelWnd) TO_COME(showGuideTalkWnd)
  // Tavern, shops, VIP
  TO_COME(showWaitMomentWnd) TO_COME(showCodeWnd) TO_COME(showShopWnd) TO_COME(showShopBuyConfirm)
  TO_COME(showShopTargetWnd) TO_COME(showGiftFirstRechargeWnd) TO_COME(showGoldenTouch) TO_COME(showVipRuleWnd)
  TO_COME(showBarScoreWnd)
  TO_COME(showVipWnd) TO_COME(showGrowthGiftWnd)
  TO_COME(showSubscribeSubWnd) TO_COME(showVipRefundWnd)
  // Arena and contests
  TO_COME(showArenaListWnd) TO_COME(showArenaWnd) TO_COME(showArenaRankAwardWnd) TO_COME(showArenaHistoryBestWnd)
  TO_COME(showArenaRankUp) TO_COME(showArenaRecordWnd) TO_COME(showBgzWnd) TO_COME(showBgzXiansuoWnd)
  TO_COME(showBgzPreviewWnd) TO_COME(showBloodyEnterWnd) TO_COME(showBloodyMainWnd) TO_COME(showBloodyConfirmWnd)
  TO_COME(showBloodyEffectWnd) TO_COME(showBloodyWinWnd) TO_COME(showBloodyLoseWnd)
  TO_COME(showBloodyBalanceWnd) TO_COME(showBloodyRuleWnd) TO_COME(showBloodyRankWnd) TO_COME(showBloodyRankAwardWnd)
  TO_COME(showBloodyInfoWnd) TO_COME(showGradeSubjectWnd) TO_COME(showGradeWnd) TO_COME(showGradeFormationWnd)
  TO_COME(showGradeFirstWnd) TO_COME(showGradeMatchWnd) TO_COME(showGradeBuffWnd)
  TO_COME(showGradeWin) TO_COME(showGradeLose) TO_COME(showGradeChangeWnd) TO_COME(showGradeChangeBigWnd)
  TO_COME(showGradeHistoryWnd) TO_COME(showGradeLogWnd) TO_COME(showGradeAwardWnd)
  // Tasks, passes, seasons
  TO_COME(showPeerageAwardWnd) TO_COME(showPeerageUpShowWnd) TO_COME(showOverlordSubjectWnd)
  TO_COME(showOverlordRankWnd) TO_COME(showOverlordScoreWnd) TO_COME(showOverlordActiveWnd)
  TO_COME(showOverlordLevelUpWnd) TO_COME(showNoviceTask7Wnd) TO_COME(showNoviceTask14Wnd) TO_COME(showLoginAwardWnd)
  TO_COME(showUpgradeWnd) TO_COME(showUpgradeActiveWnd) TO_COME(showSeasonWnd)
  TO_COME(showSeasonGiftWnd) TO_COME(showSeasonScoreWnd)
  // Guild
  TO_COME(showLegionNoWnd) TO_COME(showLegionCreateWnd) TO_COME(showLegionJoinCdClearWnd) TO_COME(showLegionSceneWnd)
  TO_COME(showLegionAuthorityWnd) TO_COME(showLegionTipWnd) TO_COME(showLegionChangeWnd) TO_COME(showLegionDonateWnd)
  TO_COME(showLegionLimitSetWnd) TO_COME(showLegionManage) TO_COME(showLegionRolling) TO_COME(showLegionDinner)
  TO_COME(showLegionBossWnd) TO_COME(showLegionBossBuff) TO_COME(showLegionBossRank) TO_COME(showLegionBossAward)
  TO_COME(showLegionMemberWnd) TO_COME(showLegionMenuWnd) TO_COME(showLegionApplyWnd) TO_COME(showLegionSignChangeWnd)
  // Chat, friends, mail, ranks
  TO_COME(showRankWnd) TO_COME(showRankListWnd) TO_COME(showRankAwardWnd) TO_COME(showMailWnd)
  TO_COME(showMailDetailWnd) TO_COME(showFriendWnd) TO_COME(showCommonTransWnd)
  TO_COME(showChatRuleWnd) TO_COME(showChat) TO_COME(showChatFaceWnd) TO_COME(showChatBarInfoWnd)
  TO_COME(showChatHeroCommentInfoWnd) TO_COME(showChatHole5InfoWnd) TO_COME(showChatFormationInfoWnd)
  // Live events
  TO_COME(showHolidayTaskWnd) TO_COME(showHolidayTaskActiveWnd) TO_COME(showActivitySignWnd)
  TO_COME(showActivityLuckyDiamondWnd) TO_COME(showActivityTiliWnd) TO_COME(showOperateWnd)
  TO_COME(showOperateCollectHeroWnd) TO_COME(showOperateConsumDailySumWnd) TO_COME(showOperateConsumSumWnd)
  TO_COME(showOperateLoginSumWnd) TO_COME(showOperateBarDrawWnd) TO_COME(showOperateExchangeWnd)
  TO_COME(showOperateJiZiWnd) TO_COME(showOperateJiZiRuleWnd) TO_COME(showCipherBoxAwardWnd)
  TO_COME(showOperateArtVoteWnd) TO_COME(showOperateArtVoteReviewWnd) TO_COME(showOperateRechargeDailyWnd)
  TO_COME(showOperateRechargeDailySingleWnd) TO_COME(showOperateRechargeDailySumWnd)
  TO_COME(showOperateRechargeSingleWnd) TO_COME(showOperateRechargeSumWnd) TO_COME(showOperateTimeShopWnd)
  TO_COME(showOperateResourceExchangeWnd) TO_COME(showOperateLimitHeroWnd) TO_COME(showOperateDoubleDropWnd)
  TO_COME(showOperateSuperCardWnd) TO_COME(showOperateDailyActiveWnd) TO_COME(showOperateCipherBoxWnd)
  TO_COME(showOperateRedBagWnd) TO_COME(showOperateScratchWnd) TO_COME(showOperateVipHeroWnd)
  TO_COME(showVipHeroAwardWnd) TO_COME(showOperateTimeCatcherWnd) TO_COME(showTimeCatcherAwardWnd)
  TO_COME(showOperatePrayLanternWnd) TO_COME(showPrayLanternWnd) TO_COME(showPrayLanternPreviewWnd)
  TO_COME(showFusionEnterWnd) TO_COME(showFusionWnd) TO_COME(showFusionRankWnd) TO_COME(showFusionAwardWnd)
  TO_COME(showEndlessMineWnd) TO_COME(showEndlessMineTargeWnd) TO_COME(showEndlessMineExchangeWnd)
  // World map
  TO_COME(showWorldMapWnd) TO_COME(showWorldMainWnd) TO_COME(showWorldWoodlandWnd) TO_COME(showWorldFarmWnd)
  TO_COME(showWorldSmithyWnd) TO_COME(showWorldSmithyUpWnd) TO_COME(showWorldSmithyCastWnd)
  TO_COME(showWorldSmithyCraftListWnd) TO_COME(showWorldSmithytCraftActiveWnd) TO_COME(showWorldEventAskWnd)
  TO_COME(showWorldEventRollingWnd)
  // Without callers so far
  TO_COME(showHeroChuanGWnd) TO_COME(showEquipInheritSelWnd) TO_COME(showLegionTipsInfoWnd)
#undef TO_COME

  // ---- Screens that some buttons and answers ask for and the game doesn't have: a line in the log is all.
  void noSuchScreen(const char* opener);
#define NO_SCREEN(opener) template <class... Args> void opener(const Args&...) { noSuchScreen(#opener); }
  NO_SCREEN(showBalanceAck) NO_SCREEN(showBuffListWnd) NO_SCREEN(showFormationWnd) NO_SCREEN(showGodListWnd)
  NO_SCREEN(showShowFashionWnd) NO_SCREEN(showTalismanSelectWnd) NO_SCREEN(showTalismanTipWnd)
#undef NO_SCREEN

 private:
  // What was to follow a screen follows at once.
  template <class Arg>
  static void goOn(const Arg& arg) {
    if constexpr (std::is_invocable_v<Arg>) arg();
  }
  // clang-format on

  Ref<Node> scene_;
  bool running_ = false, wasGuideShown_ = false;
};

extern mxMainScene* const g_MainScene;
