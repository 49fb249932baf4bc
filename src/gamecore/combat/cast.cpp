#include "gamecore/combat/cast.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"

namespace {
// Straight missiles keep one speed; those in an arc are thrown at 45 degrees. A target that no such throw can reach is
// met in a straight line.
Ticks flightTime(Vec2 from, Vec2 to, bool arc) {
  const double dx = std::abs(static_cast<double>(to.x) - from.x), dy = static_cast<double>(to.y) - from.y;
  const double reach = (dx - dy) / 300;
  const double seconds =
      arc && reach > 0 ? std::sqrt(reach / 4.9) : std::min(std::sqrt(dx * dx + dy * dy) / MISSILE_SPEED, 0.6);
  return static_cast<Ticks>(seconds * 3000 + 0.5);
}
}  // namespace

// ---- Hits ----

void Hit::give(EBuff buff, double value) const { cast.give(target, buff, value); }
bool Hit::chance(double perMille) const { return cast.battle.isSucceedRate(perMille); }
bool Hit::first() const {
  const auto& struck = cast.struck_;
  return std::ranges::count_if(struck, [this](const mxHero* hero) { return target.isSame(hero); }) <= 1;
}
double Hit::drain(double n) const {
  const double taken = std::min(target.curMp, n);
  if (taken > 0) target.addMp(-taken);
  return taken;
}
void Hit::steal(double n) const {
  if (const double taken = drain(n); taken > 0) cast.hero.addMp(taken);
}

// ---- A run ----

Cast::Cast(Skill& skill, const SkillDef& def, Cast* from, bool repeat, int argument)
    : skill(skill),
      def(def),
      hero(skill.hero),
      battle(hero.battle),
      from(from),
      source(from ? from->source : skill),
      repeat(repeat),
      argument(argument) {}

bool Cast::pick(Aim aim) {
  Heroes picked = selectTarget(hero, skill.index, def.aim.side, aim);
  if (picked.empty()) return false;
  targets = std::move(picked);
  return true;
}
bool Cast::repick() { return pick(def.aim); }
bool Cast::repick(Aim aim) { return pick(aim); }

bool Cast::chance(double perMille) const { return battle.isSucceedRate(perMille); }
Heroes Cast::friends() const { return battle.getLiveHeros(hero.forceType); }
Heroes Cast::foes() const { return battle.getLiveHeros(enemySide()); }
int Cast::friendCount() const { return battle.getLivedHeroCount(hero.forceType); }
int Cast::foeCount() const { return battle.getLivedHeroCount(enemySide()); }

Hit Cast::strike(mxHero& target, Strike extra) {
  Hit hit = calcDamage(*this, target);
  if (hit.damage <= 0) return hit;
  ++landed;
  dealt += hit.damage;
  violent |= hit.violent;
  killed |= hit.killed;
  struck_.push_back(&target);
  target.playBehit(skill.row.hitEffectId, skill.index == 1);
  if (extra) extra(hit);
  return hit;
}

void Cast::hitAll(Strike extra) {
  ++strikes;
  const Heroes struck = targets;  // an extra may pick anew
  for (mxHero* target : struck) strike(*target, extra);
}

double Cast::heal(mxHero& target, double amount) {
  const double gained = calcCure(battle, &hero, target, &skill, amount);
  battle.view.effect(target, CURE_EFFECT, 0);
  return gained;
}

void Cast::give(mxHero& target, EBuff buff, double value, double second) {
  battle.buffs.give(buff, &hero, target, value, second);
}
void Cast::giveFor(mxHero& target, EBuff buff, double param1, double param2, int turns) {
  battle.buffs.createBuff(&hero, target, buff, param1, param2, turns);
}

void Cast::jump(Ticks into) {
  if (!first()) return;
  hero.moving = true;
  hero.moveTo(first()->getBeattackPosition(hero, skill.index), 0);
  if (into) hero.play(skill.sequence(def), into);
}

bool Cast::chain(int index, const SkillDef* form, int argument) {
  Skill* next = hero.skill(index);
  if (!next || !next->run(this, form, argument)) return false;
  over_ = true;
  return true;
}

void Cast::icon(Ticks delay) {
  if (skill.index >= 2) battle.view.skillIcon(hero, skill.skillId, delay);
}
void Cast::bubble(mxHero& on, ECombatBubble kind) { battle.view.bubble(on, kind, 0); }
void Cast::effect(mxHero& on, int effectId, Ticks delay) {
  if (effectId) battle.view.effect(on, effectId, delay);
}
void Cast::bomb(ForceType side, Vec2 at, int effectId) {
  if (effectId) battle.view.bomb(hero, side, at, effectId, 0);
}
void Cast::playSound(std::string_view path) { battle.view.sound(path); }

// ---- Writing the timeline ----

Cast& Cast::add(std::function<void()> step) {
  line_->add(std::move(step));
  return *this;
}

Cast& Cast::opening() {
  if (hero.forceType == ForceType::Left) line_->wait(BIGSKILL_FLASH_TIME);
  dimmed_ = true;
  return add([this] {
    battle.showDark(hero);
    battle.pauseExclude(hero);
  });
}

Cast& Cast::charge(Ticks time) {
  return chargeTo(first() ? first()->getBeattackPosition(hero, skill.index) : hero.fixPosition, time);
}

Cast& Cast::chargeTo(Vec2 place, Ticks time) {
  add([this, place, time] {
    hero.moving = true;
    hero.moveTo(place, time);
  });
  line_->wait(time);
  return *this;
}

Cast& Cast::start(std::string_view sequence) {
  const std::string_view motion = sequence.empty() ? skill.sequence(def) : sequence;
  length_ = def.length ? def.length : sequenceTime(motion);
  blows_.emplace_back();
  add([this, motion, number = blows_.size() - 1] {
    icon();
    hero.play(motion);
    battle.view.blows(hero, blows_[number]);
    if (def.rises) effect(hero, skill.row.riseEffectId, def.riseAfter);
    if (dimmed_)
      for (const mxHero* target : targets) battle.view.lifted(*target);
  });
  started_ = line_->end;
  last_ = 0;
  return *this;
}

Cast& Cast::startFallen() {
  length_ = COMBAT_DEATHATTACK_EFFECT_TIME;
  add([this] {
    icon();
    effect(hero, COMBAT_DEATHATTACK_EFFECT);
    playSound(COMBAT_DEATHATTACK_SOUND);
  });
  started_ = line_->end;
  last_ = 0;
  return *this;
}

Cast& Cast::at(Ticks time) {
  last_ = time;
  line_->end = std::max(line_->end, started_ + time);
  return *this;
}
Cast& Cast::then(Ticks time) { return at(line_->end - started_ + time); }

void Cast::noteBlow() {
  if (!blows_.empty()) blows_.back().push_back(line_->end - started_);
}

Cast& Cast::hit(Strike extra) {
  noteBlow();
  return add([this, extra] { hitAll(extra); });
}
Cast& Cast::call(std::function<void(Cast&)> act) {
  return add([this, act = std::move(act)] { act(*this); });
}
Cast& Cast::sound(std::string_view path) {
  return add([this, path] { playSound(path); });
}
Cast& Cast::targetEffect() {
  return add([this] {
    for (mxHero* target : targets) effect(*target, skill.row.targetEffectId);
  });
}

Cast& Cast::targetBomb() {
  return add([this] {
    if (const mxHero* target = first())
      bomb(target->forceType, getCombatHeroPos(target->forceType, 5), skill.row.targetEffectId);
  });
}

Cast& Cast::part(int index) {
  Skill* other = hero.skill(index);
  if (!other || repeat || !other->def.part) return *this;
  other->source = &source;
  const Ref<Cast> cast = make<Cast>(*other, other->def, this, false, 0);
  if ((other->def.when && !other->def.when(*cast)) || (other->def.once && std::exchange(other->triggered, true)))
    return *this;
  line_->keepAlive.push_back(cast);
  cast->line_ = line_;
  other->def.part(*cast);
  cast->line_ = nullptr;
  return *this;
}

Cast& Cast::recover() { return recover(last_); }
Cast& Cast::recover(Ticks since) {
  line_->wait(std::max(length_ - since, 0.1_s));
  return *this;
}

Cast& Cast::retreat() {
  add([this] { hero.moveTo(hero.fixPosition, FIGHT_RETREAT_TIME); });
  line_->wait(FIGHT_RETREAT_TIME);
  return *this;
}

Cast& Cast::undim() {
  return add([this] {
    battle.hideDark(hero);
    battle.resumeExclude(hero);
  });
}

void Cast::rest() {
  hero.idle();
  if (end_ == End::OnTime) source.checkHitedTargetPassiveSkill();
}

void Cast::finish(Next next) {
  add([this, next] {
    if (!next || !next(*this)) rest();
  });
  line_->wait(FIGHT_NORMAL_WAIT_TIME);
  add([this] {
    timeOver_ = true;
    if (end_ == End::OnTime)
      endRun();
    else
      tryEndInAir();
  });
}
void Cast::finishInAir() {
  end_ = End::InAir;
  finish();
}
void Cast::finishJoined(Next next) {
  end_ = End::Joined;
  joined_ = next;
  finish();
}

void Cast::endRun() {
  if (std::exchange(over_, true)) return;
  source.end();
}

void Cast::later(Ticks time, Act act) {
  const Ref<Line> line = make<Line>();
  line->keepAlive.push_back(this);
  line->wait(time);
  line->add([this, act] { act(*this); });
  battle.clock.playLoose(line, &hero);
}

// ---- Missiles ----

// They fly and strike whether or not anybody draws them.
Cast& Cast::launch(Flight flight) {
  ++launches_;
  noteBlow();
  return add([this, flight] {
    --launches_;
    flight_ = flight;
    const Heroes struck = targets;
    for (mxHero* target : struck) fly(*target, flight);
    tryEndInAir();
  });
}

void Cast::fly(mxHero& target, const Flight& flight) {
  ++flying_;
  const Ticks time = flightTime(hero.position, target.position, def.arc);
  battle.view.missile(hero, target, skill.row.flyEffectId, def.arc ? EPathType::Bezier : EPathType::Line, time);
  const Ref<Line> line = make<Line>();
  line->keepAlive.push_back(this);
  line->wait(time);
  line->add([this, &target, flight] { arrive(target, flight); });
  battle.clock.playLoose(line, &hero);
}

void Cast::arrive(mxHero& target, const Flight& flight) {
  target.resume();
  const Hit hit = target.isGone ? Hit{*this, target} : strike(target);
  const Ref<Line> line = make<Line>();
  line->keepAlive.push_back(this);
  line->wait(FIGHT_RANGEWAIT_TIME);
  line->add([this, hit, flight] { arrived(hit, flight); });
  battle.clock.playLoose(line, &hero);
}

void Cast::arrived(Hit hit, const Flight& flight) {
  if (flight.each) flight.each(hit);
  if (flight.hit && hit.damage > 0) flight.hit(hit);
  --flying_;
  tryEndInAir();
}

// Over when every launch has been made and every missile has struck.
void Cast::tryEndInAir() {
  if (end_ == End::OnTime || over_ || launches_ > 0 || flying_ > 0) return;
  if (end_ == End::Joined && !timeOver_) return;
  const Next next = end_ == End::Joined ? joined_ : flight_.then;
  if (next && next(*this)) return;
  endRun();
  source.checkHitedTargetPassiveSkill();
}
