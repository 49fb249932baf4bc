// What lasts on a hero shows as a looping drawing: over its head, before it or on the ground. Each of the three slots
// shows one at a time, and several in turn.
#pragma once
#include <deque>

#include "gamebase/ui_animation.h"
#include "gamecore/combat/hero.h"

enum class BuffSlot { Head, Front, Ground };

struct BuffLook {
  EBuff buff;
  BuffSlot slot;
  std::string_view effect;
  struct Spot {
    float height;  // of the drawing's origin: 0 at the feet, 1 at the top of the head
    Vec2 scale{1, 1};
  } spot;
  std::string path() const;
};
std::span<const BuffLook> buffLooks();

class mxHeroBuff : public mxUIAnimation {
 public:
  mxHeroBuff(BuffSlot slot, float heroHeight) : slot_(slot), heroHeight_(heroHeight) {}

  // Follows the buffs that the hero holds.
  void step(std::span<const Buff* const> held, float realSeconds);
  // The shield against everything shudders under a blow.
  void playWudiDunHit();
  std::string_view shownEffect() const { return shown_ ? shown_->effect : ""; }

 private:
  void showBuffEffect(const BuffLook* look);

  const BuffSlot slot_;
  const float heroHeight_;
  std::vector<const BuffLook*> looks_;  // one for each effect, the next in turn first
  const BuffLook* shown_ = nullptr;
  float shownFor_ = 0;
};

// The effects of inscriptions that have acted: one a second.
class mxHeroMowenBuff {
 public:
  void insertBuffData(int buffId);
  // The effect that is due now, or 0.
  int step(float realSeconds);

 private:
  std::deque<int> waiting_;
  float beat_ = 0;
};
