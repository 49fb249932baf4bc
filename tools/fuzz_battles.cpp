// Fights random battle records, sensible and absurd ones, and says which of them did not end in order. Run it in the
// build with sanitizers after every change of the battle's rules:
//   build/sanitize/fuzz_battles 20000 [FIRST_SEED]
// With --log it prints all that the rules did in them, for a change that should change none:
//   build/fuzz_battles 3000 --log > before
#include <cstdio>
#include <set>

#include "engine/options.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/battle_log.h"
#include "gamecore/combat/skill.h"

namespace {
// A battle that is still running after these 432,000 frames counts as one that does not end.
constexpr int LONGEST_FRAMES = 2 * 3600 * 60;  // twice the longest clock

// Gathers the ids once, at the first call that finds some, and hands out the same list from then
// on; Records keeps a reference to it.
const std::vector<int>& allBuffs() {
  static std::vector<int> ids;
  if (ids.empty())
    for (int id = 1000; id <= 40015; ++id)
      if (findBuffDef(id)) ids.push_back(id);
  return ids;
}

// A third of them are wild: anything may stand anywhere, in the record and in the game's rows.
class Records {
 public:
  explicit Records(std::uint64_t seed) : random_(seed), wild_(below(3) == 0) {}

  // Must run before record(): it fills units_, from which hero() draws. Both take their numbers
  // from the one random_, so one draw more or less in here gives other battles for the same seed.
  BattleTables tables() {
    BattleTables tables;
    std::vector<int> units = unitsWithSkills();
    units.insert(units.end(), {1, 2, 3, 401, 403, 404, 405, 406, 3014, 3015});  // those that the rules name
    for (int id : units) {
      tables.heroes[id] = {.id = id,
                           .name = numText(id),
                           .heroType = below(5),
                           .attackType = below(4),
                           .country = below(6),
                           .sex = below(2),
                           .avatarId = id,
                           .skillSequence = list(4, [this] { return below(6); })};
      // Unit 401 gets the skills 4010 to 4015.
      for (int i = 0; i < 6; ++i)
        tables.skills[id * 10 + i] = {
            .id = id * 10 + i, .baseRatio = odd(100), .baseVar = odd(20), .growthVar = odd(5)};
    }
    units_ = units;
    // In a wild record about one buff in ten has no row, though heroes and teams may still carry
    // it.
    for (const int id : buffs_) {
      if (!wild_ || below(10))
        tables.buffs[id] = {.id = id,
                            .param1 = odd(1),
                            .param2 = odd(1),
                            .round = below(6),
                            .removeWhenDied = below(2),
                            .replaceadd = below(3),
                            .canClear = below(2),
                            .bossImmune = below(2)};
    }
    for (int id = 100; id < 700; ++id) tables.formationSkills[id] = {.id = id, .base1 = odd(15), .lvlFactor = odd(2)};
    tables.armsSuppress = {0.1, 0.2};
    tables.armsRelation = {{0, 1, 0}, {0, 0, 1}, {1, 0, 0}};
    tables.talismanAbilities[1] = {.id = 1, .buffId = oneOf(buffs_, random_), .param = odd(1)};
    return tables;
  }

  BattleRecord record() {
    static constexpr int types[] = {1, 2, 3, 7, 8, 12, 13, 14, 15, 17, 18, 21, 37, 39, 40, 41, 42, 50, 51, 52, 53, 54};
    // TrialType is 0 three times in four, and otherwise anything from -1 to 5.
    BattleRecord record{.CombatType = id(types[below(std::size(types))]),
                        .TrialType = below(4) ? 0 : below(7) - 1,
                        .PlayerId = below(2),
                        .PlayerLevel = below(100),
                        .Auto = below(2) == 0,
                        .CanReborn = below(2) == 0};
    if (wild_) record.Clock = odd(300);
    record.Info = {.UUID = {},
                   .BattleType = below(9),
                   .RandomSeed = below(1 << 30),
                   .MaxRound = wild_ ? whole(20) : below(20) + 1,
                   .Self = some(2, [this] { return team(); }),
                   .Enemy = some(3, [this] { return team(); })};
    // Up to 200 touches, not sorted by frame, and several may fall on the same one.
    record.Touches = list(200, [this] {
      return BattleTouch{
          .Frame = id(below(6000)), .Kind = static_cast<TouchKind>(below(9)), .Value = id(below(11) - 1)};
    });
    return record;
  }

 private:
  // From 0 to n - 1, so n must be at least 1. Callers that want the bound itself included add one
  // to it, as list() and whole() do.
  int below(size_t n) { return random_.range(0, static_cast<int>(n) - 1); }
  template <class Make>
  std::vector<std::invoke_result_t<Make>> list(size_t most, Make make) {
    std::vector<std::invoke_result_t<Make>> made(static_cast<size_t>(below(most + 1)));
    for (auto& item : made) item = make();
    return made;
  }
  template <class Make>
  std::vector<std::invoke_result_t<Make>> some(size_t most, Make make) {
    // Between one and `most` items: list() makes up to most - 1, and one more follows. Only in a
    // wild record, one time in eight, is that last one left out, and then the result may be empty:
    // a side without teams, or a team without heroes.
    auto made = list(most - 1, make);
    if (!wild_ || below(8)) made.push_back(make());
    return made;
  }
  // Around what is usual, and in wild records anything at all.
  double odd(double usual) {
    static constexpr double absurd[] = {0, -1, 1, 0.5, 1e9, -1e9, 1e300, -1e300, 2147483648.0, 1e-300};
    // Tame values lie between 0 and 1.99 times the usual: odd(100) gives 0 to 199, never less than
    // zero. In a wild record about every third value is an absurd one.
    return wild_ && below(3) == 0 ? absurd[below(std::size(absurd))] : usual * (below(200) / 100.0);
  }
  int whole(int usual) {
    // The last is the lowest int, written as a difference because 2147483648 by itself does not
    // fit an int.
    static constexpr int absurd[] = {0, -1, 1, 10, 100, 2147483647, -2147483647 - 1};
    return wild_ && below(3) == 0 ? absurd[below(std::size(absurd))] : below(static_cast<size_t>(usual) + 1);
  }
  // In a wild record one id in eight is replaced, mostly by something from 0 to 50000, which
  // reaches beyond the last buff id that allBuffs() tries.
  int id(int sound) { return wild_ && below(8) == 0 ? whole(50000) : sound; }
  BattleTriple buff() { return {.Type = id(oneOf(buffs_, random_)), .A = odd(1), .B = odd(1), .has = 3}; }

  BattleHeroDetail hero() {
    const int unit = oneOf(units_, random_);
    // Index is drawn for each hero separately, so two of one team may have the same, even in a
    // tame record.
    BattleHeroDetail hero{.Index = wild_ ? whole(9) : below(9) + 1,
                          .TemplateId = id(unit),
                          .HeroId = below(100),
                          .AvatarId = below(3) ? 0 : id(unit),
                          .Level = whole(100),
                          .State = below(4) ? 0 : below(3)};
    // A tame hero of unit 401 draws from 4010 to 4014. A wild one goes through the last digits 0
    // to 6 twice, so a skill may stand in his list two times, and 4016 has no row in the tables.
    for (int index = 0; index < (wild_ ? 14 : 5); ++index) {
      const int owner = wild_ && below(4) == 0 ? oneOf(units_, random_) : unit;  // skills of others, too
      if (below(8))
        hero.SkillList.push_back({id(owner * 10 + index % 7), wild_ ? whole(20) : below(20) + 1, id(index + 1)});
    }
    // Each type is missing one time in ten. In a tame record HP lies between 0 and 17910, and the
    // others between 0 and 597.
    for (int type = 1; type <= 15; ++type)
      if (below(10)) hero.AttrList.push_back({id(type), 1.0 + below(2), odd(type == EAttrType::HP ? 9000 : 300), 3});
    if (below(2))
      hero.Arms = BattleArms{.Type = whole(5), .Level = whole(20), .AbilityList = list(2, [this] { return below(3); })};
    hero.BuffList = list(2, [this] { return buff(); });
    return hero;
  }

  BattleTeam team() {
    BattleTeam team{.HeroList = some(8, [this] { return hero(); })};
    if (below(2)) team.RoleBaseInfo = BattleRole{.RoleId = below(2), .FV = odd(50000), .VipLevel = whole(15)};
    // In a tame record the passive skills lie between 100 and 610, where tables() has a row for
    // each. The active one is drawn from 0 to 700 and has none below 100 or at 700.
    if (below(3))
      team.Formation = BattleFormation{.FormationId = id(below(8)),
                                       .Level = whole(10),
                                       .ActSkill = {whole(700), whole(10), 0},
                                       .PasSkill = list(8, [this] { return id((below(6) + 1) * 100 + below(11)); }),
                                       .Energy = odd(100)};
    if (below(2)) team.BuffList = list(4, [this] { return buff(); });
    team.Factor = below(3) ? 1 : odd(2);
    return team;
  }

  // Has to stand before wild_: members are initialised in the order of their declaration, and
  // wild_ draws its value from here.
  Random random_;
  const bool wild_;
  std::vector<int> units_;
  const std::vector<int>& buffs_ = allBuffs();
};

// Counts which skills have run, so that a unit that the records never reach is noticed.
struct Coverage : BattleView {
  std::set<int> skills;
  void skillStarted(const mxHero&, const Skill& skill) override { skills.insert(skill.skillId); }
  // Goes through a unit's skills from its first id upwards and stops at the first id without a
  // definition. Skills without `act` are passed over.
  void report() const {
    for (const int unit : unitsWithSkills())
      for (int id = unit * 10; const SkillDef* def = findSkillDef(id); ++id)
        if (def->act && !skills.contains(id)) std::printf("skill %d never ran\n", id);
  }
};

// Walks down through arrays and objects, so that a single infinity or NaN at any depth is found.
// Whatever is no double counts as finite.
bool isFinite(const Json& value) {
  if (value.is_double()) return std::isfinite(value.get_double());
  if (value.is_array()) return std::ranges::all_of(value.get_array(), isFinite);
  return !value.is_object() ||
         std::ranges::all_of(value.get_object(), [](const auto& member) { return isFinite(member.value()); });
}
}  // namespace

int main(int argc, char** argv) {
  // Looks at the last argument only. Taking it off argc keeps it from being read as a number: of
  // `3000 --log` the count 3000 remains, and the first seed is 1.
  const bool withLog = argc > 1 && std::string_view(argv[argc - 1]) == "--log";
  argc -= withLog;
  const int count = argc > 1 ? optionNumber("the count", argv[1]) : 20000;
  const int first = argc > 2 ? optionNumber("FIRST_SEED", argv[2]) : 1;
  int failed = 0;
  long long frames = 0;
  Coverage coverage;
  // Each record is made from its own seed, so a failed one can be run by itself: record 4711 with
  // `fuzz_battles 1 4711 --log`.
  for (int seed = first; seed < first + count; ++seed) {
    Records records(static_cast<std::uint64_t>(seed));
    const BattleTables tables = records.tables();
    BattleLog log;
    // The battle gets one view. With --log that is the log, so coverage stays empty and is not
    // reported at the end.
    Battle battle(records.record(), tables, withLog ? static_cast<BattleView*>(&log) : &coverage);
    while (!battle.isFinished() && battle.frame() < LONGEST_FRAMES) {
      battle.advance(FRAME_TICKS);
      if (battle.frame() % 1000 == 0) battle.touch(TouchKind::Reborn, seed % 2);  // in case it is offered
    }
    frames += battle.frame();
    const Json result = toJson(battle.result());
    if (withLog) std::printf("record %d\n%s%s\n", seed, log.text().c_str(), toText(result).c_str());
    const bool sound = isFinite(result);
    if (battle.isFinished() && sound) continue;
    // A record with both faults is named for its numbers only.
    ++failed;
    std::printf("record %d %s\n", seed, sound ? "does not end" : "gives numbers that are none");
  }
  if (!withLog) coverage.report();
  std::printf("%d battles, %lld frames, %d failed\n", count, frames, failed);
  return failed != 0;
}
