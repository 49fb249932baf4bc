#include "gamecore/combat/skill_kit.h"

// He plays go on the enemy's slots and keeps a bank of five stones. A black stone weakens, a white one frightens.
namespace {
constexpr EQiziType Hei = EQiziType::Hei, Bai = EQiziType::Bai;

GoBoard& board(const Cast& c) { return c.battle.player(c.enemySide()).getCaopiQipan(); }
EQiziType underTarget(const Cast& c) { return board(c).get(c.first()->slot()); }

// Black or white; the colour counts also when the bank is full.
EQiziType bank(Cast& c) {
  const EQiziType stone = c.chance(500) ? Hei : Bai;
  c.hero.energyCaopi.add(stone);
  return stone;
}

// Sets a stone, or lifts one, and keeps the run going until it lies still. `count` says how many have moved.
void move(Cast& c, int slot, EQiziType stone, Ticks apart, void (*strikes)(Cast&, int slot, EQiziType)) {
  c.hold();
  const Ref<Cast> run = &c;
  board(c).set(
      slot, stone, c.count++ * apart, [=] { strikes(*run, slot, stone); }, [=] { run->release(); });
}
void strikeWith(Cast& c, const Heroes& targets, EQiziType stone) {
  for (mxHero* target : targets)
    c.strike(*target, stone == Hei ? gives<Xuruo> : stone == Bai ? gives<Zhanli> : Strike{});
}
void onTargets(Cast& c, int, EQiziType stone) { strikeWith(c, c.targets, stone); }

// With skill 4 a stone that lands on a weakened hero earns another.
void onNeighbours(Cast& c, int slot, EQiziType stone) {
  const mxHero* under = getHeroByIndex(c.battle, c.enemySide(), slot);
  if (c.has(4) && under && !under->isDie() && under->is(Xuruo)) {
    c.iconOf(4);
    bank(c);
  }
  strikeWith(c, tenHerosEx(c.battle, c.enemySide(), slot), stone);
}

bool thenCounts(Cast& c) { return c.count > 0 && c.chain(3); }

// Where a stone lies already he plays out his bank instead.
void attack(Cast& c) {
  const Act drop = [](Cast& c) {
    if (!board(c).has(c.first()->slot())) move(c, c.first()->slot(), bank(c), 0, onTargets);
  };
  const Act next = [](Cast& c) {
    if (c.count > 0 || !c.chain(2)) c.rest();
  };
  c.start().at(19_f).sound(SOUND_RISE).call(drop).recover().call(next).finishJoined(thenCounts);
}

// Every stone of the colour under his target is lifted and strikes it once more.
void capture(Cast& c) {
  if (!board(c).has(c.first()->slot()) && c.chain(0)) return;
  const Act lay = [](Cast& c) {
    const Vec2 middle = getFormationCenterPos(c.enemySide());
    c.bomb(c.enemySide(), {middle.x, middle.y + 300}, c.skill.row.riseEffectId);
  };
  const Act lift = [](Cast& c) {
    const EQiziType colour = underTarget(c);
    for (int slot = 1; slot <= 9; ++slot)
      if (board(c).has(slot) && board(c).get(slot) == colour) move(c, slot, EQiziType::None, 14_f, onTargets);
  };
  c.opening().sound(SOUND_RISE).start().call(lay).targetBomb();
  c.at(82_f).sound(SOUND_MALE).call(lift).undim().recover().finishJoined();
}

// A full board calls for the capture; what is not played by then stays in the bank.
bool captures(Cast& c) { return board(c).isFull() && c.chain(1); }
void playOut(Cast& c) {
  const Act scatter = [](Cast& c) {
    for (EQiziType& stone : c.hero.energyCaopi.slots) {
      if (stone == EQiziType::None) continue;
      if (captures(c)) return;
      if (const int slot = board(c).findEmptyPos()) move(c, slot, stone, 0.25_s, onNeighbours);
      stone = EQiziType::None;
    }
  };
  bank(c);
  if (!captures(c)) c.start().at(19_f).call(scatter).recover().call(&Cast::rest).finishJoined(thenCounts);
}

// While white leads he grows, five times at most.
void count(Cast& c) {
  const Act profit = [](Cast& c) {
    if (board(c).count(Hei) >= board(c).count(Bai)) {
      bank(c);
      calcCure(c.battle, &c.hero, c.hero, &c.skill, c.amount(c.hero.getAttack()));
    } else if (c.skill.count++ < 5) {
      c.hero.addBuffMaxHp(0.2);
    }
    c.effect(c.hero, c.hitEffectId);
  };
  c.start().at(23_f).sound(SOUND_RISE).call(profit).recover().finish();
}

// A white stone and more magic for each of his countrymen.
int countrymen(const Cast& c) { return c.battle.getLiveCountryCount(c.hero.forceType, ECountryType::Wei) - 1; }
void enter(Cast& c) {
  const Act gather = [](Cast& c) {
    const int others = countrymen(c);
    if (others < 1) return;
    for (int i = 0; i < others; ++i) c.hero.energyCaopi.add(Bai);
    c.hero.addDealt({Scope::Magic}, c.terms() * others);
    c.bubble(c.hero, ECombatBubble::MagicDamageUp);
  };
  c.start().at(18_f).sound(SOUND_RISE).call(gather).recover().retreat().finish();
}

void showsBank(Skill& s) { s.hero.energyCaopi.visible = true; }
void shunsRing(Skill& s) {
  showsBank(s);
  s.hero.canExecQte = false;
}

constexpr SkillDef caopi[] = {
    {.aim = front, .init = showsBank, .act = attack},
    {.aim = front, .rises = false, .lifts = false, .act = capture},
    {.aim = front, .sequence = ANIMATION_SEQUENCE_PHYATTACK, .init = shunsRing, .act = playOut},
    {.when = [](Cast& c) { return !board(c).isEmpty(); }, .act = count},
    {.trigger = Trigger::InitShow, .when = [](Cast& c) { return countrymen(c) > 0; }, .act = enter},
};
constexpr Unit units[] = {{1020, caopi}};
}  // namespace

UnitRows caopiUnits() { return units; }
