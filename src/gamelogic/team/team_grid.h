// One side of the field with its heroes on their stands: `<team_own/>` or `<team_enemy/>` of a layout. It shows what it
// is given, and tells what the player wants to do with it.
#pragma once
#include <functional>
#include <vector>

#include "engine/button.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat/combat_define.h"
#include "gamelogic/team/lineup.h"

class qnTipTalk;

class TeamGrid {
 public:
  TeamGrid(Node& node, ForceType side);
  TeamGrid(const TeamGrid&) = delete;

  // Heroes who are countered by one of `others` are marked.
  void refresh(const Lineup& heroes, const Lineup& others = {});
  void free();  // lets go of the figures until the next refresh

  struct Hands {
    std::function<bool(int slot)> mayLift;  // asked once in a touch: it may say why not
    std::function<void(int slot)> tapped;
    // True: the hero has been put there, and the grid refreshed.
    std::function<bool(int from, int to)> dropped;
    // The other half of the field, where heroes may change sides, and the same for a place there.
    TeamGrid* across = nullptr;
    std::function<bool(int from, int to)> crossed{};
  };
  // From now on heroes can be tapped and carried about; they move in `layer`, above everything else there.
  void takeTouches(Node& layer, Hands hands);
  void say(int slot, int talkType);  // there, too; one hero at a time

 private:
  struct Place {
    int slot;
    Node& node;
    Button& touch;
    mxUIAnimation &halo, &figure;
    qnTipTalk* talk = nullptr;
    PlacedHero hero{};  // heroTid 0: nobody
  };
  void show(Place& place, const PlacedHero& hero, bool countered);
  void clear(Place& place);
  static void hush(Place& place);
  void carry(Place& from);
  void release(Place& from, bool isCancelled);
  void markGoal(const Place* goal);
  Place* placeAt(Vec2 world);

  const ForceType side_;
  std::vector<Place> places_;
  Hands hands_;
  mxUIAnimation* carried_ = nullptr;  // seen while a hero is carried
  bool isHeldBack_ = false;           // he may not be lifted by this touch
};
