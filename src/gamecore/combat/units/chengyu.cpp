/*
 * Spreads Zuzhou with the normal attack and lets the big skill weaken those who carry it. Entries
 * 3 and 4 mostly work through others: they raise the terms of attack and blight, and entry 3 also
 * adds the chance to weaken.
 */
#include "gamecore/combat/skill_kit.h"

// He curses, and weakens the cursed. To strike he steps out in front of his own line.
namespace {
Cast& stepOut(Cast& c) { return c.chargeTo(getFormationRowFrontPos(c.hero.forceType, c.first()->slot())); }

void attack(Cast& c) {
  stepOut(c.part(3)).start().at(20_f).hit(all<with<3, gives<Xuruo, 300>>, gives<Zuzhou, 300>>);
  c.recover().retreat().finish();
}

void blight(Cast& c) {
  c.opening().part(4).start().at(36_f).targetBomb().sound(SOUND_RISE).at(48_f).hit(against<Zuzhou, gives<Xuruo>>);
  c.recover().retreat().undim().finish();
}

// It rolls down the row from front to back.
void wave(Cast& c) {
  stepOut(c).start();
  // Columns 1, 2 and 3 are struck at 15, 20 and 25. Each call keeps its own copy of `column`,
  // since it runs after the loop has ended.
  for (int column = 1; column <= 3; ++column)
    c.at(10_f + column * 5_f).call([column](Cast& c) {
      for (mxHero* target : c.targets)
        if (getTargetFormationColumn(target->slot()) == column) c.strike(*target, steals<10>);
    });
  c.recover().retreat().finish();
}

// Two living enemies are few, three are not.
bool facesFew(const mxHero& hero) { return hero.battle.getLivedHeroCount(getFlipForceType(hero.forceType)) < 3; }

constexpr SkillDef chengyu[] = {
    {.aim = front, .raisedBy = 3, .act = attack},
    {.aim = enemies,
     .raisedBy = 4,
     .raisedWhen = [](const Skill& s, const mxHero&) { return facesFew(s.hero); },
     .act = blight},
    {.aim = frontRow, .act = wave},
    {.part = showsIcon},
    {.when = [](Cast& c) { return facesFew(c.hero); }, .part = showsIcon},
};
constexpr Unit units[] = {{1018, chengyu}};
}  // namespace

UnitRows chengyuUnits() { return units; }
