// An idle scene on a screen, before a landscape that passes by. The layout has an <idle_view/>, an <idle_chest/> for
// the coins to fly to, and above all else a node "nodeGold" for them to fly in.
#pragma once
#include "gamebase/events.h"
#include "gamecore/idle/idle_system.h"

class IdleLandscape;
class mxCombatBubble;

class IdleView final : IdleHost {
 public:
  // `known` names the scene as long as it lives.
  IdleView(Node& screen, qnIdleSystem*& known, std::function<bool()> isInFront);
  ~IdleView();

  void refresh();  // a team that has changed since the last time comes in anew
  void update(float seconds);
  void refreshChest();
  qnIdleSystem& scene() { return scene_; }

 private:
  void showBubble(Vec2 at, ECombatBubble kind, double value) override;
  bool isInFront() const override { return isInFront_(); }
  Vec2 chestPlace() const override;
  Vec2 goldIconPlace() const override;

  Node& screen_;
  qnIdleSystem*& known_;
  const std::function<bool()> isInFront_;
  Node& chest_;
  IdleLandscape& landscape_;
  mxCombatBubble& bubble_;
  qnIdleSystem scene_;
  bool formationChanged_ = true;
  const EventToken onFormation_;
};

// The landscape of a chapter, by its scene: "plain", "snow".
std::string idleLandOf(int sceneId);
