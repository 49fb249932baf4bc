// The numbers of a battle hero by hero, whether it has just been fought or comes from the server's records.
#pragma once
#include <array>

#include "gamebase/types.h"
#include "gamecore/combat/result_info.h"

class Battle;

struct BattleStats {
  static constexpr std::array<int, 5> kAttributes{EAttrType::HP, EAttrType::PhysicAttack, EAttrType::PhysicDefend,
                                                  EAttrType::MagicAttack, EAttrType::MagicDefend};
  struct Hero {
    BattleHeroDetail detail;
    HurtData hurt;
    std::array<double, kAttributes.size()> attributes{};
    std::optional<double> attrFactor;  // known of a live battle only; without it the hero has no tip
  };
  enum class Mark { None, Won, Lost, Fought };
  struct Side {
    RoleBaseInfo role;
    Mark mark = Mark::None;
    std::vector<Hero> heroes;
    HurtData most{1, 1, 1};  // what fills a bar

    size_t mvpIndex() const;  // of equal heroes the first
  };

  std::vector<Side> sides;  // the player's and the opponent's; none of a record that lacks one
  bool showsGrowth = true;  // the heroes' levels and stars

  // `ranked`: the player's heroes from the lowest score to the highest.
  static BattleStats of(const Battle& battle, int result, bool ranked = false);
  static BattleStats of(const ResultInfo& record);
};

std::string formatPower(double value);  // "999", "1.0k", "98.8m"
