// The screens of the heroes, and the choice among them.
#pragma once
#include <functional>

#include "gamebase/enum.h"

struct HeroBaseInfo;
struct HeroFateRow;
struct HeroFilter;
struct HeroInfo;

ENUM(EHeroDetailTab, Level = 1, Equip, Grow, Mowen);
void showHeroDetailWnd(const HeroInfo& hero, int tab = 0);  // 0: the one that was open last
void showHeroEquipSelectWnd(int heroTid, int slotType);
void showHeroAttrDetailWnd(const HeroInfo& hero);
void showHeroMowenAttrWnd(const HeroInfo& hero);  // what his inscriptions add
void showHeroJinjieGrowWnd(const HeroInfo& hero);
void showHeroFateupWnd(const HeroFateRow& fate, const HeroInfo& hero);
void showArmsRelationWnd();  // a battle stands still meanwhile

// ---- Celebrations of what has just risen
void showShowHeroJinjieWnd(int heroTid);
void showHeroStarWnd(const HeroBaseInfo& hero);
void showShowHeroFateWnd(int fateId);

void showHeroFilterWnd(const HeroFilter& filter, std::function<void(const HeroFilter&)> confirmed,
                       bool hideOther = false);
