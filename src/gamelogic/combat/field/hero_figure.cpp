/*
 * Draws one hero of a running battle and keeps its parts together. goTo and enter note a journey
 * or a change of state, and step, called with the time passed, turns these into position, depth,
 * opacity, buff effects and bars. The journey lives in from_, to_, moved_ and moveTime_, which
 * move, isLeaping and standsAt share. The stand and the bars hang in the two layers given to the
 * constructor, so step has to place the bars after the figure itself has moved.
 */
#include "gamelogic/combat/field/hero_figure.h"

#include <numbers>

#include "gamebase/figures.h"
#include "gamebase/screen_fit.h"
#include "gamecore/combat/battle.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/combat/field/field_places.h"
#include "gamelogic/combat/field/field_time.h"

namespace {
constexpr float kScale = 0.65f, kBossScale = 0.845f;
constexpr float kCell = 165, kBossCell = 270;  // the widest that a figure may be
constexpr float kDash = 0.15f;                 // the rules allow a charge less time than the eye needs
constexpr float kHop = 26;
constexpr float kLies = 3, kFades = 1;
constexpr int kStaysLying = 401, kVanishes = 406;

// An avatar without a row, or a row whose skeleton data is lacking, gives the default Reach.
Reach reachOf(const mxHero& hero) {
  const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(hero.avatarId());
  const Ref<const SkeletonData> figure = avatar ? figureData(avatar->bone) : nullptr;
  return figure ? reachOf(*figure) : Reach{};
}

float animScale(const mxHero& hero) {
  return hero.hasBossState() ? reachOf(hero).fitting(kBossScale, kBossCell) : reachOf(hero).fitting(kScale, kCell);
}

// Without a row the height starts from 300: at a scale of 0.65 that makes 300 * 0.65 - 12 = 183.
float heightOf(const mxHero& hero) {
  const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(hero.avatarId());
  return float(avatar ? avatar->hudOffsetY : 300) * animScale(hero) - 12;
}

// From 1 to 0 and back in that time.
float wave(float time, float period) { return 0.5f + 0.5f * std::cos(time / period * 2 * std::numbers::pi_v<float>); }
}  // namespace

// Members are built in the order of the class, where height_ and behind_ come after the buffs and
// the bars. Hence heightOf is called anew for each of them: height_ isn't set yet at that point.
HeroFigure::HeroFigure(const mxHero& hero, Node& ground, Node& bars)
    : hero(hero),
      anim(add(make<mxHeroAnimation>(hero.avatarId()))),
      buffHead(add(make<mxHeroBuff>(BuffSlot::Head, heightOf(hero)), 2)),
      buffFront(add(make<mxHeroBuff>(BuffSlot::Front, heightOf(hero)), 1)),
      buffGround(add(make<mxHeroBuff>(BuffSlot::Ground, heightOf(hero)), -1)),
      hud(bars.add(make<mxHeroHud>(hero))),
      height_(heightOf(hero)),
      behind_(reachOf(hero).behind * animScale(hero)),
      stand_(ground.add(make<Sprite>(hero.forceType == ForceType::Left ? "kit/stand_jade" : "kit/stand_red"))),
      shadow_(add(make<Sprite>("image/qn_combat/yingzi.png"), -3)),
      focus_(add(make<mxUIAnimation>("effect/spine/ui_jihuoguangquan/ui_jihuoguangquan", "animation"), 3)) {
  // to_ must be set here too: with moveTime_ at 0 the figure counts as leaping, so standsAt
  // returns to_ and the first move would put the figure there, even if goTo was not called yet.
  position = to_ = onScreen(hero.position);
  // Hidden until enter shows it; step then lets the bars follow.
  visible = hud.visible = false;
  anim.scale = {towardsEnemy(hero.forceType) * animScale(hero), animScale(hero)};
  stand_.scale = buffHead.scale = buffFront.scale = buffGround.scale = {largeness(), largeness()};
  stand_.opacity = 0;
  focus_.position.y = height_ / 2;
  if (hero.hasBossState()) addChild(make<mxUIAnimation>("effect/spine/bosscycle/bosscycle", "animation"), -2);
}

// The stand and the bars have other parents, so removing the figure alone would leave them on the
// field.
void HeroFigure::leave() {
  stand_.remove();
  hud.remove();
  remove();
}

// For a boss 0.845 / 0.65 = 1.3.
float HeroFigure::largeness() const { return hero.hasBossState() ? kBossScale / kScale : 1; }

// The height of the hop is taken off a bone's place, so that an effect is aimed at the figure as
// if it stood on the ground. The head is answered from height_, without the skeleton.
Vec2 HeroFigure::placeOf(std::string_view bone) const {
  return standsAt() + (bone == "head" ? Vec2{0, height_} : anim.findBonePosition(bone) - Vec2{0, anim.position.y});
}

// Longer ways are runs.
bool HeroFigure::isLeaping() const { return moveTime_ <= kDash; }

void HeroFigure::goTo(Vec2 to, float time) {
  // Starts from where the figure is now, so a new order in the middle of a way causes no jump.
  from_ = position;
  to_ = onScreen(to);
  moved_ = 0;
  moveTime_ = time > 0 ? std::max(time, kDash) : 0;
  if (time <= 0) position = to_;
  // The way back to its own slot leaves no streaks.
  if (hero.state == HeroState::Fight && hero.moving && to != hero.fixPosition) leaveStreaks(to_ - from_);
}

void HeroFigure::leaveStreaks(Vec2 way) {
  if (way.length() < 60) return;
  const float towards = way.x < 0 ? -1.f : 1.f;
  // x is the distance behind the figure, y the share of its height.
  for (const Vec2 at : {Vec2{50, 0.25f}, Vec2{30, 0.45f}, Vec2{60, 0.65f}}) {
    Sprite& streak = add(make<Sprite>("kit/fx/img/streak"), -1);
    streak.anchor = {1, 0.5f};
    streak.position = {-towards * at.x, at.y * height_};
    streak.scale = {towards * 0.8f, 0.7f};
    // Adding the sign moves the divisor away from zero: a way straight up, with x = 0, divides by
    // 1.
    streak.rotation = -std::atan(way.y / (way.x + towards)) * 180 / std::numbers::pi_v<float>;
    // Each streak waits out the leap, shrinks and fades in 0.2, and then takes itself away.
    streak.run(::sequence({delay(kDash), parallel({scaleTo(0.2f, Vec2{0, 0.7f}), fadeTo(0.2f, 0)}), removeSelf()}));
  }
}

// Runs keep their speed; a dash is a leap that brakes.
void HeroFigure::move(float seconds) {
  moved_ += seconds;
  const float t = moved_ < moveTime_ ? moved_ / moveTime_ : 1;
  const bool dash = isLeaping();
  position = t < 1 ? from_ + (to_ - from_) * (dash ? easeOut(t) : t) : to_;
  // 4t(1 - t) is 0 at both ends and 1 at t = 0.5, so the hop peaks at kHop. It uses the plain t,
  // while the way along the ground is eased.
  anim.position.y = dash && from_ != to_ ? kHop * 4 * t * (1 - t) : 0;
  // What is long behind, such as a catapult, stands a little forward of its stand in the last column.
  const float room =
      mxLayout::DESIGN_WIDTH / 2 - kFieldMargin - std::abs(hero.fixPosition.x - mxLayout::DESIGN_WIDTH / 2);
  // room is what lies between its slot and the margin of the field. With 120 behind it and room
  // for 90, the doll stands 30 forward.
  anim.position.x = towardsEnemy(hero.forceType) * std::max(0.f, behind_ - room);
}

void HeroFigure::enter(HeroState state) {
  // Ends a fade that still runs; otherwise that of a death could go on against the new one.
  stopActions();
  visible = true;
  if (state != HeroState::Die)
    run(fadeTo(0.25f, 1));
  else if (hero.templateId() != kStaysLying)
    run(::sequence({delay(kLies), fadeTo(hero.templateId() == kVanishes ? 0 : kFades, 0)}));
  stand_.stopActions();
  stand_.run(fadeTo(0.4f, state == HeroState::Die ? 0.45f : 1));
}

// A soul flickers, and whoever is bound to a mirror is only half there.
float HeroFigure::bodyOpacity() const {
  // Asked first, so that the fallen neither flicker nor stay half there.
  if (hero.isDie()) return 1;
  if (hero.is(EBuff::ZuociSoul)) return 0.25f + 0.75f * wave(age_, 1.5f);
  return hero.isMirrored() ? 0.55f : 1;
}

void HeroFigure::step(float seconds, Light light, int order) {
  age_ += seconds;
  // Must come before the depth and the bars, which both read the new position.
  move(seconds);
  // On the move the depth follows the place, at rest the slot. The slot is looked up as if on the
  // left for both sides; what sets the sides apart is `order`.
  const int row = order + (hero.moving ? getLineZOrder(std::round(inBattle(position).y))
                                       : getHeroZOrder(ForceType::Left, hero.slot()));
  setZ(light == Light::Attacker ? ZORDER_TOP : light == Light::Lifted ? ZORDER_DARK + row : row);
  anim.opacity = bodyOpacity();
  focus_.visible = hero.isSame(hero.battle.focus.getTarget()) && !hero.isDie();

  std::vector<const Buff*> held;
  // Gathered once, for the three effect slots and the bars alike.
  for (const auto& buff : hero.battle.buffs.list())
    if (&buff->hero == &hero && !buff->gone) held.push_back(buff.get());
  for (mxHeroBuff* slot : {&buffHead, &buffFront, &buffGround}) slot->step(held, seconds * realPace());

  stand_.position = onScreen(hero.fixPosition) - Vec2{0, 2};
  // Breathes between 0.675 and 0.75 every two seconds, and for a boss 1.3 times as wide.
  const float breath = largeness() * (0.675f + 0.075f * wave(age_, 2));
  shadow_.scale = {breath, breath};
  shadow_.visible = buffGround.shownEffect().empty();

  hud.step(held, seconds);
  hud.position = position + Vec2{0, height_};
  hud.visible = visible && hero.state != HeroState::Win;
  const bool fallen = hero.state == HeroState::Die && hero.templateId() != kStaysLying;
  const float wanted = fallen ? 0 : light == Light::Dimmed ? 0.15f : 1;
  // Changes by at most 8 a second, so the bars go from full to nothing in an eighth of a second
  // instead of blinking.
  hud.opacity += std::clamp(wanted - hud.opacity, -seconds * 8, seconds * 8);
}
