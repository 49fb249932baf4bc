// One place of a hero's equipment, <tb_equipslot/> in a layout: what he wears there, and marks for what could be done.
#pragma once
#include <functional>

#include "gamecore/player/goods.h"

class Node;

constexpr int kTalismanSlot = EEquipType::Magic + 1;
bool showsTalismanSlot();

class mxHeroEquipSlot {
 public:
  // In the hero's window a touch opens the piece's tip or the picker. A window that shows one piece gives `choose`: it
  // gets the piece that was touched, and nothing invites the player to change it.
  mxHeroEquipSlot(Node& node, int type, std::function<void(const EquipInfo&)> choose = {});

  // Without a hero, the slot of its type shows `equip`.
  void refresh(const HeroInfo* hero, const EquipInfo* equip = nullptr);

 private:
  struct Marks {
    bool point = false, upgrade = false, compose = false, plus = false, glow = false;
  };
  void refreshTalisman(const HeroInfo* hero);
  Marks marksOfWorn(const HeroInfo& hero, const EquipInfo& equip) const;
  Marks marksOfEmpty(const HeroInfo& hero) const;
  // Level 0: the place is empty.
  void show(const HeroInfo* hero, int level, const Marks& marks);
  void onEmptyTouched(int heroTid) const;

  Node& node_;
  const int type_;
  const std::function<void(const EquipInfo&)> choose_;
  int lastHero_ = 0, lastLevel_ = 0;
};
