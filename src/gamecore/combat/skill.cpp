/*
 * Works out how strong a hero's skill is, starts and ends its runs, and lets those it hit react.
 * exec() resets the counters and calls run(), which has a Cast write a timeline and gives that to
 * the hero. A run on behalf of another skill is numbered and timed on that lead skill, so
 * isActioning() of the lead covers a whole chain. Targets gather in hited_ on the way and answer
 * in checkHitedTargetPassiveSkill() when the skill is over.
 */
#include "gamecore/combat/skill.h"

#include "engine/log.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/cast.h"
#include "gamecore/combat/formula.h"
#include "gamecore/combat/hook.h"

namespace {
// A skill without a row fights with the strength of a plain one.
const BattleTables::Skill& rowOf(const BattleTables& tables, int skillId) {
  // Static, because Skill::row keeps a reference to it.
  static const BattleTables::Skill plain;
  const auto* row = BattleTables::find(tables.skills, skillId);
  if (!row) warnOnce("invalid skill: skillId=" + numText(skillId));
  return row ? *row : plain;
}

Terms recordTerms(const BattleTables::Skill& row, int level) {
  // The factor grows by a half every five levels: 1 for levels 1 to 5, 1.5 from level 6. A baseVar
  // of 100 and a growthVar of 10 give 160 * 1.5 = 240 at level 6.
  return {row.baseRatio / 100, (row.baseVar + row.growthVar * level) * std::floor((level + 9.0) / 5) * 0.5};
}
}  // namespace

// record is computed from row, so row has to stay declared before it in the class.
Skill::Skill(mxHero& hero, const SkillDef& def, int skillId, int level)
    : hero(hero),
      def(def),
      skillId(skillId),
      index(skillId % 10),
      level(level),
      row(rowOf(hero.battle.tables, skillId)),
      record(recordTerms(row, level)),
      trigger(def.trigger) {}

Terms Skill::termsOf(const SkillDef& form, const mxHero& target) const {
  // A form's own function goes before everything else, and raisedBy is then not looked at.
  if (form.terms) return form.terms(*this, target);
  if (!form.raisedBy || (form.raisedWhen && !form.raisedWhen(*this, target))) return record;
  return record.raised(of(form.raisedBy, target));
}

Terms Skill::of(int other, const mxHero& target) const {
  const Skill* const skill = hero.skill(other);
  if (!skill || asksAnother_) return {};  // a strange record can have two skills that raise each other
  asksAnother_ = true;
  const Terms terms = skill->terms(target);
  asksAnother_ = false;
  return terms;
}

std::string_view Skill::sequence(const SkillDef& form) const {
  static constexpr std::string_view names[] = {ANIMATION_SEQUENCE_PHYATTACK, ANIMATION_SEQUENCE_SKILL1,
                                               ANIMATION_SEQUENCE_SKILL2,    ANIMATION_SEQUENCE_SKILL3,
                                               ANIMATION_SEQUENCE_SKILL4,    ANIMATION_SEQUENCE_SKILL5};
  if (!form.sequence.empty()) return form.sequence;
  return index < static_cast<int>(std::size(names)) ? names[index] : std::string_view{};
}

// ---- Runs ----

void Skill::exec(bool repeat) {
  repeating = repeat;
  if (hero.is(EBuff::RendeShield)) hero.addMp(20);
  // The promise of critical hits is used up here, even if the run then does not take place.
  mustViolent = std::exchange(hero.nextMustViolent, false);
  hited_.clear();
  hitCount = 0;
  run(nullptr);
}

bool Skill::run(Cast* from, const SkillDef* form, int argument) {
  const SkillDef& rules = form ? *form : def;
  const Ref<Cast> cast = make<Cast>(*this, rules, from, argument);
  if (rules.instead && rules.instead(*cast)) return true;
  if (!rules.act || !cast->admit()) return false;

  Skill& lead = cast->source;
  // `act` may hand over to another skill, which raises the lead's count: from 4 to 5 tells that a
  // timeline was started, although this run wrote no step.
  const int before = lead.runs_;
  hero.battle.view.skillStarted(hero, *this);
  const Ref<Line> line = make<Line>();
  // The line holds the cast, which its steps still need after this function has returned.
  line->keepAlive.push_back(cast);
  cast->line_ = line.get();
  rules.act(*cast);
  cast->line_ = nullptr;
  if (line->steps.empty()) return lead.runs_ != before;  // it has acted at once, or handed over

  cast->number_ = ++lead.runs_;
  lead.actioning_ = true;
  lead.until_ = hero.timeline.time(hero.battle.now()) + static_cast<Ticks>(rules.timeout * TICKS_PER_SECOND);
  hero.startLine(line, lead);
  return true;
}

bool Skill::isNeedExecDeathSkill() {
  if (trigger != Trigger::DeathAttack || !def.once || triggered || !def.act) return false;
  Cast cast(*this, def, nullptr);
  return !def.when || def.when(cast);
}

bool Skill::isActioning() {
  // A last resort: updateRoundEndFlag() waits for this to become false, so a run that never ends
  // would hold up the turn.
  if (actioning_ && hero.timeline.time(hero.battle.now()) >= until_) {
    actioning_ = false;
    warnOnce("skill did not end: skillId=" + numText(skillId));
  }
  return actioning_;
}

void Skill::immediatelyEnd() {
  hero.moving = false;
  // Cleared first, so that whatever the reactions ask finds this skill over.
  actioning_ = false;
  checkHitedTargetPassiveSkill();
}

// ---- Reactions of those it hit ----

// Hits count for the skill that the battle started and for that of the turn: their end lets the targets react.
void Skill::addHitedTarget(mxHero& target) {
  for (Skill* skill : {source, hero.curSkill})
    if (skill) addOnce(skill->hited_, target);
}

void Skill::checkHitedTargetPassiveSkill() {
  Battle& battle = hero.battle;
  if (repeating || battle.qte.isVisible() || !battle.inFight()) return;
  // Taken out before the walk, so that hits added by the reactions do not disturb it and nobody
  // answers twice.
  const Heroes hited = std::exchange(hited_, {});
  for (mxHero* target : hited) {
    target->execPassiveSkill(target->isDie() ? Trigger::DeathAttack : Trigger::Beattacked);
    tell(*target, &Hook::attacked);
    if (index == 0 && hero.is(EBuff::Mowen40004) && battle.isSucceedRate(100)) {
      battle.view.mowen(hero, EBuff::Mowen40004);
      target->addMp(-target->curMp);
    }
  }
}

// A passive answers at most six attacks in a round of the battle.
bool Skill::isBeattackMaxLimit() {
  if (trigger != Trigger::Beattacked) return false;
  if (const int round = hero.battle.round.getAccumRound(); round != limitRound_) {
    limitRound_ = round;
    limitCount_ = 0;
  } else {
    ++limitCount_;
  }
  // The first attack of a round counts as 0, so the sixth gives 5 and passes, and the seventh
  // gives 6 and is refused.
  return limitCount_ > 5;
}
