// The effects of the hero-effect table on the field: at a hero, at a point, or in flight.
#pragma once
#include "gamecore/hero/look_tables.h"
#include "gamelogic/combat/field/hero_figure.h"

// The way of a missile. An arc is that of a throw at 45 degrees; straight up or down it is a line.
struct MissilePath {
  Vec2 from, to;
  EPathType type = EPathType::Line;
  Vec2 at(float share) const;
};

class mxEffectSystem {
 public:
  explicit mxEffectSystem(Node& field) : field_(field) {}

  // An effect that has only just begun at this hero, or loops there, does not come a second time.
  void createInstantEffect(HeroFigure& at, int effectId, float delay = 0);
  void createBombEffect(HeroFigure& by, ForceType side, Vec2 at, int effectId, float delay);
  void createMissileEffect(HeroFigure& from, Vec2 to, int effectId, EPathType type, float flight);

  void update(float seconds);
  void removeByHero(const HeroFigure& figure);

 private:
  enum class Sort { Instant, Bomb, Missile };
  struct Effect {
    Sort sort;
    HeroFigure* figure;
    const HeroEffectRow* row;
    Ref<Skeleton> drawing;
    float age, duration = 0;  // the age is below 0 while it waits
    bool started = false;
    MissilePath path{};
  };
  Effect* create(Sort sort, HeroFigure& figure, int effectId, ForceType struck, float delay);
  void start(Effect& effect);
  void step(Effect& effect, float seconds);

  Node& field_;
  std::vector<Effect> effects_;
};
