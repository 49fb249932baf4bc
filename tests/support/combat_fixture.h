// A bare battlefield for tests of skills, buffs and rules. Nobody takes turns; the test says who does what.
//
// A unit is tested with a table of runs. Its hero stands on L5, an enemy without skills on R5:
//
//   const SkillRun runs[] = {
//       {.skill = 0, .luck = "y", .trace = "phyattack 7: R5 -200, 100?, R5 +Suoding"},
//       {.skill = 1, .enemies = {2, 5}, .before = [](Field& f) { f.R(2).curHp = 50; }, .trace = "..."},
//   };
//   expectRuns(2105, runs);
//
// Heroes are strength heroes of Wei with 10000 HP, 100 attack and no defence; those on the left have 50 MP. Skills are
// worth 100%: a plain strike takes 100, twice as much when a passive raises it. Nobody dodges or hits critically by
// luck, and what is picked at random is picked in turn: the first, the second and so on.
//
// A trace tells motions by name, each after a `|`, and what follows in thirtieths of a second since that motion:
//
//   R5 -200, L5 +100    HP               R5 +Xuruo, R5 -Xuruo    a buff begins (or is renewed), ends
//   L5 MP +20           MP               300?                    a chance of 300 in 1000 is drawn
//   >R5                 a missile        dim, light              the field
#pragma once
#include <gtest/gtest.h>

#include "gamecore/combat/battle.h"
#include "gamecore/combat/cast.h"

using enum EBuffMembers::EBuff;

class Field : public BattleView, public Dice {
  std::string trace_, motion_;
  Ticks start_ = 0, told_ = -1;
  int picks_ = 0;

 public:
  explicit Field(int combatType = COMBAT_TYPE_FORCE) : Field({.CombatType = combatType, .PlayerLevel = 1}) {
    battle.state = CombatState::Fight;
  }
  // A whole battle, of allies and enemies: see entryOf.
  explicit Field(BattleRecord record) : battle(std::move(record), tables, this) { battle.dice = this; }

  static constexpr int ALLY = 902, ENEMY = 903;  // units that fight with plain strikes
  static BattleHeroDetail entryOf(int unit, const std::vector<int>& skills, int slot, double hp = 10000) {
    BattleHeroDetail detail{.Index = slot, .TemplateId = unit, .HeroId = slot, .Level = 10};
    for (const auto& [type, value] : {std::pair{EAttrType::HP, hp},
                                      {EAttrType::PhysicAttack, 100},
                                      {EAttrType::MagicAttack, 100},
                                      {EAttrType::Tough, 1000},
                                      {EAttrType::Hit, 1000}})
      detail.AttrList.push_back({type, EAttrAdditionType::Fixed, value, 3});
    for (const int skill : skills)
      if (findSkillDef(unit * 10 + skill)) detail.SkillList.push_back({unit * 10 + skill, 1, skill + 1});
    return detail;
  }

  // How the next chances fall, y or n each; the last letter holds for all that follow.
  std::string luck = "n";
  int icons = 0;     // of skills, shown so far
  int flinches = 0;  // of those who were struck
  BattleTables tables = plainRows();
  Battle battle;

  mxHero& hero(int unit, std::vector<int> skills, int slot = 5, ForceType side = ForceType::Left) {
    addRows(tables, unit);
    return *battle.summon(side, entryOf(unit, skills, slot), 1, HeroState::Fight);
  }
  mxHero& enemy(int slot, std::vector<int> skills = {}) { return hero(ENEMY, skills, slot, ForceType::Right); }
  mxHero& ally(int slot, std::vector<int> skills = {}) { return hero(ALLY, skills, slot, ForceType::Left); }
  // The only one with any intelligence.
  mxHero& sage(int unit, std::vector<int> skills, int slot) {
    addRows(tables, unit);
    BattleHeroDetail entry = entryOf(unit, skills, slot);
    entry.AttrList.push_back({EAttrType::INT, EAttrAdditionType::Fixed, 1, 3});
    return *battle.summon(ForceType::Left, entry, 1, HeroState::Fight);
  }

  mxHero& L(int slot) { return *getHeroByIndex(battle, ForceType::Left, slot); }
  mxHero& R(int slot) { return *getHeroByIndex(battle, ForceType::Right, slot); }
  BattleTables::Hero& rowOf(const mxHero& hero) { return tables.heroes[hero.templateId()]; }  // its country, its type
  void give(mxHero& hero, EBuff buff, double value = USUAL) { battle.buffs.give(buff, &hero, hero, value); }

  // The trace of something that the test does, and of all that it sets off.
  template <class Deed>
  std::string traceOf(Deed deed) {
    trace_.clear();
    start_ = battle.now();
    told_ = -1;
    deed();
    while (!battle.clock.isIdle() && battle.now() < start_ + 60_wall) battle.advance(FRAME_TICKS);
    battle.advance(FRAME_TICKS);
    return std::move(trace_);
  }
  std::string run(mxHero& hero, int skill, bool repeat = false) {
    return traceOf([&] { hero.skill(skill)->exec(repeat); });
  }
  void wait(Ticks time) { battle.advance(time); }

  static std::string nameOf(const mxHero& hero) {
    return (hero.forceType == ForceType::Left ? "L" : "R") + numText(hero.slot());
  }
  // What no run may leave behind; empty when all is in order.
  std::string disorder() {
    std::string found = battle.dimmedFor() ? "the field is dim; " : "";
    battle.forEachHero([&found](mxHero& hero) {
      if (hero.timeline.isPaused()) found += nameOf(hero) + " is paused; ";
      if (hero.moving || hero.position != hero.fixPosition) found += nameOf(hero) + " is not at home; ";
      for (const auto& skill : hero.skillList)
        if (skill->isActioning()) found += "skill " + numText(skill->skillId) + " has not ended; ";
    });
    return found;
  }

 private:
  static void addRows(BattleTables& tables, int unit) {
    tables.heroes.try_emplace(unit, BattleTables::Hero{.id = unit, .name = numText(unit)});
    for (int id = unit * 10; id < unit * 10 + 6; ++id) tables.skills.try_emplace(id, BattleTables::Skill{.id = id});
  }
  static BattleTables plainRows() {
    BattleTables tables;
    for (const int unit : {ALLY, ENEMY}) addRows(tables, unit);
    for (int id = 100; id < 700; ++id) tables.formationSkills[id] = {.id = id, .base1 = 20};
    for (const EnumMember& buff : enumMembers<EBuff>()) tables.buffs[buff.value] = {.id = buff.value};
    return tables;
  }

  bool roll(double perMille) override {
    say(numText(perMille) + "?");
    const bool succeeds = luck.front() == 'y';
    if (luck.size() > 1) luck.erase(0, 1);
    return succeeds;
  }
  double between(double, double) override { return 1; }
  int below(int count) override { return picks_++ % count; }

  static std::string signedText(double value) { return (value > 0 ? "+" : "") + numText(value); }
  void say(const std::string& what) {
    const Ticks time = (battle.now() - start_) / 1_f;
    trace_ += std::exchange(told_, time) == time ? ", " : (trace_.empty() ? "" : " ") + numText(time) + ": ";
    trace_ += what;
  }

  void blows(const mxHero&, std::span<const Ticks>) override {  // a skill's motion has just begun
    trace_ += (trace_.empty() ? "" : " | ") + motion_;
    start_ = battle.now();
    told_ = -1;
  }
  void sequence(const mxHero&, std::string_view name, std::string_view, Ticks) override {
    flinches += name == ANIMATION_SEQUENCE_BEHIT;
    motion_ = name;
  }
  void hpChanged(const mxHero& hero, const mxHero*, double value, ECombatBubble, Floating) override {
    say(nameOf(hero) + " " + signedText(value));
  }
  void skillIcon(const mxHero&, int, Ticks) override { ++icons; }
  void mpChanged(const mxHero& hero, double value, bool) override { say(nameOf(hero) + " MP " + signedText(value)); }
  void buff(const mxHero& hero, const Buff& buff, bool begins) override {
    const std::string name(enumName<EBuff>(buff.record.id));
    if (begins && trace_.ends_with(nameOf(hero) + " -" + name))
      trace_[trace_.size() - name.size() - 1] = '+';
    else
      say(nameOf(hero) + (begins ? " +" : " -") + name);
  }
  void missile(const mxHero&, const mxHero& to, int, EPathType, Ticks) override { say(">" + nameOf(to)); }
  void dim(const mxHero* attacker) override { say(attacker ? "dim" : "light"); }
};

inline void fallen(Field& f) { f.L(5).curHp = 0; }  // the hero himself

// One run of a unit's skill. A passive is started as its trigger would start it.
struct SkillRun {
  int skill = 0;
  std::vector<int> learnt{0, 1, 2, 3, 4};
  std::vector<int> enemies{5}, allies{};  // their slots
  bool repeat = false;                    // as a reaction ring grants it
  const char* luck = "n";
  void (*before)(Field&) = nullptr;
  std::string_view trace{};
  void (*after)(Field&) = nullptr;  // for what a trace does not show
};

inline void expectRuns(int unit, std::span<const SkillRun> runs) {
  for (const SkillRun& run : runs) {
    SCOPED_TRACE("run " + std::to_string(&run - runs.data() + 1) + " of unit " + numText(unit));
    Field field;
    mxHero& hero = field.hero(unit, run.learnt);
    for (const int slot : run.enemies) field.enemy(slot);
    for (const int slot : run.allies) field.ally(slot);
    if (run.before) run.before(field);
    field.luck = run.luck;
    EXPECT_EQ(field.run(hero, run.skill, run.repeat), run.trace);
    EXPECT_EQ(field.disorder(), "");
    if (run.after) run.after(field);
  }
}
