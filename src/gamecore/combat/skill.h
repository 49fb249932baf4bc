// A skill is a row of data and one function that writes the timeline of a run. skill_kit.h tells how rows are written.
#pragma once
#include <span>

#include "gamecore/combat/hero.h"
#include "gamecore/combat/target.h"

class Cast;
struct Hit;
struct Hook;
struct Skill;

enum class Trigger { None, InitShow, Beattacked, DeathAttack };

struct SkillDef {
  Aim aim{};                        // whom it is for; heroes picked so are `targets`
  Trigger trigger = Trigger::None;  // what starts a passive; skills without one run in turns or through others
  const Hook* hook = nullptr;       // what it changes in the shared rules: see hook.h
  std::string_view sequence{};      // the motion, where it is not the one of the skill's index
  Ticks length = 0;                 // of the motion, where recover() is to wait for something else
  bool rises = true;                // the row's rise effect shows at the start, `riseAfter` later
  Ticks riseAfter = 0;
  bool lifts = true;         // its targets are lit up from the start, on the dimmed field
  bool startles = true;      // whom it hurts flinches
  bool once = false;         // once per life
  bool onRepeat = false;     // its part is added to a reaction ring's repeat as well
  bool spread = false;       // numbers scatter sideways
  bool arc = false;          // missiles fly in an arc
  bool showsEnergy = false;  // the hero's counter is seen
  int sections = 1;          // hits that share the damage of one
  double timeout = 9;        // seconds of its hero after which nobody waits for it any more

  int raisedBy = 0;  // the passive that strengthens its terms
  bool (*raisedWhen)(const Skill&, const mxHero& target) = nullptr;
  Terms (*terms)(const Skill&, const mxHero& target) = nullptr;  // in place of the row's

  // Asked before each hit.
  bool clearsShields = false;
  bool (*mustViolent)(const Skill&, const mxHero& target) = nullptr;
  bool (*cannotMiss)(const Skill&, const mxHero& target) = nullptr;
  bool (*mustKill)(const Skill&, const mxHero& target) = nullptr;
  double (*violentRate)(const Skill&, const mxHero& target) = nullptr;                // per mille
  std::optional<double> (*realDamage)(const Skill&, const mxHero& target) = nullptr;  // in place of the formula's

  void (*init)(Skill&) = nullptr;    // when the hero is built
  bool (*when)(Cast&) = nullptr;     // false: nothing happens
  bool (*instead)(Cast&) = nullptr;  // true: another skill runs in its place
  void (*act)(Cast&) = nullptr;      // writes the timeline of a run
  void (*part)(Cast&) = nullptr;     // writes steps into the timeline of another skill
};

// The points that a hero gathers on his card, for a skill that `showsEnergy`.
struct Pips {
  int most = 1000;
  std::string_view picture = "energy";  // in image/qn_combat/console
};

// A unit's skills by index, and what else the rules know of it.
struct Unit {
  int id = 0;
  std::span<const SkillDef> skills{};
  std::array<short, 5> distances{};  // from its target, as it strikes with each skill: by looks, as the pips
  Pips pips{};
  bool opensRing = true;     // its hits can begin a reaction
  bool serves = false;       // a boss's man: the statistics leave him out
  bool waits = false;        // enters when his boss calls him
  bool leavesEnergy = true;  // for a legend, when it falls
  bool takesBuffs = true;
  double worthAlone = 1;                // how many times its own power the team has that it is a match for by itself
  void (*newRound)(mxHero&) = nullptr;  // a round of its wave begins
};
// The units that a file of units/ gives.
using UnitRows = std::span<const Unit>;

// The row of a skill id; null for a skill that nobody has. Units without a file of their own fight with plain strikes.
const SkillDef* findSkillDef(int skillId);
std::vector<int> unitsWithSkills();  // the ids of all that have a file
const Unit& unitOf(int id);          // without a file a plain one
const Pips& pipsOf(int avatarId);
// How far from its target an attacker of this look stands when it strikes with that skill.
int getBeattackOffset(int avatarId, int skillSeqIndex);

// One skill of one hero in one battle.
struct Skill {
  Skill(mxHero& hero, const SkillDef& def, int skillId, int level);

  mxHero& hero;
  const SkillDef& def;
  const int skillId;
  const int index;  // 0 normal attack, 1 big skill, 2 active skill, 3 and 4 passives
  const int level;
  const BattleTables::Skill& row;
  const Terms record;  // the row's terms at this level

  Terms terms(const mxHero& target) const { return termsOf(def, target); }
  Terms termsOf(const SkillDef& form, const mxHero& target) const;
  // The terms of another skill of the hero; nothing when it has none of that index.
  Terms of(int index, const mxHero& target) const;
  std::string_view sequence(const SkillDef& form) const;

  // Starts a run for the battle's rules: in a turn, for a trigger, as the repeat that a reaction ring grants.
  void exec(bool repeat = false);
  // Starts a run, `from` another run of the same hero or from none. False when it does not take place.
  bool run(Cast* from, const SkillDef* form = nullptr, int argument = 0);
  bool isActioning();                                                   // also ends a run that has lasted too long
  bool isRunning(int run) const { return actioning_ && run == runs_; }  // and nothing has taken over from that run
  void end() { actioning_ = false; }
  void immediatelyEnd();
  void addHitedTarget(mxHero& target);
  void addEvadedHit(mxHero& target) { hited_.push_back(&target); }  // each is answered, not only the first
  void checkHitedTargetPassiveSkill();
  bool isBeattackMaxLimit();
  bool isNeedExecDeathSkill();

  Trigger trigger;
  bool repeating = false;       // the run is a repeat granted by the reaction ring
  bool mustViolent = false;     // this run always lands critical hits
  bool triggered = false;       // a skill that acts once per life has acted
  int hitCount = 0;             // damaging hits since it was started
  Skill* source = nullptr;      // the skill on whose behalf it last ran
  int contextIsActioning = -1;  // the big skill cut into the hero's own turn (1) or not (0)

  // For the unit's own use; kept for the battle.
  double number = 0;
  int count = 0;
  int round = -1;  // see Cast::firstOfRound
  mxHero* partner = nullptr;

 private:
  bool actioning_ = false;
  mutable bool asksAnother_ = false;  // for its terms, just now
  int runs_ = 0;                      // timelines started by it and on its behalf
  Ticks until_ = 0;                   // by the time of its hero, who may stand still while others perform
  Heroes hited_;
  int limitRound_ = -1, limitCount_ = 0;
};
