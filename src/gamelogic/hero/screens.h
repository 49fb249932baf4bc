// The screens of the heroes, and the choice among them.
#pragma once
#include <functional>

struct HeroBaseInfo;
struct HeroFateRow;
struct HeroFilter;
struct HeroInfo;

void showHeroDetailWnd(const HeroInfo& hero);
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
