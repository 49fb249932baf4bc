#include "gamelogic/combat/field/hero_figure.h"

HeroFigure::HeroFigure(const mxHero& hero) : hero(hero), anim_(add(make<mxUIAnimation>())) {
  position = hero.position;
  anim_.refreshAvatarId(hero.avatarId());
  anim_.scale = {towardsEnemy(hero.forceType) * getAnimScale(), getAnimScale()};
}

void HeroFigure::goTo(Vec2 to, float time) {
  stopActions();
  if (time > 0)
    run(moveTo(time, to));
  else
    position = to;
}

void HeroFigure::play(std::string_view name, std::string_view next, float into) {
  if (next.empty() || next == name)
    anim_.setAnimation(name, next.empty());
  else
    anim_.playAnimationOnce(name, next);
  anim_.setStartTime(into);
}
