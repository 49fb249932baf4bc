/*
 * Shows a battle on the stage. Its events come in as calls that name heroes; figureOf() finds the
 * figure of each, and figures, effects, bubbles, ribbon and sounds act them out. begins() clears
 * the field, heroJoined() and heroLeft() bring and remove figures, and ends() removes whatever
 * remains. dim() and lifted() merely note who stands in the light: update() passes that to the
 * figures each frame, then moves the dark and the shake on.
 */
#include "gamelogic/combat/field/combat_field.h"

#include "engine/canvas.h"
#include "engine/lists.h"
#include "engine/random.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/screen_fit.h"
#include "gamecore/combat/skill.h"
#include "gamecore/hero/skill_tables.h"
#include "gamelogic/combat/field/field_pictures.h"
#include "gamelogic/combat/field/field_places.h"
#include "gamelogic/combat/field/skill_ribbon.h"

namespace {
constexpr Size kDesign{mxLayout::DESIGN_WIDTH, mxLayout::DESIGN_HEIGHT};
constexpr Color kDark{30, 14, 34, 180};
constexpr float kDimTime = 0.08f, kLightTime = 0.2f;
constexpr float kGroundLift = 130;  // so that the back row has ground under its feet
constexpr float kArmsLength = 110;
constexpr int kSpread = 25;
constexpr float kOverBars = 28;
constexpr int kBigSkill = 1;
constexpr int kCriticalEffect = 1004, kReviveEffect = 2002;
constexpr int kHelpingEffects[] = {2001, 5005, 5021, 5022, 5023};  // heal, cure, strength, shield, energy
constexpr float kDiedMarkDelay = 1;
constexpr int kRisesUnseen = 404;
constexpr std::string_view kHitBone = "fxdummy_behit";

// The figure's address names the owner, and the function keeps a reference to it. heroLeft() must
// therefore call forget() before the figure goes.
mxCombatBubble::Owner over(const HeroFigure& figure) {
  return {&figure, [&figure] { return figure.overHead(); }};
}
}  // namespace

// Members are built from earlier ones, as cast_ from scene_ and ground_ from cast_, so the class
// must declare them in this order.
CombatField::CombatField()
    : Node(kDesign),
      scene_(mxCombatScene::create(*this)),
      cast_(scene_.add(make<Node>())),
      ground_(cast_.add(make<Node>(), ZORDER_BOTTOM)),
      dark_(cast_.add(make<ColorLayer>(Size{kDesign.w * 3, kDesign.h * 3}, kDark))),
      overlays_(scene_.add(make<Node>(), ZORDER_TOP)),
      bars_(overlays_.add(make<Node>())),
      bubbles_(overlays_.add(make<mxCombatBubble>())),
      ribbon_(scene_.add(make<SkillRibbon>(), ZORDER_TOP + 1)),
      shake_(add(make<mxCameraShake>())) {
  scene_.lift(kGroundLift);
  dark_.name = "dark";
  // The layer is three designs wide and high, so this leaves one design of dark on each side, and
  // the shake bares no edge.
  dark_.position = {-kDesign.w, -kDesign.h};
  dark_.opacity = 0;
  ribbon_.position = {kDesign.w / 2, kDesign.h / 2};
  startUpdates();
}

// It remains the same node, so hideHeros(), begins() and ends() still reach it in the other layer.
void CombatField::showRibbonIn(Node& layer) { layer.addChild(&ribbon_); }

void CombatField::hideHeros() {
  cast_.visible = overlays_.visible = ribbon_.visible = false;
  // begins() undoes this as well as the hiding.
  scene_.standAmong(nullptr);
}

HeroFigure* CombatField::figureOf(const mxHero& hero) const {
  const auto found = findIn(figures_, &hero, [](const auto& figure) { return &figure->hero; });
  return found ? found->get() : nullptr;
}

// A hero without a figure is looked for where the battle has him.
Vec2 CombatField::getFocusPos(const mxHero& hero) const {
  const HeroFigure* figure = figureOf(hero);
  return figure ? figure->getFocusPos() : onScreen(hero.position);
}

void CombatField::update(float seconds) {
  const int rightSide = orderOf(ForceType::Right);
  for (const Ref<HeroFigure>& figure : figures_) {
    const mxHero& hero = figure->hero;
    figure->step(seconds, lightOn(hero), hero.moving || hero.forceType == ForceType::Right ? rightSide : 0);
    // Runs on real time at any battle speed. A result of 0 means that no effect is due.
    if (const int effectId = figure->mowenEffect.step(seconds * realPace()))
      effects_.createInstantEffect(*figure, effectId);
  }
  effects_.update(seconds);

  // An attacker puts the dark at the order for dimming, a legend alone at 0. While it fades out
  // neither holds, and it keeps the order it had, so nobody jumps in front of it or behind.
  if (dimmedFor_ || legendDims_) dark_.setZ(dimmedFor_ ? ZORDER_DARK : 0);
  // At 0.02 seconds a frame the dark is full after 4 frames and gone after 10.
  const float change = dimmedFor_ || legendDims_ ? seconds / kDimTime : -seconds / kLightTime;
  dark_.opacity = std::clamp(dark_.opacity + change, 0.f, 1.f);
  if (!dimmedFor_ && dark_.opacity == 0) lifted_.clear();

  // Fighters and overlays share one offset, so that bars and bubbles stay with their heroes.
  cast_.position = overlays_.position = shake_.offset();
  // A camera that moves the other way shifts the scenery along with the fighters.
  scene_.moveCamera(cast_.position * -1);
}

// Where layers of the ground stand among the fighters, their orders count on it that the right side, and whoever is on
// his way, comes 100 after the left.
int CombatField::orderOf(ForceType side) const {
  return side == ForceType::Right && scene_.isAmongFighters() ? 100 : 0;
}

// ---- The battle ----

void CombatField::begins(const Battle& battle) {
  // Called by the name of its class, so that this version runs even where a derived class has its
  // own.
  CombatField::ends();
  cast_.visible = overlays_.visible = ribbon_.visible = true;
  scene_.standAmong(&cast_);
  ground_.addChild(make<FieldPictures>(battle));
}

// heroLeft() erases the figure it is given, which ends the loop, and clears the effects, bubbles
// and dimming that hang on it.
void CombatField::ends() {
  while (!figures_.empty()) CombatField::heroLeft(figures_.back()->hero);
  // The exchange empties the map as well, so that stone() makes new ones in the next battle.
  for (const auto& [place, stone] : std::exchange(stones_, {})) stone->remove();
  ground_.removeChildren();
  bubbles_.clear();
  ribbon_.removeChildren();
  legendDims_ = false;
  // Goes out at once here, without the usual fade.
  dark_.opacity = 0;
}

// ---- Heroes ----

void CombatField::heroJoined(const mxHero& hero) {
  // Two keep the figure: figures_ for looking it up, cast_ for drawing it.
  cast_.addChild(figures_.emplace_back(make<HeroFigure>(hero, ground_, bars_)));
}

void CombatField::heroLeft(const mxHero& hero) {
  HeroFigure* figure = figureOf(hero);
  if (!figure) return;
  // dimmedFor_ and lifted_ hold plain pointers, which must not outlast the hero's stay.
  if (dimmedFor_ == &hero) dimmedFor_ = nullptr;
  std::erase(lifted_, &hero);
  effects_.removeByHero(*figure);
  bubbles_.forget(figure);
  figure->leave();
  // Comes last: the calls above still use the figure, and this may drop the last reference to it.
  std::erase(figures_, figure);
}

void CombatField::heroState(const mxHero& hero, HeroState state) {
  HeroFigure* figure = figureOf(hero);
  if (!figure) return;
  figure->enter(state);
  if (state == HeroState::Die) bubbles_.showDiedBubble(figure->position + Vec2{0, 60}, kDiedMarkDelay);
  // This one hero comes back without mark or effect.
  if (state == HeroState::Revive && hero.templateId() != kRisesUnseen) {
    bubbles_.showReviveBubble(figure->overHead());
    effects_.createInstantEffect(*figure, kReviveEffect);
  }
}

// The rules let some attackers stand on the very spot of their target.
void CombatField::heroMoves(const mxHero& hero, Vec2 to, Ticks time) {
  const auto standsThere = [&](const Ref<HeroFigure>& other) {
    return other->hero.forceType != hero.forceType && other->hero.position == to && !other->hero.isRealDied;
  };
  // The way back to his own stand is exempt. Otherwise a living enemy on the spot makes him stop
  // 110 short: where towardsEnemy() gives 1, a target at x 500 puts him at 390, where it gives -1,
  // at 610.
  if (to != hero.fixPosition && std::ranges::any_of(figures_, standsThere))
    to.x -= towardsEnemy(hero.forceType) * kArmsLength;
  if (HeroFigure* figure = figureOf(hero)) figure->goTo(to, seconds(time));
}

void CombatField::heroPaused(const mxHero& hero, bool paused) {
  // Stops the animation alone; a walk begun by goTo() is not touched here.
  if (HeroFigure* figure = figureOf(hero)) figure->anim.pace = paused ? 0 : 1;
}

void CombatField::sequence(const mxHero& hero, std::string_view name, std::string_view next, Ticks into) {
  if (HeroFigure* figure = figureOf(hero)) figure->anim.play(name, next, seconds(into));
}

void CombatField::blows(const mxHero& hero, std::span<const Ticks> times) {
  if (HeroFigure* figure = figureOf(hero)) figure->anim.strikeAt(times);
}

void CombatField::skillStarted(const mxHero& hero, const Skill& skill) {
  // Remembered for showBlow(), which picks the sound and the element by it.
  if (HeroFigure* figure = figureOf(hero)) figure->skillIndex = skill.index;
  // A big skill that repeats is not announced again.
  if (&skill == hero.bigSkill && !skill.repeating) ribbon_.announce(hero, skill.skillId);
}

// ---- Numbers and words ----

void CombatField::skillIcon(const mxHero& hero, int skillId, Ticks delay) {
  const HeroFigure* figure = figureOf(hero);
  const HeroSkillRow* skill = mxHeroSkillTable.getRecord(skillId);
  if (figure && skill) bubbles_.showSkillIcon(over(*figure), skill->icon, seconds(delay));
}

void CombatField::hpChanged(const mxHero& hero, const mxHero* by, double value, ECombatBubble kind, Floating floating) {
  HeroFigure* figure = figureOf(hero);
  if (!figure || !figure->visible) return;
  // A single number that isn't scattered stands right above the bar.
  const int spread = floating.scattered || floating.count > 1 ? kSpread : 0;
  Ticks delay = floating.delay;
  for (const double part : splitAmount(value, floating.count)) {
    const Vec2 at = figure->hud.position + Vec2{float(commonRandom().range(-spread, spread)), kOverBars};
    // The exchange gives this part's delay and sets the next: a delay of 10 with an interval of 5
    // gives 10, 15, 20. The bubble layer runs at realPace(), so multiplying by it keeps the delay
    // in battle time.
    bubbles_.showNumBubble(at, kind, part, seconds(std::exchange(delay, delay + floating.interval)) * realPace());
  }
  // Healing, and harm a hero does to himself, are no blows.
  HeroFigure* striker = by && by != &hero && value < 0 ? figureOf(*by) : nullptr;
  if (striker) showBlow(*figure, *striker, kind);
}

void CombatField::showBlow(HeroFigure& struck, HeroFigure& striker, ECombatBubble kind) {
  const mxHero& by = striker.hero;
  struck.anim.flush(rgb(0xff6a50));
  if (by.moving) striker.anim.hitStop();
  if (kind == ECombatBubble::NormalViolentDecHp || kind == ECombatBubble::WeakedViolentDecHp)
    effects_.createInstantEffect(struck, kCriticalEffect);
  // A big skill shows its element wherever it strikes. What it does for its own side is no element.
  if (striker.skillIndex == kBigSkill && by.isExecBigSkilling()) {
    if (const int element = by.bigSkill->row.targetEffectId; !contains(kHelpingEffects, element))
      effects_.createInstantEffect(struck, element);
    // Brings the struck hero into the light, if the field is dimmed.
    CombatField::lifted(struck.hero);
  }
  // Without a row for this avatar and skill the blow is silent.
  if (const HeroSoundRow* row = mxHeroAvatarSoundTable.getAttackSoundRecord(by.avatarId(), striker.skillIndex))
    g_Audio.playSound(row->attackSound);
}

void CombatField::mpChanged(const mxHero& hero, double value, bool shown) {
  if (shown) CombatField::bubble(hero, value > 0 ? ECombatBubble::MpUp : ECombatBubble::MpDown, 0);
}

void CombatField::bubble(const mxHero& hero, ECombatBubble kind, Ticks delay) {
  HeroFigure* figure = figureOf(hero);
  if (!figure || !figure->visible) return;
  bubbles_.showTextBubble(over(*figure), kind, seconds(delay));
  // Immunity also shows on the shield and is heard. Both come at once, while the word waits for
  // its delay.
  if (kind != ECombatBubble::Immune) return;
  figure->buffFront.playWudiDunHit();
  g_Audio.playSound("audio/sound/behit_wudidun.mp3");
}

// ---- Effects ----

void CombatField::mowen(const mxHero& hero, int buffId) {
  // update() steps the collected buffs and creates the effects they give back.
  if (HeroFigure* figure = figureOf(hero)) figure->mowenEffect.insertBuffData(buffId);
}

void CombatField::effect(const mxHero& hero, int effectId, Ticks delay) {
  if (HeroFigure* figure = figureOf(hero)) effects_.createInstantEffect(*figure, effectId, seconds(delay));
}

void CombatField::bomb(const mxHero& by, ForceType faces, Vec2 at, int effectId, Ticks delay) {
  if (HeroFigure* figure = figureOf(by))
    effects_.createBombEffect(*figure, faces, onScreen(at), effectId, seconds(delay));
}

void CombatField::missile(const mxHero& from, const mxHero& to, int effectId, EPathType path, Ticks flight) {
  HeroFigure *thrower = figureOf(from), *target = figureOf(to);
  // The place of the bone is taken once, as the missile starts.
  if (thrower && target)
    effects_.createMissileEffect(*thrower, target->placeOf(kHitBone), effectId, path, seconds(flight));
}

void CombatField::missileToPoint(const mxHero& from, Vec2 to, int effectId, EPathType path, Ticks flight) {
  if (HeroFigure* thrower = figureOf(from))
    effects_.createMissileEffect(*thrower, onScreen(to), effectId, path, seconds(flight));
}

// Stones lie at the rim of the stands, where the heroes do not hide them.
void CombatField::stone(ForceType side, int slot, EQiziType type, bool set) {
  // The first call for a stand makes an empty entry, which is filled below. Later calls reuse the
  // stone, so a changed colour is just another animation.
  Ref<mxUIAnimation>& stone = stones_[{side, slot}];
  if (!stone) {
    stone = make<mxUIAnimation>("effect/role/caopi/qizi/caopi_qizi");
    stone->position = onScreen(getCombatHeroPos(side, slot)) + Vec2{towardsEnemy(side) * 34, -14};
    stone->scale = {0.75f, 0.75f};
    // Sorted by the line of its stand, as part of the cast, so that the dark can cover it too.
    cast_.addChild(stone, orderOf(side) + getLineZOrder(getCombatHeroPos(side, slot).y));
  }
  const std::string color = type == EQiziType::Hei ? "hei" : "bai";
  if (set)
    stone->playAnimationOnce("enter_" + color, "loop_" + color);
  else
    stone->setAnimation("exit_" + color);
  g_Audio.playSound("audio/sound/dw_rise_normal.mp3");
}

void CombatField::sound(std::string_view path) { g_Audio.playSound(path); }

// ---- Dimming ----

// Whoever stood in the light stays there until the dark has faded.
void CombatField::dim(const mxHero* attacker) {
  dimmedFor_ = attacker;
  // A new attacker replaces the whole list. Null ends the dimming but keeps the list, which
  // update() clears once the dark is gone.
  if (attacker) lifted_ = {attacker};
}

void CombatField::lifted(const mxHero& hero) {
  // Does nothing while the field is not dimmed, and takes nobody twice.
  if (dimmedFor_ && !contains(lifted_, &hero)) lifted_.push_back(&hero);
}

HeroFigure::Light CombatField::lightOn(const mxHero& hero) const {
  using enum HeroFigure::Light;
  // Asked first, since dim() puts the attacker on the list as well. When the dimming ends he
  // counts as Lifted until the dark has gone.
  if (&hero == dimmedFor_) return Attacker;
  if (contains(lifted_, &hero)) return Lifted;
  return dimmedFor_ ? Dimmed : Plain;
}
