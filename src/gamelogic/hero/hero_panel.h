// The panels of the hero's window. Each is made once, on its part of the layout. The window hands the hero to the one
// that is seen, whenever he or anything else has changed: panels listen to no events.
#pragma once
#include <array>
#include <memory>

#include "engine/button.h"
#include "gamebase/award.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/goods.h"

// What panels may ask of their window.
class HeroHost {
 public:
  virtual void speak() = 0;  // the hero introduces himself
  virtual void setHeroDetailTabMoney() = 0;

 protected:
  ~HeroHost() = default;
};

class HeroPanel {
 public:
  HeroPanel(Node& layer, HeroHost& host) : layer(layer), host_(host) {}
  HeroPanel(const HeroPanel&) = delete;
  virtual ~HeroPanel() = default;

  void refresh(const HeroInfo& hero);      // one without a record leaves it as it was
  virtual int money() const { return 0; }  // what is spent here besides diamonds

  Node& layer;

 protected:
  virtual void draw() = 0;
  // A tap does nothing as long as no hero is shown.
  Button& button(std::string_view name, std::function<void()> onTap);
  const HeroBaseInfo& base() const { return hero_.HeroBaseInfo; }

  HeroHost& host_;
  HeroInfo hero_;
  const HeroRow* row_ = nullptr;
};

using HeroPanelPtr = std::unique_ptr<HeroPanel>;
HeroPanelPtr createHeroDetailAttrPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailLevelPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailEquipPanel(Node& layer, Node& slots, HeroHost& host);
HeroPanelPtr createHeroDetailGrowPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailMowenPanel(Node& layer, HeroHost& host);
// Those of the growth panel
HeroPanelPtr createHeroDetailJinjiePanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailStarupPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroFateDetailPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailSkillPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailXiliangPanel(Node& layer, HeroHost& host);
HeroPanelPtr createHeroDetailAwakePanel(Node& layer, HeroHost& host);

// The hero's record; without one, a line in the log.
const HeroRow* heroRowOf(int heroTid);
// Strength, intelligence and vitality in a <main_attrs/>, each with what it gains.
void showMainAttrs(Node& box, const HeroInfo& hero, const std::array<std::string, 3>& gains);
void showMainAttrs(Node& box, const HeroInfo& hero, double share);  // "+8%" for all, if that is a rise
