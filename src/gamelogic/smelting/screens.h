// The screens of smelting.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamebase/award.h"

void showDecomposeList();

void showHeroResetWnd();
void showHeroSelectWnd(std::function<void(int heroTid)> chosen);

inline constexpr size_t MAX_MAT_NUM_HERO = 5;  // kinds of fragments in one smelting
using OnFragments = std::function<void(const std::vector<Award>& fragments)>;
void showHeroSmeltWnd();
void showDecomposeHeroSelWnd(const std::vector<Award>& sofar, OnFragments chosen);
void showDecomposeHeroSetWnd(OnFragments chosen);
// The bag's own choice of a count, beginning at all of them.
void showDecomposeHeroCountSelWnd(const Award& stack, std::function<void(const Award& stack, int count)> chosen);

struct SmeltChoice {
  std::vector<std::string> equipIds;
  std::vector<Award> fragments;
  bool empty() const { return equipIds.empty() && fragments.empty(); }
};
void showEuipSmeltWnd();
void showDecomposeEquipSetWnd(bool ofFragments, std::function<void(const SmeltChoice&)> chosen);
void showDecomposeEquipGetWnd(const SmeltChoice& choice);
