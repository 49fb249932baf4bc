/*
 * Runs a fighter whose last two rows work on one DamageStore kept in the hero's own state.
 * InitShow sizes the store, the hook of that row fills it from physical hits, and incite empties
 * it into an ally's next damage once it is full. Her attack and dance spread Zhanli, which
 * sowDiscord then looks for.
 */
#include "gamecore/combat/skill_kit.h"

// She punishes those who tremble, and hands what fighters did to her to the strongest of her side.
namespace {
struct Diaochan {
  DamageStore store{};
};
DamageStore& storeOf(const mxHero& hero) { return hero.own<Diaochan>().store; }

void charms(Hit& h) {
  if (h.target.isType(EHeroType::VIT)) steals<10>(h);
}
void attack(Cast& c) { c.part(4).melee(8_f, all<gives<Zhanli, 500>, charms>).finish(); }

void dance(Cast& c) {
  c.opening().start().at(31_f).targetEffect().sound(SOUND_RISE);
  c.at(63_f).hit(all<against<Zhanli, gives<Hunluan>>, gives<Zhanli, 500>>).recover().retreat().undim().finish();
}

// When nobody trembles she dances instead.
void sowDiscord(Cast& c) {
  // If the chain to dance is refused, the cast goes on with nobody to hit.
  if (whoIs(c.targets, Zhanli).empty() && c.chain(1)) return;
  const Act narrow = [](Cast& c) {
    // Narrowed at 27_f and not at the start, so only those who are in Zhanli at that moment are
    // hit.
    c.targets = whoIs(c.targets, Zhanli);
    // The maximum of an empty range is undefined, hence the test.
    if (c.first())
      c.marked = {std::ranges::max(c.targets, {}, [](const mxHero* h) { return h->attr(EAttrType::STR); })};
  };
  c.part(4).start().at(2_f).targetEffect().at(27_f).call(narrow).hit(ifMarked<gives<Hunluan>>).recover().finish();
}

void openStore(Cast& c) {
  showsIcon(c);
  storeOf(c.hero).max = c.amount(c.hero.getAttack());
  c.hero.bar = &storeOf(c.hero);
}

bool hasFullStore(Cast& c) {
  const DamageStore& store = storeOf(c.hero);
  // Without the test of max, a store not yet sized would count as full, since 0 equals 0. The
  // tolerance absorbs rounding in the halves that are added.
  return store.max > 0 && std::abs(store.max - store.value) <= 0.1;
}
void incite(Cast& c) {
  const auto handOver = [](Cast& c, mxHero& ally) {
    // The exchange empties the store as it hands it over, so filling starts again from 0.
    ally.nextDamageAbs = std::exchange(storeOf(c.hero).value, 0);
    c.bubble(ally, ECombatBubble::PhysicMagicDamageUp);
    c.give(ally, Baonu);
  };
  c.start().at(7_f).each(handOver).call(healsTargets).sound(SOUND_RISE).recover();
}

constexpr Hook diaochanSkill3{
    .takes = {.place = 260, .when = byPhysic, .leaves = share<50>, .also = [](const Damage& d) {
                storeOf(d.target).add(d.value * 0.5);
              }}};
constexpr SkillDef diaochan[] = {
    {.aim = front, .riseAfter = 5_f, .act = attack},
    {.aim = enemies, .act = dance},
    {.aim = enemies, .act = sowDiscord},
    {.trigger = Trigger::InitShow, .hook = &diaochanSkill3, .act = openStore},
    {.aim = allyBy(ETargetType::Condition_MaxForce),
     .sequence = ANIMATION_SEQUENCE_SKILL5,
     .when = hasFullStore,
     .part = incite},
};
constexpr Unit units[] = {{4009, diaochan, {80}}};
}  // namespace

UnitRows diaochanUnits() { return units; }
