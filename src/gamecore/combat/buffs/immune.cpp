// Immunity to damage, and the mirror image that holds a hero until one of the two has fallen.
#include "gamecore/combat/buff_kit.h"

namespace {
// Another immunity that ends takes its mark along; it is back with the next frame.
void keepPhysic(Buff& b) { b.hero.mark(ImmunePhysic, true); }
void keepMagic(Buff& b) { b.hero.mark(ImmuneMagic, true); }
void keepBoth(Buff& b) {
  keepPhysic(b);
  keepMagic(b);
}
constexpr std::array<Term, 6> both{mark(ImmunePhysic), mark(ImmuneMagic)};

// ---- The mirror: the hero itself holds L, its image on the other side R ----

mxHero* opposite(const Buff& b) { return getHeroByIndex(b.battle, getFlipForceType(b.hero.forceType), b.hero.slot()); }

void heroFell(Buff& b) {
  if (!b.hero.isDie() || b.hero.jingxiangL != 1) return;
  b.hero.jingxiangL = 2;
  if (mxHero* image = opposite(b)) image->jingxiangR = 2;
}
void imageFell(Buff& b) {
  if (!b.hero.isDie() || b.hero.jingxiangR != 1) return;
  b.hero.jingxiangR = 2;
  if (mxHero* hero = opposite(b)) b.battle.buffs.removeHeroBuffById(*hero, JingxiangL);
}
// An image that lives to its second turn takes the hero's life.
void imageTurn(Buff& b) {
  if (b.curRound < 2 || b.hero.jingxiangR != 1 || b.hero.forceType != ForceType::Right) return;
  b.hero.jingxiangR = 2;
  b.hero.play(ANIMATION_SEQUENCE_WIN);
  mxHero* hero = opposite(b);
  if (!hero) return;
  b.battle.view.effect(*hero, 40070010, 0);
  hero->setCurHp(0);
}

constexpr BuffDef rows[] = {
    {.id = ImmunePhysic, .shield = true, .terms = {mark(ImmunePhysic)}, .frame = keepPhysic},
    {.id = ImmuneMagic, .shield = true, .terms = {mark(ImmuneMagic)}, .frame = keepMagic},
    {.id = ImmuneAll, .shield = true, .terms = both, .frame = keepBoth},
    {.id = ImmuneReborn, .terms = both, .turns = 3},
    {.id = LegionBossImmune, .shield = true, .terms = both},
    {.id = LegionBossDamage, .terms = {dealt(0.2)}},
    {.id = JingxiangL,
     .begin = [](Buff& b) { b.hero.jingxiangL = 1, b.hero.idle(); },
     .end = [](Buff& b) { b.hero.jingxiangL = 0, b.hero.idle(); },
     .frame = heroFell},
    {.id = JingxiangR,
     .begin = [](Buff& b) { b.hero.jingxiangR = 1, b.hero.idle(); },
     .end = [](Buff& b) { b.hero.jingxiangR = 0, b.hero.idle(); },
     .frame = imageFell,
     .turn = imageTurn},
};
}  // namespace

BuffRows immuneBuffs() { return rows; }
