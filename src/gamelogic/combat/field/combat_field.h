// The battlefield as it is seen: the ground, the heroes, and all that flies, floats and flashes between them. It shows
// what a battle tells it and decides nothing.
//
// It is as large as the design, and shows the battle's places spread out (field_places.h). All of it runs on the
// engine's clock, at 3000 ticks to the second; a `pace` of 0 stops everything.
#pragma once
#include <map>

#include "gamecore/combat_scene.h"
#include "gamelogic/combat/field/bubbles.h"
#include "gamelogic/combat/field/camera_shake.h"
#include "gamelogic/combat/field/effects.h"
#include "gamelogic/combat/field/field_time.h"

class SkillRibbon;

class CombatField : public Node, public BattleView {
 public:
  CombatField();

  void load(int sceneId) { scene_.load(sceneId); }
  // Big skills are announced in front of what covers the field.
  void showRibbonIn(Node& layer);
  // Leaves the bare ground, until the next battle begins.
  void hideHeros();
  // Nothing for a hero that is not on the field.
  HeroFigure* figureOf(const mxHero& hero) const;
  // The middle of its body, where marks and rings belong.
  Vec2 getFocusPos(const mxHero& hero) const;
  // A green number that rises from where an energy ball was taken.
  void showEnergyBubble(Vec2 at, double energy) { bubbles_.showEnergyBubble(at, energy); }

  void update(float seconds) override;

  void begins(const Battle& battle) override;
  void ends() override;
  void heroJoined(const mxHero& hero) override;
  void heroLeft(const mxHero& hero) override;
  void heroState(const mxHero& hero, HeroState state) override;
  void heroMoves(const mxHero& hero, Vec2 to, Ticks time) override;
  void heroPaused(const mxHero& hero, bool paused) override;
  void sequence(const mxHero& hero, std::string_view name, std::string_view next, Ticks into) override;
  void blows(const mxHero& hero, std::span<const Ticks> times) override;
  void skillStarted(const mxHero& hero, const Skill& skill) override;
  void skillIcon(const mxHero& hero, int skillId, Ticks delay) override;
  void hpChanged(const mxHero& hero, const mxHero* by, double value, ECombatBubble kind, Floating floating) override;
  void mpChanged(const mxHero& hero, double value, bool shown) override;
  void bubble(const mxHero& hero, ECombatBubble kind, Ticks delay) override;
  void mowen(const mxHero& hero, int buffId) override;
  void effect(const mxHero& hero, int effectId, Ticks delay) override;
  void bomb(const mxHero& by, ForceType faces, Vec2 at, int effectId, Ticks delay) override;
  void missile(const mxHero& from, const mxHero& to, int effectId, EPathType path, Ticks flight) override;
  void missileToPoint(const mxHero& from, Vec2 to, int effectId, EPathType path, Ticks flight) override;
  void dim(const mxHero* attacker) override;
  void dimLegend(bool on) override { legendDims_ = on; }
  void lifted(const mxHero& hero) override;
  void stone(ForceType side, int slot, EQiziType type, bool set) override;
  void shake() override { shake_.shake(); }
  void sound(std::string_view path) override;

 private:
  HeroFigure::Light lightOn(const mxHero& hero) const;
  int orderOf(ForceType side) const;
  void showBlow(HeroFigure& struck, HeroFigure& striker, ECombatBubble kind);

  // From the back to the front. All but the ribbon shake.
  mxCombatScene& scene_;
  Node &cast_, &ground_;
  ColorLayer& dark_;
  Node &overlays_, &bars_;
  mxCombatBubble& bubbles_;
  SkillRibbon& ribbon_;

  mxCameraShake& shake_;
  mxEffectSystem effects_{cast_};
  std::vector<Ref<HeroFigure>> figures_;
  std::map<std::pair<ForceType, int>, Ref<mxUIAnimation>> stones_;  // by side and slot

  // The field is dimmed behind all heroes for a legend, and behind an attacker and its targets for a big skill.
  const mxHero* dimmedFor_ = nullptr;
  std::vector<const mxHero*> lifted_;
  bool legendDims_ = false;
};
