// The effects of the hero-effect table in an idle scene: the flash of a hit, the light of a charge.
#pragma once
#include <vector>

#include "engine/skeleton.h"

class qnIdleHero;

// Above all fighters stand effects, then numbers.
inline constexpr int kIdleAboveAll = 2'000'000, kIdleNumbersZ = kIdleAboveAll + 1;

class qnIdleEffectSystem {
 public:
  explicit qnIdleEffectSystem(Node& field) : field_(field) {}

  // Nothing for 0, or when there is no such drawing. One that loops stays until it is removed.
  Node* createInstantEffect(const qnIdleHero& hero, int effectId, float scale = 1);
  void update(float seconds);
  void removeByHero(const qnIdleHero& hero);
  void removeByEffectId(const qnIdleHero& hero, int effectId);

 private:
  struct Effect {
    int id, heroGid;
    float timeLeft;
    Ref<Skeleton> drawing;
  };
  template <class Test>
  void drop(Test test);

  Node& field_;
  std::vector<Effect> effectList_;
};
