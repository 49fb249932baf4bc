// The base of the popups in which the player picks one of his heroes. They close when any hero changes.
#pragma once
#include "gamebase/base_wnd.h"

struct HeroInfo;

class HeroPickWnd : public mxBaseWnd {
 public:
  static constexpr WndTraits traits{.layout = "heroSelectwnd", .keep = ERetainLevel::Lv2, .popIn = true};
  using OnHero = std::function<void(int heroTid)>;

 protected:
  HeroPickWnd(std::string winName, const WndTraits& own);
  void offer(const std::vector<const HeroInfo*>& heroes, OnHero chosen);
};
