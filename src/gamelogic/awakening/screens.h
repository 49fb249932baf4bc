// The screens of awakening.
#pragma once
#include <functional>
#include <vector>

struct HeroFashionRow;

void showHeroAwakeWnd();
void showHeroAwakeVSWnd(int fashionId);
// A partner for that hero's slot, which is also the type that the partner must be of.
void showHeroAwakeSelectWnd(int heroTid, int slot, std::function<void(int partnerTid)> chosen);

enum class Awakening { Begun = 1, Ended };
void showShowHeroAwakeWnd(Awakening mode, const HeroFashionRow& form, const std::vector<int>& partners);
