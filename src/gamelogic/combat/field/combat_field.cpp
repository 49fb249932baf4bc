#include "gamelogic/combat/field/combat_field.h"

#include "gamebase/screen_fit.h"

CombatField::CombatField()
    : Node({mxLayout::DESIGN_WIDTH, mxLayout::DESIGN_HEIGHT}),
      scene_(mxCombatScene::create(*this)),
      cast_(scene_.add(make<Node>())) {}

HeroFigure* CombatField::figureOf(const mxHero& hero) const {
  const auto found = std::ranges::find(figures_, &hero, [](const auto& figure) { return &figure->hero; });
  return found == figures_.end() ? nullptr : found->get();
}

Vec2 CombatField::getFocusPos(const mxHero& hero) const {
  const HeroFigure* figure = figureOf(hero);
  return figure ? figure->getFocusPos() : hero.position;
}

void CombatField::showEnergyBubble(Vec2, double) {}

void CombatField::begins(const Battle&) {
  CombatField::ends();
  cast_.visible = true;
}

void CombatField::ends() {
  cast_.removeChildren();
  figures_.clear();
}

void CombatField::heroJoined(const mxHero& hero) {
  cast_.addChild(figures_.emplace_back(make<HeroFigure>(hero)), getHeroZOrder(hero.forceType, hero.slot()));
}

void CombatField::heroLeft(const mxHero& hero) {
  HeroFigure* figure = figureOf(hero);
  if (!figure) return;
  figure->remove();
  std::erase(figures_, figure);
}

void CombatField::heroMoves(const mxHero& hero, Vec2 to, Ticks time) {
  if (HeroFigure* figure = figureOf(hero)) figure->goTo(to, seconds(time));
}

void CombatField::heroPaused(const mxHero& hero, bool paused) {
  if (HeroFigure* figure = figureOf(hero)) figure->pace = paused ? 0 : 1;
}

void CombatField::sequence(const mxHero& hero, std::string_view name, std::string_view next, Ticks into) {
  if (HeroFigure* figure = figureOf(hero)) figure->play(name, next, seconds(into));
}
