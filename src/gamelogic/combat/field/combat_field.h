// The battlefield as it is seen: the ground, the heroes, and all that flies, floats and flashes between them. It shows
// what a battle tells it and decides nothing.
//
// It is as large as the design, and the battle's places are its own. All of it runs on the engine's clock, at 3000
// ticks to the second; a `pace` of 0 stops everything.
#pragma once
#include "gamecore/combat/battle_view.h"
#include "gamecore/combat_scene.h"
#include "gamelogic/combat/field/hero_figure.h"

class CombatField : public Node, public BattleView {
 public:
  CombatField();

  void load(int sceneId) { scene_.load(sceneId); }
  // Leaves the bare ground, until the next battle begins.
  void hideHeros() { cast_.visible = false; }
  // Nothing for a hero that is not on the field.
  HeroFigure* figureOf(const mxHero& hero) const;
  // The middle of its body, where marks and rings belong.
  Vec2 getFocusPos(const mxHero& hero) const;
  // A green number that rises from where an energy ball was taken.
  void showEnergyBubble(Vec2 at, double energy);

  void begins(const Battle& battle) override;
  void ends() override;
  void heroJoined(const mxHero& hero) override;
  void heroLeft(const mxHero& hero) override;
  void heroMoves(const mxHero& hero, Vec2 to, Ticks time) override;
  void heroPaused(const mxHero& hero, bool paused) override;
  void sequence(const mxHero& hero, std::string_view name, std::string_view next, Ticks into) override;

 private:
  mxCombatScene& scene_;
  Node& cast_;
  std::vector<Ref<HeroFigure>> figures_;
};
