// Popups for every feature. The commonest are asked for by the model too: gamecore/main_scene.h.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/log.h"
#include "gamebase/award.h"
#include "gamebase/types.h"
#include "gamecore/goods/batch_goods.h"

ENUM(EBuyType, E_Pata = 1, E_Trial, E_Bgz, E_LegionBoss, E_FriendsBoss, E_WorldBoss, E_Minemelee, E_Bloody, E_Arena,
     E_Grade);

class mxBaseWnd;
struct ActSkillInfo;
struct BatchGoods;
struct FormationRow;
struct HeroFashionRow;
struct SoulHeroInfo;

// ---- Shared popups
mxBaseWnd& showMessageNewBoxWnd(const std::string& text, const std::string& hint, std::function<void()> yellow,
                                const std::string& yellowTitle = {}, std::function<void()> red = {},
                                const std::string& redTitle = {});
void showUnDiamondBoxWnd(std::function<void()> yellow, std::function<void()> red = {});
void showExitGameWnd();
void showAwardFoldWnd(const std::vector<Award>& awards);  // uncovered one by one
void showOnlineAwardWnd(const std::vector<Award>& awards, const std::string& title = {});
// Runs when the player has seen what he has just been given and raised to; at once if that is nothing.
void afterAwards(std::function<void()> then);
void showWsConnectWaitWnd();
void showUpgradeLockTipWnd();
void showBuyCombatWnd(EBuyType mode, int trialType = 0);
void showItemBatchWnd(EBatchType moneyKind, int wanted);
void showItemBatchWnd(EBatchType kind, const BatchGoods& goods);
void showInvestigationWnd();

// ---- Celebrations of what has just risen
void showHeroSoulLevelUpWnd(const SoulHeroInfo& soul);
void showShowTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation);

// ---- Screens that some buttons and answers ask for and the game doesn't have: a line in the log is all.
inline void noSuchScreen(const char* opener) { echo("no such screen: " + std::string(opener)); }
inline void showShowFashionWnd(const HeroFashionRow&) { noSuchScreen("showShowFashionWnd"); }
