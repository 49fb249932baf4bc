// A battle on the battlefield, without the window around it, frame by frame.
#pragma once
#include "engine/canvas.h"
#include "gamecore/combat/battle.h"
#include "gamecore/hero/hero_table.h"
#include "gamelogic/combat/field/combat_field.h"

// The game's own heroes with all their skills, on the corners and the middle of their grid.
inline BattleTeam teamOf(std::initializer_list<int> heroIds) {
  // Slots are dealt in the order of the list, so moving an id moves its hero on the grid.
  BattleTeam team;
  int slot = 1;
  for (const int id : heroIds) {
    // std::exchange hands over the slot and moves it on by two, so five heroes get indices 1, 3,
    // 5, 7 and 9.
    BattleHeroDetail hero{.Index = std::exchange(slot, slot + 2), .TemplateId = id, .Level = 60};
    // A skill id of zero is skipped; the index stored beside each skill still tells its place.
    for (int index = 1; index <= 5; ++index)
      if (const int skill = mxHeroTable.getHeroSkillId(id, index)) hero.SkillList.push_back({skill, 10, index});
    team.HeroList.push_back(hero);
  }
  return team;
}

inline BattleRecord fiveAgainstFive() {
  return {.CombatType = COMBAT_TYPE_LOCALTEST,
          .Auto = true,
          .Info = {.RandomSeed = 7,
                   .Self = {teamOf({2014, 2002, 1001, 1003, 1006})},
                   .Enemy = {teamOf({1002, 1007, 1011, 1004, 1010})}}};
}

template <class View = CombatField>
struct Watched {
  Watched(BattleRecord record, const BattleTables& tables, double speed = COMBAT_SPEED[0]) {
    // The scale is the scheduler's, not this object's, so the destructor sets it back to 1 for
    // whatever runs next.
    scheduler().setTimeScale(static_cast<float>(speed));
    field->load(4);
    battle = std::make_unique<Battle>(std::move(record), tables, field.get());
  }
  ~Watched() { scheduler().setTimeScale(1); }

  void frame() {
    // The battle's share is scaled by hand: at a scale of 2 it moves on by a thirtieth of a
    // second, while the scheduler is handed the plain sixtieth.
    battle->advance(static_cast<Ticks>(std::lround(scheduler().timeScale() * 1_s / 60)));
    scheduler().step(1 / 60.f);
  }
  void draw() {
    field->settle();
    canvas().begin();
    field->visit(canvas(), {});
    canvas().flush();
  }

  const Ref<View> field = make<View>();
  // Declared after the field, so it is destroyed first, while the field it was given a raw pointer
  // to still exists.
  std::unique_ptr<Battle> battle;
};
