// Numbers, words and marks that float over heroes for a moment, in battles and in the fights that run by themselves.
#pragma once
#include <functional>

#include "gamebase/color.h"
#include "gamecore/combat/battle_view.h"

// A layer of bubbles. All but critical hits keep the pace of the clock on the wall, and make way for younger ones
// instead of covering each other. All places are those of a bubble's lower edge.
class mxCombatBubble : public Node {
 public:
  mxCombatBubble() { startUpdates(); }

  // With its sign; critical hits burst forth.
  void showNumBubble(Vec2 at, ECombatBubble kind, double value, float delay = 0);
  // As written, and somewhere near the place.
  void showIdleNumBubble(Vec2 at, ECombatBubble kind, double value);
  void showEnergyBubble(Vec2 at, double energy);
  void showDiedBubble(Vec2 at, float delay);
  void showReviveBubble(Vec2 at);

  // These follow their owner, who has one word and one icon at a time.
  struct Owner {
    const void* who;
    std::function<Vec2()> place;
  };
  void showTextBubble(Owner owner, ECombatBubble kind, float delay);
  void showSkillIcon(Owner owner, std::string_view icon, float delay);
  void forget(const void* who);

  void clear();
  void update(float seconds) override;

 private:
  enum class Sort { Loose, Word, Icon };
  struct Bubble {
    Ref<Node> holder;  // stands at the bubble's place, lifted out of the way
    Node* body;        // moves in it
    Vec2 at;
    Sort sort = Sort::Loose;
    Owner owner{};
    float lift = 0;
    bool isNumber = false, keepsBattlePace = false;
    Rect box() const;
  };
  void emit(Ref<Node> body, Ref<Action> motion, Vec2 at, Sort sort = Sort::Loose, Owner owner = {});
  void showNumber(Vec2 at, ECombatBubble kind, const std::string& digits, Gradient colors, float delay);
  void showMark(Vec2 at, std::string_view picture, float delay);
  void thinOutNumbers(float seconds);
  template <class Test>
  void drop(Test test);

  std::vector<Bubble> bubbles_;  // the oldest first
};

// The parts in which a change of health is shown: about alike, and adding up to it.
std::vector<double> splitAmount(double value, int count);
