// What holds for every unit, and for the frame in which all skills run. Single units: units_<country>_test.cpp.
#include <gmock/gmock.h>

#include <map>
#include <regex>
#include <set>

#include "combat_fixture.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/data_config.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "in_language.h"

using testing::Each;
using testing::HasSubstr;
using testing::Not;

namespace {
// Three times over, so that counters fill, on both sides and with every outcome of the chances.
void expectOrderlyEnd(int unit, int skill, ForceType side, const char* luck, double enemyHp) {
  Field field;
  field.luck = luck;
  mxHero& hero = field.hero(unit, {0, 1, 2, 3, 4}, 5, side);
  if (!hero.skill(skill)) return;
  field.hero(Field::ALLY, {}, 1, side);
  for (const int slot : {2, 5, 7}) {
    hero.lastAttacker = &field.hero(Field::ENEMY, {}, slot, getFlipForceType(side));
    hero.lastAttacker->curHp = enemyHp;
  }
  field.traceOf([&] { hero.execPassiveSkill(Trigger::InitShow); });
  for (int i = 0; i < 3; ++i) {
    if (hero.skill(skill)->trigger == Trigger::DeathAttack) hero.curHp = 0;
    const std::string trace = field.run(hero, skill);
    ASSERT_EQ(field.disorder(), "") << "skill " << unit * 10 + skill << ": " << trace;
  }
}

// How long the field stands still while a skill runs: nobody moves, strikes or is struck.
class StillField : public Field {
 public:
  Ticks longest = 0;
  void stirs(const void* what, Ticks time) {
    Ticks until = 0;
    for (const auto& [other, end] : moving_) until = std::max(until, end);
    if (until) longest = std::max(longest, battle.now() - until);
    moving_[what] = battle.now() + time;
  }

 private:
  void sequence(const mxHero& hero, std::string_view name, std::string_view next, Ticks into) override {
    motion_ = name;
    stirs(&hero, next.empty() ? 0 : sequenceTime(name) - into);
  }
  void blows(const mxHero& hero, std::span<const Ticks> times) override {
    if (const Ticks rest = timeAfterStroke(motion_); rest && !times.empty()) stirs(&hero, times.back() + rest);
  }
  void hpChanged(const mxHero& hero, const mxHero*, double, ECombatBubble, Floating) override {
    stirs(&hero.curHp, 0.4_s);
  }
  void missile(const mxHero&, const mxHero& to, int, EPathType, Ticks flight) override { stirs(&to.position, flight); }
  void buff(const mxHero& hero, const Buff&, bool) override { stirs(&hero.curMp, 0.4_s); }

  std::string_view motion_;
  std::map<const void*, Ticks> moving_;
};

constexpr double kHurt = 0.33;  // of their HP the hero and his companion have left

// A skill that does all that it can: every chance falls well.
struct Lucky {
  Field field;
  mxHero& hero;
  std::vector<mxHero*> heroes;
  Lucky(int unit, const std::vector<int>& learnt, int skill, EBuff enemyState, double ratio = 100)
      : hero(worth(ratio, unit).hero(unit, learnt)) {
    field.luck = "y";
    heroes = {&hero, &field.ally(1), &field.enemy(2), &field.enemy(5)};
    heroes[1]->curHp = kHurt * 10000;
    hero.lastAttacker = heroes.back();
    if (enemyState != None)
      for (const int slot : {2, 5}) field.give(field.R(slot), enemyState);
    hero.curHp = hero.skill(skill) && hero.skill(skill)->trigger == Trigger::DeathAttack ? 0 : kHurt * 10000;
  }
  Field& worth(double ratio, int unit) {
    for (int id = unit * 10; id < unit * 10 + 6; ++id) field.tables.skills[id] = {.id = id, .baseRatio = ratio};
    return field;
  }
  // What each has: HP, the most that it can have, shields.
  std::vector<double> points() const {
    std::vector<double> all;
    for (const mxHero* one : heroes) {
      double shields = 0;
      for (const ShieldPool& pool : one->pools) shields += pool.total;
      all.insert(all.end(), {one->curHp, one->maxHp, shields});
    }
    return all;
  }
};
constexpr EBuff enemyStates[] = {None, Xuruo, Suoding, Zuzhou, Zhanli};

// "+Xuruo", "300?": the states that a skill brings and the chances that it draws.
std::set<std::string> deedsOf(int unit, const std::vector<int>& learnt, int skill) {
  std::set<std::string> deeds;
  for (const EBuff enemyState : enemyStates) {
    Lucky run(unit, learnt, skill, enemyState);
    if (!run.hero.skill(skill)) return {};
    const std::string trace = run.field.run(run.hero, skill);
    static const std::regex deed("\\+[A-Z][A-Za-z]+|[0-9]+\\?");
    for (std::sregex_iterator at(trace.begin(), trace.end(), deed), end; at != end; ++at) deeds.insert(at->str());
  }
  return deeds;
}

// What grows with the damage, or with the heroes' HP, while all else stays as it is: the shares that a skill turns into
// HP or shields, or takes of them, in percent.
std::set<int> sharesOf(int unit, const std::vector<int>& learnt, int skill) {
  std::set<int> shares;
  for (const EBuff enemyState : enemyStates)
    for (const bool ofDamage : {true, false}) {
      if (!ofDamage && enemyState != None) continue;
      std::vector<double> gains[2];
      double whole[2];
      for (const int more : {0, 1}) {
        Lucky run(unit, learnt, skill, enemyState, ofDamage ? 100 : 0);
        if (!run.hero.skill(skill)) return {};
        if (ofDamage)
          for (const Scope kind : {Scope::Physic, Scope::Magic}) run.hero.dealt[kind] += more;
        else
          for (mxHero* one : run.heroes) one->curHp *= 1 + more, one->maxHp = one->baseMaxHp *= 1 + more;
        const std::vector<double> before = run.points();
        run.field.run(run.hero, skill);
        gains[more] = run.points();
        std::ranges::transform(gains[more], before, gains[more].begin(), std::minus());
        whole[more] = ofDamage ? run.hero.damageStat : run.hero.baseMaxHp;
      }
      const double growth = whole[1] - whole[0];
      const size_t count = ofDamage ? 6 : gains[0].size();  // of the enemies' HP the damage itself is no share
      for (size_t i = 0; growth > 0 && i < count; ++i)
        if (const long share = std::lround(std::abs(gains[1][i] - gains[0][i]) / growth * 100);
            share > 1 && share < 100)
          shares.insert(static_cast<int>(share));
    }
  return shares;
}
// "a fifth", "40%"; not the chances, nor at how much HP something happens.
std::set<int> sharesIn(const std::string& text) {
  static const std::pair<std::regex, int> words[] = {{std::regex("\\bhalf\\b|moitié|一半|减半"), 50},
                                                     {std::regex("\\bquarter\\b|\\bquart\\b|四分之一"), 25},
                                                     {std::regex("\\bfifth\\b|cinquième|五分之一"), 20},
                                                     {std::regex("\\btenth\\b|dixième|十分之一"), 10}};
  static const std::regex percent("([0-9]+)\\W*%");
  std::set<int> shares;
  for (const auto& [word, share] : words)
    if (std::regex_search(text, word)) shares.insert(share);
  for (std::sregex_iterator at(text.begin(), text.end(), percent), end; at != end; ++at)
    shares.insert(std::stoi(at->str(1)));
  return shares;
}
// "HP" alone may be what somebody has left, or all that he can have.
bool tellsOfCurrentHp(int skillId) {
  static const std::regex unclear("(%|half|quarter|fifth) of (his|her|its|their) HP"),
      current("of (his|her) current HP");
  const HeroSkillRow* row = mxHeroSkillTable.getRecord(skillId);
  const std::string tip = row ? row->descBase.str() : "";
  EXPECT_FALSE(std::regex_search(tip, unclear)) << tip;
  return std::regex_search(tip, current);
}
std::set<int> sharesToldBy(int skillId) {
  static const std::regex beside("[0-9]+% chance|([Bb]elow|[Aa]bove|[Aa]t) (half|[0-9]+%)");
  const HeroSkillRow* row = mxHeroSkillTable.getRecord(skillId);
  if (!row) return {};
  std::set<int> told = sharesIn(std::regex_replace(std::string(row->descBase), beside, ""));
  for (const int state : row->buffList) told.merge(sharesIn(mxHeroBuffTable.getBuffDesc(state)));
  return told;
}

// What its tip tells of that. Of even chances some are a choice between two things.
std::set<std::string> toldBy(int skillId) {
  std::set<std::string> told{"500?"};
  const HeroSkillRow* row = mxHeroSkillTable.getRecord(skillId);
  if (!row) return told;
  for (const int state : row->buffList) told.insert("+" + std::string(enumName<EBuff>(state)));
  const std::string text = row->descBase;
  static const std::regex percent("([0-9]+)\\W*%");
  for (std::sregex_iterator at(text.begin(), text.end(), percent), end; at != end; ++at)
    for (const int perMille :
         {std::stoi(at->str(1)) * 10, 1000 - std::stoi(at->str(1)) * 10})  // of it, or of its failing
      told.insert(numText(perMille) + "?");
  return told;
}
}  // namespace

TEST(Units, EverySkillEndsInOrder) {
  for (const int unit : unitsWithSkills())
    for (int skill = 0; skill < 5; ++skill) {
      expectOrderlyEnd(unit, skill, ForceType::Left, "y", 10000);
      expectOrderlyEnd(unit, skill, ForceType::Right, "n", 10000);
      expectOrderlyEnd(unit, skill, ForceType::Left, "ynynyny", 1);
    }
}

// After its last blow a figure goes on for a moment; then the next must come.
TEST(Units, NobodyWaitsOnAFieldThatStandsStill) {
  for (const int unit : unitsWithSkills())
    for (int skill = 0; skill < 5; ++skill) {
      StillField field;
      mxHero& hero = field.hero(unit, {0, 1, 2, 3, 4});
      if (!hero.skill(skill)) continue;
      if (hero.skill(skill)->trigger == Trigger::DeathAttack) hero.curHp = 0;
      field.ally(1).curHp = 5000;
      for (const int slot : {2, 5, 7}) hero.lastAttacker = &field.enemy(slot);
      hero.skill(skill)->exec();
      while (hero.skill(skill)->isActioning()) field.wait(FRAME_TICKS);
      field.stirs(&hero, 0);
      EXPECT_LE(field.longest, 0.5_wall) << "skill " << unit * 10 + skill;
    }
}

TEST(Units, HaveTheSkillsThatTheGameGivesThem) {
  g_DataConfig.init();
  for (const auto& [id, row] : gameRows().skills) EXPECT_TRUE(findSkillDef(id)) << id;
  for (const int unit : unitsWithSkills())
    EXPECT_TRUE(gameRows().skills.contains(unit * 10) || gameRows().skills.contains(unit * 10 + 1)) << unit;
}

// Whatever a skill does by itself stands in its own tip; what a passive adds may stand in that of any skill of its
// hero.
TEST(Units, TellWhatTheirSkillsDo) {
  g_DataConfig.init();
  for (const int unit : unitsWithSkills()) {
    std::set<std::string> toldByAny;
    for (int skill = 0; skill < 5; ++skill) toldByAny.merge(toldBy(unit * 10 + skill));
    for (int skill = 0; skill < 5; ++skill) {
      const bool alone = skill < 3;
      const std::set<std::string> told = alone ? toldBy(unit * 10 + skill) : toldByAny;
      for (const std::string& deed : deedsOf(unit, alone ? std::vector{skill} : std::vector{0, 1, 2, skill}, skill))
        EXPECT_TRUE(told.contains(deed)) << "skill " << unit * 10 + skill << ": " << deed;
    }
  }
}

// A skill alone is told by its own tip, all of a hero's together by any of them. A tip may leave a share open.
TEST(Units, TellTheSharesOfWhatTheyTurnIntoHp) {
  g_DataConfig.init();
  const InLanguage english(ELanguageType::en);
  for (const int unit : unitsWithSkills()) {
    std::set<int> toldByAny;
    bool ofCurrentHp = false;
    for (int skill = 0; skill < 5; ++skill) {
      toldByAny.merge(sharesToldBy(unit * 10 + skill));
      ofCurrentHp |= tellsOfCurrentHp(unit * 10 + skill);
    }
    for (int skill = 0; skill < 5; ++skill)
      for (const bool alone : {true, false}) {
        std::set<int> told = alone ? sharesToldBy(unit * 10 + skill) : toldByAny;
        if (told.empty()) continue;
        told.insert(100);  // that needs no number
        for (const int share : sharesOf(unit, alone ? std::vector{skill} : std::vector{0, 1, 2, 3, 4}, skill)) {
          const auto isIt = [=](int number) {
            return std::abs(number - share) < 1 ||
                   ((ofCurrentHp || number == 100) && std::abs(number * kHurt - share) < 1);
          };
          EXPECT_TRUE(std::ranges::any_of(told, isIt)) << "skill " << unit * 10 + skill << ": " << share << "%";
        }
      }
  }
}

TEST(Units, TellTheSameSharesInEveryLanguage) {
  g_DataConfig.init();
  for (const HeroSkillRow& row : mxHeroSkillTable.records) {
    std::vector<std::set<int>> told;
    for (const ELanguageType language : {ELanguageType::en, ELanguageType::fr, ELanguageType::zh_cn}) {
      const InLanguage in(language);
      told.push_back(sharesIn(row.descBase));
    }
    EXPECT_THAT(told, Each(told.front())) << "skill " << row.id;
  }
}

TEST(Units, ACostumeWithoutSkillsOfItsOwnFightsAsItsHero) { EXPECT_EQ(findSkillDef(201412), findSkillDef(20142)); }

TEST(Skills, AreWorthWhatTheirRowSaysAtTheirLevel) {
  Field field;
  mxHero& hero = field.ally(5);
  field.tables.skills[10] = {.id = 10, .baseRatio = 150, .baseVar = 100, .growthVar = 10};
  for (const auto& [level, amount] : {std::pair{5, 150}, {6, 240}, {21, 930}}) {
    const Skill skill(hero, *findSkillDef(10), 10, level);
    EXPECT_EQ(skill.record.ratio, 1.5);
    EXPECT_EQ(skill.record.abs, amount);
  }
}

TEST(Skills, DoNothingWithoutATarget) {
  Field field;
  mxHero& menghuo = field.hero(2010, {0, 1, 4});
  EXPECT_EQ(field.run(menghuo, 0) + field.run(menghuo, 1), "");
  EXPECT_EQ(field.disorder(), "");
}

TEST(Skills, APassiveThatCutsIntoAnAttackEndsItAndBringsTheHeroHome) {
  Field field;
  mxHero &menghuo = field.hero(2010, {0, 3}), &enemy = field.enemy(5);
  field.give(enemy, Suoding);
  menghuo.skill(0)->exec();
  field.wait(5_f);
  ASSERT_NE(menghuo.position, menghuo.fixPosition);
  menghuo.lastAttacker = &enemy;
  EXPECT_EQ(field.traceOf([&] { menghuo.execPassiveSkill(Trigger::Beattacked); }), "skill3 13: R5 -150");
  EXPECT_EQ(field.disorder(), "");
}

// His missiles end the run while the field is still dim.
TEST(Skills, TheFieldGetsLightWhenABigSkillIsCutShort) {
  Field field;
  mxHero& zhonghui = field.hero(1103, {0, 1});
  field.enemy(5);
  zhonghui.skill(1)->exec();
  while (zhonghui.isExecBigSkilling()) field.wait(FRAME_TICKS);
  ASSERT_TRUE(field.battle.dimmedFor());
  field.run(zhonghui, 0);
  EXPECT_EQ(field.disorder(), "");
}

TEST(Skills, ALateMissileNeitherEndsNorChainsTheNextRun) {
  Field field;
  mxHero& lvbu = field.hero(4001, {1, 2, 4});
  field.enemy(2).curHp = 1;
  field.enemy(5);
  lvbu.skill(2)->exec();
  field.wait(29_f);  // it is in the air, and will kill
  lvbu.curMp = 100;
  const std::string trace = field.traceOf([&] { lvbu.checkAndExecBigSkill(); });
  EXPECT_THAT(trace, HasSubstr("R2 -100"));
  EXPECT_THAT(trace, HasSubstr("89: R5 -100"));
  EXPECT_THAT(trace, Not(HasSubstr("win")));
}

TEST(Skills, EachLinkOfAChainHasItsOwnTime) {
  Field field;
  mxHero& zhangliao = field.hero(1011, {0, 2, 4});
  for (int slot = 1; slot <= 9; ++slot) field.enemy(slot).curHp = 1;
  zhangliao.skill(0)->exec();
  while (zhangliao.skill(0)->isActioning()) field.wait(FRAME_TICKS);
  EXPECT_GT(field.battle.now(), 18_wall);
  EXPECT_TRUE(field.battle.right.isAllDied());
}

// What stands still while others perform is not late for it.
TEST(Skills, AreNotWaitedForLongerThanNineSecondsOfTheirHero) {
  static constexpr SkillDef endless{.act = [](Cast& c) { c.start().call(&Cast::hold).finishInAir(); }};
  Field field;
  mxHero& hero = field.ally(5);
  Skill& skill = hero.learn(std::make_unique<Skill>(hero, endless, 9020, 1));
  skill.exec();
  field.wait(5_wall);
  hero.pause();
  field.wait(20_wall);
  EXPECT_TRUE(skill.isActioning());
  hero.resume();
  field.wait(3.9_wall);
  EXPECT_TRUE(skill.isActioning());
  field.wait(0.2_wall);
  EXPECT_FALSE(skill.isActioning());
}

// No hero of ours has such a pair, but a server's record can give him one.
TEST(Skills, ThatRaiseEachOtherAreWorthSomethingAllTheSame) {
  constexpr int raisedBySecond = 2105, secondRaisedByNormal = 4103;
  Field field;
  field.enemy(5);
  field.hero(secondRaisedByNormal, {}, 1);
  field.hero(raisedBySecond, {}, 3);
  BattleHeroDetail entry = Field::entryOf(raisedBySecond, {0}, 5);
  entry.SkillList.push_back({secondRaisedByNormal * 10 + 2, 1, 3});
  const mxHero& hero = *field.battle.summon(ForceType::Left, entry, 1, HeroState::Fight);
  for (const int skill : {0, 2}) EXPECT_GT(hero.skill(skill)->terms(field.R(5)).ratio, 0) << skill;
}
