// What partners lend, and how an awakened form is told from its hero.
#pragma once
#include <array>

class Node;
struct HeroFashionRow;
struct HeroInfo;

inline constexpr int kPartners = 3;

double partnerFactor(int masterTid, int slot);  // the share of his power that the partner in that slot lends
double partnerBonus(int masterTid, int slot, const HeroInfo& partner);

using FormSkills = std::array<int, 5>;
FormSkills skillsOf(const HeroFashionRow& form);
// <hero_caption/>, or any "lbName" beside a "rarity": of the form, or of its hero without it.
void showFormName(Node& plate, const HeroFashionRow& form, bool awakened);
