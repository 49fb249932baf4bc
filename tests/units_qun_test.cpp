#include "combat_fixture.h"

namespace {
TEST(Qun, Lvbu) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.give(f.R(5), Hunluan), f.R(5).curMp = 4; },
       .trace = "phyattack 17: R5 -100, R5 MP -4, L5 MP +4, R5 +Zhanli, L5 +Baonu"},
      {.skill = 1,
       .enemies = {2, 5},
       .luck = "yn",
       .trace = "28: dim | skill1 25: R2 -100, 500?, R2 +Zhanli 41: R5 -100, 500? 57: R2 -150, R2 +Hunluan, 500? "
                "73: R5 -100, 500? 89: R2 -150, R2 +Hunluan, 500? 103: light"},
      {.skill = 2,
       .before = [](Field& f) { f.give(f.R(5), ImmuneAll); },
       .trace = "skill2 28: >R5 37: R5 -ImmuneAll, R5 -100 49: L5 MP +20"},
      // At half his HP he is roused to no avail; below it he reaches five layers and spends two.
      {.before = [](Field& f) { f.L(5).curHp = 5000; }, .trace = "skill3 | phyattack 17: R5 -100"},
      {.before = [](Field& f) { f.L(5).curHp = 4900, f.give(f.L(5), Baonu, 4); },
       .trace = "skill3 14: L5 +Baonu, L5 +PhysicMagicDamageUp 25: L5 MP +50 | phyattack 17: R5 -15, R5 -200"},
      // The second kill of a round brings no more.
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1; },
       .trace = "phyattack 17: R2 -100, L5 MP +30 | win 15: L5 +Baonu | "
                "skill2 28: >R5 37: R5 -15, R5 -100, L5 MP +30 49: L5 MP +20, L5 +115"},
  };
  expectRuns(4001, runs);
}
}  // namespace
