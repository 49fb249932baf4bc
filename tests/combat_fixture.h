// A bare battlefield for tests of skills and buffs. Nobody takes turns; the test says who does what.
//
//   Field field;
//   mxHero& leitong = field.hero(2105, {0, 2});   // left side, slot 5, with his skills 0 and 2
//   mxHero& enemy = field.enemy(5);               // stands there and has 10000 HP
//   field.luck = 0;                               // every chance succeeds; 99: none
//   EXPECT_EQ(field.run(leitong, 0), "7: R5 -196. 7: R5 +Suoding. ");
//
// Heroes have 100 attack and no defence, and land no critical hits by luck; skills have a ratio of 100%: a plain strike
// takes 100 HP (98 at luck 0). Times are thirtieths of a second since the last start motion.
#pragma once
#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

class Field : public BattleView {
 public:
  explicit Field(int combatType = COMBAT_TYPE_FORCE) : battle({.CombatType = combatType}, tables, this) {
    battle.state = CombatState::Fight;
    battle.draw = [this] { return luck; };
  }

  mxHero& hero(int unit, std::vector<int> skills, int slot = 5, ForceType side = ForceType::Left) {
    tables.heroes.try_emplace(unit, BattleTables::Hero{.id = unit, .name = numText(unit)});
    BattleHeroDetail detail{.Index = slot, .TemplateId = unit, .Level = 10};
    for (const auto& [type, value] : {std::pair{EAttrType::HP, 10000},
                                      {EAttrType::PhysicAttack, 100},
                                      {EAttrType::MagicAttack, 100},
                                      {EAttrType::Tough, 1000},
                                      {EAttrType::Hit, 1000}})
      detail.AttrList.push_back({type, EAttrAdditionType::Fixed, static_cast<double>(value), 3});
    for (int skill : skills) {
      detail.SkillList.push_back({unit * 10 + skill, 1, skill + 1});
      tables.skills.try_emplace(unit * 10 + skill, BattleTables::Skill{.id = unit * 10 + skill});
    }
    return *battle.summon(side, detail, 1, HeroState::Fight);
  }
  mxHero& enemy(int slot) { return hero(3, {}, slot, ForceType::Right); }
  mxHero& ally(int slot) { return hero(2, {}, slot, ForceType::Left); }

  // Runs a skill to its end, and what it set off: who lost or gained how much, who got and lost which buff.
  std::string run(mxHero& hero, int skill, bool repeat = false) {
    trace_.clear();
    start_ = battle.now();
    hero.skill(skill)->exec(repeat);
    while (hero.skill(skill)->isActioning()) battle.advance(FRAME_TICKS);
    battle.advance(FRAME_TICKS);
    return std::move(trace_);
  }
  void wait(double seconds) { battle.advance(static_cast<Ticks>(seconds * TICKS_PER_SECOND)); }

  BattleTables tables = withBuffs();
  int luck = 50;
  Battle battle;

 private:
  static BattleTables withBuffs() {
    BattleTables tables;
    for (const EnumMember& buff : enumMembers<EBuff>()) tables.buffs[buff.value] = {.id = buff.value};
    return tables;
  }

  void say(const mxHero& hero, const std::string& what) {
    const long long time = (battle.now() - start_) / 100;
    trace_ += numText(time) + ": " + (hero.forceType == ForceType::Left ? "L" : "R") + numText(hero.slot()) + " " +
              what + ". ";
  }
  void sequence(const mxHero&, std::string_view name, std::string_view, Ticks into) override {
    if (into == 0 && (name.starts_with("skill") || name == "phyattack" || name == "show")) start_ = battle.now();
  }
  void hpChanged(const mxHero& hero, const mxHero*, double value, ECombatBubble, Floating) override {
    say(hero, (value > 0 ? "+" : "") + numText(value));
  }
  void buff(const mxHero& hero, const Buff& buff, bool begins) override {
    say(hero, (begins ? "+" : "-") + std::string(enumName<EBuff>(buff.record.id)));
  }
  void mpChanged(const mxHero& hero, double value, bool) override {
    say(hero, (value > 0 ? "MP +" : "MP ") + numText(value));
  }

  Ticks start_ = 0;
  std::string trace_;
};
