// Whom skills pick, and how the player steers that: focus and the reaction ring.
#include "combat_fixture.h"

namespace {
using T = ETargetType;
using Sub = ESubTargetType;

// The taunter is the giver of the buff, and L8, who has to obey, is its holder.
void taunts(Field& f, int slot) { f.battle.buffs.give(Tiaoxin, &f.R(slot), f.L(8)); }
void focuses(Field& f, int slot) { f.battle.focus.setTarget(&f.R(slot)); }

// L8 picks, with a companion on L1; enemies stand on 1, 2, 3, 5, 6 and 7.
TEST(Targets, ArePickedByTypeAndWidened) {
  // Slots 1, 4, 7 form a row and 1, 2, 3 a column. Names are compared in the order returned, so
  // the hero picked first leads and those added by widening follow: "R2R1R3". HP of 4901 does not
  // count as less than 5000, so R3 wins over R6. A taunter already among several random picks
  // changes nothing; otherwise he replaces them all. The ring also stops the widening: R3 comes
  // without R6 of his row.
  const struct {
    T type;
    Sub sub;
    std::string_view picked;
    void (*before)(Field&) = nullptr;
    ESideType side = ESideType::Enemy;
  } cases[] = {
      {T::Default, Sub::All, "R2"},
      {T::Default, Sub::All, "R1", [](Field& f) { f.R(2).curHp = f.R(5).curHp = 0; }},
      {T::Default, Sub::Row, "R2R5"},
      {T::Default, Sub::Column, "R2R1R3"},
      {T::Default, Sub::Last, "R5"},
      {T::Condition_MinHpPercent, Sub::Ten, "R3R2R6", [](Field& f) { f.R(3).curHp = 5000, f.R(6).curHp = 4901; }},
      {T::Condition_MaxPhyAttack, Sub::All, "R7", [](Field& f) { f.R(7).addAttr(EAttrType::PhysicAttack, 1); }},
      {T::Random_2, Sub::Row, "R1R7R2R5"},
      {T::RandomRow, Sub::All, "R2R5"},
      {T::RandomColumn, Sub::All, "R5R6", [](Field& f) { f.R(2).curHp = 0; }},
      {T::Random_1_Died, Sub::All, "R6", [](Field& f) { f.R(3).curHp = f.R(6).curHp = 0, f.R(3).jingxiangR = 2; }},
      {T::Random_1_EXCLUDESELF, Sub::All, "", [](Field& f) { f.L(1).curHp = 0; }, ESideType::Self},
      // Taunts
      {T::Default, Sub::All, "R7", [](Field& f) { taunts(f, 7); }},
      {T::Default, Sub::Row, "R1R7", [](Field& f) { taunts(f, 7); }},
      {T::Random_2, Sub::All, "R1R2", [](Field& f) { taunts(f, 2); }},
      {T::Random_2, Sub::All, "R7", [](Field& f) { taunts(f, 7); }},
      {T::Random_5, Sub::All, "R1R2R3R5R6R7", [](Field& f) { taunts(f, 7), focuses(f, 6); }},
      {T::Default, Sub::All, "R2", [](Field& f) { taunts(f, 7), f.R(7).curHp = 0; }},
      // The focus goes before a taunt, the ring before both; none of them touches a heal.
      {T::Random_3, Sub::All, "R6", [](Field& f) { taunts(f, 7), focuses(f, 6); }},
      {T::Default, Sub::Row, "R3", [](Field& f) { focuses(f, 6), f.L(8).enterQte(f.R(3)); }},
      {T::Condition_MinHpPercent, Sub::All, "L1", [](Field& f) { taunts(f, 7), f.L(8).enterQte(f.R(3)); },
       ESideType::Self},
      // Troops that aim the normal attack leave its heal alone.
      {T::Default, Sub::All, "R6",
       [](Field& f) { f.L(8).skill0TargetType = int(T::Condition_MaxMp), f.R(6).curMp = 1; }},
      {T::Self, Sub::All, "L8", [](Field& f) { f.L(8).skill0TargetType = int(T::Random_1); }, ESideType::Self},
  };
  for (const auto& c : cases) {
    Field field;
    field.ally(1), field.ally(8);
    for (const int slot : {1, 2, 3, 5, 6, 7}) field.enemy(slot);
    // Changes the field after everyone stands on it, since the cases reach for heroes by slot.
    if (c.before) c.before(field);
    std::string picked;
    for (const mxHero* hero : selectTarget(field.L(8), 0, ESideType::Enemy, {c.side, c.type, c.sub}))
      picked += Field::nameOf(*hero);
    EXPECT_EQ(picked, c.picked) << "case " << &c - cases;
  }
}

TEST(Focus, HoldsForThreeRoundsAndEndsWithItsTarget) {
  Field field;
  mxHero &first = field.enemy(1), &second = field.enemy(2);
  mxCombatFocus& focus = field.battle.focus;
  focus.setTarget(&first);
  for (int round = 0; round < 3; ++round) {
    // Refused as long as the first focus holds; newRound counts its three rounds down.
    focus.setTarget(&second);
    EXPECT_EQ(focus.getTarget(), &first);
    focus.newRound();
  }
  focus.setTarget(&first);  // starts no countdown
  focus.setTarget(&second);
  EXPECT_EQ(focus.getTarget(), &second);
  second.curHp = 0;
  // The fallen target is not dropped at once by the change of HP, so the field has to run for a
  // while first.
  field.wait(2_s);
  EXPECT_EQ(focus.getTarget(), nullptr);
}

// ---- The reaction ring ----

struct Ring : Field {
  explicit Ring(int combatType = COMBAT_TYPE_FORCE) : Field(combatType) {
    // The lowest level at which the ring can open: one of the cases below sets 4 and gets no draw.
    battle.record.PlayerLevel = 5;
    ally(5, {0, 1, 2}), enemy(5);
  }
  void waitForRing() {
    // Bounded, so that a ring that does not open fails the test instead of hanging it.
    for (int i = 0; i < 600 && !battle.qte.isVisible(); ++i) wait(FRAME_TICKS);
    ASSERT_TRUE(battle.qte.isVisible());
  }
  // The time runs from the moment the ring is seen. Waiting until it has closed again makes the
  // next call find the next ring, not this one.
  void touchAfter(Ticks time) {
    waitForRing();
    wait(time);
    battle.touch(TouchKind::Ring);
    while (battle.qte.isVisible()) wait(FRAME_TICKS);
  }
};

TEST(ReactionRing, OpensByChance) {
  // After a ring the same enemy is spared for a while: in round 0 a last ring in round -2 still
  // forbids a draw, and one in round -3 allows it.
  const struct {
    void (*before)(Field&);
    int skill;
    std::string_view chance;  // none is drawn when empty
    bool opens;
    int combatType = COMBAT_TYPE_FORCE;
  } cases[] = {
      {[](Field&) {}, 0, "20?", true},
      {[](Field& f) { f.R(5).curHp = 5000, f.rowOf(f.R(5)).heroType = EHeroType::INT; }, 2, "150?", true},
      {[](Field& f) { f.R(5).detail.State = EBattleHeroState::Boss, f.rowOf(f.R(5)).heroType = EHeroType::VIT; }, 1,
       "100?", true},
      {[](Field& f) { f.R(5).curHp = 900; }, 0, "50?", false},  // the last enemy is nearly done for
      {[](Field& f) { f.battle.record.PlayerLevel = 4; }, 0, "", false},
      {[](Field& f) { f.R(5).lastQteRightRound = -2; }, 0, "", false},
      {[](Field& f) { f.R(5).lastQteRightRound = -3; }, 0, "20?", true},
      {[](Field&) {}, 0, "", false, COMBAT_TYPE_ARENA},
      {[](Field&) {}, 0, "", false, COMBAT_TYPE_TRIALBOSS1},
  };
  for (const auto& c : cases) {
    Ring field(c.combatType);
    c.before(field);
    field.luck = "y";
    const std::string trace = field.run(field.L(5), c.skill);
    // An empty chance is found in any trace, so the next check is the one that proves that nothing
    // was drawn.
    EXPECT_NE(trace.find(c.chance), trace.npos) << trace;
    EXPECT_EQ(trace.find('?') == trace.npos, c.chance.empty()) << trace;
    // An opened ring marks the enemy with the current round, which is 0 here.
    EXPECT_EQ(field.R(5).lastQteRightRound == 0, c.opens) << "case " << &c - cases;
  }
}

TEST(ReactionRing, GrantsFourRepeatsAtMostEachAsStrongAsItsTouch) {
  Ring field;
  // Yes opens the ring, and the no keeps later draws from adding critical hits to the sum below.
  field.luck = "yn";
  field.battle.round.start();
  field.touchAfter(2_wall);  // the first ring is slower
  for (const Ticks time : {0.1_wall, 0.6_wall, 1.1_wall}) field.touchAfter(time);
  field.wait(1_s);
  // The opening strike gives 100. The late touches of the first and last ring give 150, those
  // after 0.1 and 0.6 give 111 and 130. A fifth repeat would raise the sum.
  EXPECT_EQ(10000 - field.R(5).curHp, 100 + 150 + 111 + 130 + 150);
  EXPECT_FALSE(field.battle.qte.isVisible());
  EXPECT_FALSE(field.L(5).isQting());
}

TEST(ReactionRing, EndsAndLeavesTheFieldLight) {
  const std::pair<const char*, void (*)(Ring&)> cases[] = {
      {"untouched", [](Ring& f) { f.wait(2.3_wall); }},
      {"its hero falls", [](Ring& f) { f.L(2).curHp = 0, f.touchAfter(0); }},
      {"he has no normal attack", [](Ring& f) { f.touchAfter(0), f.wait(FRAME_TICKS); }},
  };
  for (const auto& [what, deed] : cases) {
    Ring field;
    // With L5 out of the fight the ring belongs to L2, who has skill 2 but no skill 0 to repeat
    // with.
    field.L(5).curHp = 0;
    field.ally(2, {2});
    field.luck = "yn";
    field.battle.round.start();
    field.waitForRing();
    deed(field);
    EXPECT_FALSE(field.battle.dimmedFor() || field.battle.qte.getQteTarget()) << what;
    // Only the strike that opened the ring has hit; none of the three endings may add a repeat.
    EXPECT_EQ(field.R(5).curHp, 9900) << what;
  }
}
}  // namespace
