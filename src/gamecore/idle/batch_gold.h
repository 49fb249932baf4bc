// Flying coins, and the stars that they trail. They are values, not nodes: where one is follows from its age, and all
// of them are drawn in one go. Places are in this node's space.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/node.h"
#include "engine/pictures.h"
#include "engine/random.h"

class qnBatchGold : public Node {
 public:
  qnBatchGold();

  // A hundred, from around the chest straight to the icon.
  void emitGold(Vec2 chest, Vec2 icon, std::function<void()> onArrival);
  // They fall from `top`, lie about on the ground for a moment and fly to `goal`.
  enum class Haul { Unseen, Soldier, Boss, Sweep };
  void emitFallGold(Haul haul, Vec2 top, Vec2 ground, Vec2 goal);

  void update(float seconds) override;  // its scene calls it
  size_t coinCount() const { return coins_.size(); }

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  struct Fall {
    Vec2 top;
    float height, side, rest;
  };
  struct Coin {
    float age;  // below 0 while it waits its turn
    float turn;
    Vec2 start, control1, control2, end;  // of its flight
    std::optional<Fall> fall{};           // before that; those without trail stars
    int stars = 0;

    float takeOff() const;
    float lifetime() const;
    Vec2 place() const;
  };
  struct Star {
    Vec2 start, drift;
    float age = 0;
  };

  float between(int low, int high) { return float(random_.range(low, high)); }
  Coin& launch(int number, Vec2 start, Vec2 end, int swerve, int lowest, int highest);
  float landingOffset();
  void trail(Coin& coin);

  const Ref<Picture> coinPicture_, starPicture_;
  Random random_{commonRandom().next()};
  std::vector<Coin> coins_;
  std::vector<Star> stars_;
  std::function<void()> onArrival_;
  size_t falls_ = 0;
  float lastOffsets_[2]{};  // to the left and to the right
};
