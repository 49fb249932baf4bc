/*
 * Turns what a battle tells its view into lines of text. An event method builds a short phrase and
 * hands it to one of the two `line` methods; the one that takes a hero puts the hero's name in
 * front and passes on to the other, which adds the time and appends to `text_`. The time is read
 * through `battle_`, so `begins` has to come before the first event.
 */
#include "gamecore/combat/battle_log.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
std::string nameOf(const mxHero& hero) {
  return (hero.forceType == ForceType::Left ? "L" : "R") + numText(hero.slot()) + " " + hero.record.name;
}
// Only a value above zero gets a sign here: a negative one brings its own minus, and zero stays
// bare.
std::string signedText(double value) { return (value > 0 ? "+" : "") + numText(value); }
std::string sideName(ForceType side) { return side == ForceType::Left ? "left" : "right"; }

// Whole numbers only, so that every build writes the same digits.
std::string timeText(Ticks now) {
  // Widened before the multiplication, as an int would overflow after about 550 seconds of ticks.
  // 33280 ticks give 33280000 / 3900 = 8533 thousandths, written as 8.533.
  const long long thousandths = static_cast<long long>(now) * 1000 / TICKS_PER_SECOND;
  // Adding 1000 and cutting the first digit keeps leading zeros: 40 becomes 1040, then "040".
  std::string text = numText(thousandths % 1000 + 1000).substr(1);
  text = numText(thousandths / 1000) + "." + text;
  // Pads to nine characters so that the columns line up. The size is unsigned, so without the test
  // a longer text would wrap round to a huge count of spaces.
  return std::string(text.size() < 9 ? 9 - text.size() : 0, ' ') + text;
}
}  // namespace

void BattleLog::line(std::string_view what) {
  text_ += timeText(battle_->now());
  text_ += "  ";
  text_ += what;
  text_ += '\n';
}
void BattleLog::line(const mxHero& hero, std::string_view what) { line(nameOf(hero) + "  " + std::string(what)); }

void BattleLog::combatState(CombatState state) {
  // Indexed by the value of CombatState, so the order must follow the enum, and a new state needs
  // a name here.
  static constexpr std::string_view names[] = {"", "versus", "ready", "fight", "finish"};
  line("=== " + std::string(names[static_cast<size_t>(state)]));
}
void BattleLog::round(int round) { line("--- round " + numText(round)); }
void BattleLog::wave(ForceType side, int number) { line("=== " + sideName(side) + " side, wave " + numText(number)); }
void BattleLog::ring(const mxHero* target, Ticks) {
  if (target)
    line(*target, "ring opens");
  else
    line("ring closes");
}
void BattleLog::ringGraded(EQTEEval eval) { line("ring graded " + numText(static_cast<int>(eval))); }
void BattleLog::energyBall(int number, ForceType side, Vec2) {
  line("energy ball " + numText(number) + " of the " + sideName(side) + " side");
}
void BattleLog::energyBallGathered(int number, double energy) {
  line("energy ball " + numText(number) + " gathered, " + signedText(energy));
}
void BattleLog::legendStarted(ForceType side, int formation) {
  line("legend " + numText(formation) + " of the " + sideName(side) + " side");
}
void BattleLog::rebornOffered() { line("second life offered"); }

void BattleLog::heroState(const mxHero& hero, HeroState state) {
  if (state == HeroState::Die) line(hero, "falls");
  if (state == HeroState::Revive) line(hero, "gets up");
}
void BattleLog::skillStarted(const mxHero& hero, const Skill& skill) { line(hero, "skill " + numText(skill.skillId)); }

void BattleLog::hpChanged(const mxHero& hero, const mxHero* by, double value, ECombatBubble kind, Floating) {
  const bool violent = kind == ECombatBubble::NormalViolentDecHp || kind == ECombatBubble::WeakedViolentDecHp;
  // HP is read when the call arrives, so the number in brackets includes this change only if the
  // caller made it before telling the view.
  line(hero,
       signedText(value) + (violent ? "!" : "") + (by ? " by " + nameOf(*by) : "") + "  (" + numText(hero.curHp) + ")");
}
void BattleLog::mpChanged(const mxHero& hero, double value, bool) {
  line(hero, "MP " + signedText(value) + "  (" + numText(hero.curMp) + ")");
}
void BattleLog::bubble(const mxHero& hero, ECombatBubble kind, Ticks) {
  if (kind == ECombatBubble::Immune) line(hero, "immune");
  if (kind == ECombatBubble::Unhit) line(hero, "dodges");
}
// `endRound` can stand for the length, since `curRound` counts the holder's turns from 0.
// Buff::begin tells the view before it asks the row's condition, so a buff written here need not
// act.
void BattleLog::buff(const mxHero& hero, const Buff& buff, bool begins) {
  const std::string id = numText(buff.record.id);
  if (!begins)
    line(hero, "buff " + id + " ends");
  else
    line(hero,
         "buff " + id + " for " + numText(buff.endRound) + (buff.attacker ? " by " + nameOf(*buff.attacker) : ""));
}
void BattleLog::mowen(const mxHero& hero, int buffId) { line(hero, "inscription " + numText(buffId)); }
void BattleLog::missile(const mxHero& from, const mxHero& to, int, EPathType, Ticks) {
  line(from, "missile to " + nameOf(to));
}
