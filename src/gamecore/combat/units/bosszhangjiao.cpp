/*
 * Builds skills that feed on the number of living allies and supplies those allies itself. Entries
 * 0 and 2 begin with part 4, where findsModel chooses an enemy and mirrors sets up the image. All
 * three attacks then raise their terms through byAllies, and the hook of entry 3 refuses harm by
 * the same living count.
 */
#include "gamecore/combat/skill_kit.h"

// He calls up mirror images of his enemies. While anybody stands at his side nothing hurts him, and each adds to his
// strength.
namespace {
constexpr Strike stuns = gives<Hunmi, 200>;

Terms byAllies(Terms terms, const Skill& s, const mxHero& target) {
  // He is counted among the living, hence the -1; max keeps the number from going negative when
  // nobody is left. With a skill 4 ratio of 0.2 and three others, the terms are raised by 0.6.
  const int others = std::max(s.hero.battle.getLivedHeroCount(s.hero.forceType) - 1, 0);
  return terms.raised({s.of(4, target).ratio * others});
}
Terms ofStrike(const Skill& s, const mxHero& target) { return byAllies(s.record, s, target); }
// Starts from a ratio of 1 and takes only the flat part from the record.
Terms ofBlast(const Skill& s, const mxHero& target) { return byAllies({1, s.record.abs}, s, target); }

void attack(Cast& c) { c.part(4).shoot(42_f, {stuns}).finishInAir(); }

// Each on a newly picked enemy.
void fiveBolts(Cast& c) {
  c.opening().start();
  // The bolts fall at 52, 60, 68, 76 and 84.
  for (int k = 0; k < 5; ++k) c.at(52_f + k * 8_f).call(picks<anyEnemy>).hit(stuns);
  c.then(8_f).recover().undim().finish();
}

void blast(Cast& c) { c.start().at(38_f).targetBomb().sound(SOUND_RISE).at(57_f).hit().recover().finish(); }
constexpr SkillDef atAll{
    .aim = enemies, .sequence = ANIMATION_SEQUENCE_WIN, .rises = false, .terms = ofBlast, .act = blast};
void smite(Cast& c) {
  c.part(4).shoot(42_f).finishInAir([](Cast& c) { return c.killed && c.chain(2, &atAll); });
}

// The image stands on the slot of the same number. Where somebody stands already he becomes it; where one lies there
// is no room.
mxHero* opposite(const Cast& c, const mxHero& foe) { return getHeroByIndex(c.battle, c.hero.forceType, foe.slot()); }
bool findsModel(Cast& c) {
  constexpr int rounds[] = {1, 4, 7, 11, 15, 19};
  // firstOfRound keeps a second attack in the same round from calling up another image.
  if (!std::ranges::count(rounds, c.battle.round.getCurRound()) || !c.firstOfRound()) return false;
  Heroes models = c.foes();
  std::erase_if(models, [&c](const mxHero* foe) {
    const mxHero* there = opposite(c, *foe);
    // Left out are the foe on slot 5, the one facing his own slot and those facing a dead ally.
    return foe->slot() == 5 || there == &c.hero || (there && there->isDie());
  });
  if (!models.empty()) c.targets = {oneOf(models, c.battle.choices)};
  return c.first();
}
void mirrors(Cast& c, mxHero& model) {
  mxHero* image = opposite(c, model);
  if (!image) image = c.battle.summon(c.hero.forceType, model.detail, model.attrFactor, HeroState::Show);
  // The summons may yield nothing, and an ally already standing there may have died since the
  // choice was made.
  if (!image || image->isDie()) return;
  image->isHaveDamageStat = false;
  // An ally who becomes the image is healed to full as well.
  image->setCurHp(image->maxHp);
  c.give(model, JingxiangL);
  c.give(*image, JingxiangR);
}
void conjure(Cast& c) { c.start().targetEffect().at(14_f).each(mirrors).recover(); }

constexpr Hook bosszhangjiaoSkill3{
    .refuses = [](const mxHero& hero) { return hero.battle.getLivedHeroCount(hero.forceType) > 1; }};
constexpr SkillDef bosszhangjiao[] = {
    {.aim = front, .terms = ofStrike, .act = attack},
    {.aim = anyEnemy, .spread = true, .terms = ofStrike, .act = fiveBolts},
    {.aim = weakest, .terms = ofStrike, .act = smite},
    {.hook = &bosszhangjiaoSkill3},
    {.sequence = ANIMATION_SEQUENCE_SKILL5, .when = findsModel, .part = conjure},
};
constexpr Unit units[] = {{.id = 402, .skills = bosszhangjiao, .worthAlone = 5}};
}  // namespace

UnitRows bosszhangjiaoUnits() { return units; }
