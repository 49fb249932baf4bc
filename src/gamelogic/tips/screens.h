// Tips: what a thing is, beside it.
#pragma once
#include <functional>
#include <string>
#include <vector>

struct EquipInfo;
struct HeroBaseInfo;
struct HeroInfo;
struct HeroSkillRow;
class Node;
struct TalismanAbilityRow;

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
