// The one cell for heroes in lists and strips: <hero_face/> in a layout, which also chooses the marks that it has room
// for. What it shows is a plain value:
//
//   HeroFace face = faceOf(hero);
//   face.selected = hero.key() == chosen_;
//   showFace(cell, face).onTap([id = hero.key()] { choose(id); });
//
// A hero among awards and other things is a qnItem (item.h).
#pragma once
#include <optional>
#include <string>

#include "gamecore/combat/battle_info.h"
#include "gamecore/player/goods.h"

class Button;
class Node;
struct HeroRow;

// What is 0 or empty is not shown.
struct HeroFace {
  enum class Duty { None, InTeam, Partner };
  enum class Mark { None, Point, Star, New };
  struct Fragments {
    long long owned, needed;
  };

  std::string portrait{}, name{};
  int quality = 1;  // of the frame
  int rarity = 0, country = 0, type = 0, arms = 0, armsLevel = 0;
  std::optional<int> level{};
  int stars = 0;
  double fight = 0;
  std::optional<Fragments> fragments{};  // a bar in place of level and stars
  Duty duty = Duty::None;
  Mark mark = Mark::None;
  bool selected = false, dimmed = false;
  bool colourless = false;  // the player doesn't have him
};

HeroFace faceOf(const HeroRow& hero);  // as he comes to a player
HeroFace faceOf(const HeroBaseInfo& hero);
HeroFace faceOf(const BattleHeroDetail& hero);
HeroFace faceOf(const HeroInfo& hero);  // the player's own: with his duty

Button& showFace(Node& cell, const HeroFace& face);
