/*
 * Makes the floating numbers, words and marks, and keeps them readable. The show methods build a
 * body and a motion and give both to emit(), which hangs the body in a holder. The motion moves
 * the body, while update() moves the holder: after its owner, in from the edges of the field and
 * out of the way of other bubbles. A bubble lasts until its motion ends, unless it is replaced,
 * crowded out or its owner is forgotten.
 */
#include "gamelogic/combat/field/bubbles.h"

#include "engine/random.h"
#include "engine/sprite.h"
#include "gamebase/screen_fit.h"
#include "gamebase/text.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/combat/field/field_places.h"
#include "gamelogic/combat/field/field_time.h"

namespace {
using Kind = ECombatBubble;
constexpr size_t kMost = 40;
constexpr float kNumberSize = 40, kViolentSize = 56, kWordSize = 24;
constexpr float kGivingWay = 700;   // pixels a second
constexpr float kCrowdedOut = 110;  // pushed this far, nobody could tell whose it is
constexpr float kMargin = 8;
constexpr float kPaperEdge = 10;  // around the letters
constexpr int kMostAtOnePlace = 3;
constexpr float kOnePlace = 70, kMakingRoom = 0.1f;  // pixels; seconds
constexpr Color kPaper = rgb(0xfff4d9);

// ---- Looks ----
enum class Arrow { None, Up, Down };
// A kind without a row in the table below shows no word. An `attr` of 0 takes a fixed string
// instead of an attribute's name; `hold` is in seconds.
struct Word {
  Kind kind;
  int attr;  // its text among the names of attributes
  Arrow arrow;
  float hold = 1;
};
using enum Arrow;
constexpr Word kWords[] = {
    {Kind::PhysicDefendUp, EAttrType::PhysicDefend, Up},
    {Kind::PhysicDefendDown, EAttrType::PhysicDefend, Down},
    {Kind::MagicDefendUp, EAttrType::MagicDefend, Up},
    {Kind::MagicDefendDown, EAttrType::MagicDefend, Down},
    {Kind::PhysicMagicDefendUp, 17, Up},
    {Kind::PhysicMagicDefendDown, 17, Down},
    {Kind::ViolentUp, EAttrType::Violent, Up},
    {Kind::ViolentDown, EAttrType::Violent, Down},
    {Kind::MaxHpUp, EAttrType::HP, Up},
    {Kind::MaxHpDown, EAttrType::HP, Down},
    {Kind::Unhit, EAttrType::Dodge, None, 0.8f},
    {Kind::Immune, 0, None, 0.8f},
    {Kind::MpUp, 16, Up},
    {Kind::MpDown, 16, Down},
    {Kind::FanTan, 19, None},
    {Kind::PhysicDamageUp, 20, Up},
    {Kind::PhysicDamageDown, 20, Down},
    {Kind::MagicDamageUp, 21, Up},
    {Kind::MagicDamageDown, 21, Down},
    {Kind::PhysicMagicDamageUp, 22, Up},
    {Kind::PhysicMagicDamageDown, 22, Down},
    {Kind::PropertyUp, 23, Up},
    {Kind::PropertyDown, 23, Down},
    {Kind::ClearShield, 24, None},
};

bool isViolent(Kind kind) {
  return kind == Kind::NormalViolentDecHp || kind == Kind::WeakedViolentDecHp || kind == Kind::UnWeakViolentDecHp;
}

// Yellow is plain damage, red damage by troops that have the upper hand.
Gradient getNumColor(Kind kind) {
  if (kind == Kind::AddHp) return LABEL_COLOR_GREEN;
  if (kind == Kind::WeakedDecHp || kind == Kind::WeakedViolentDecHp) return LABEL_COLOR_RED;
  return kind == Kind::UnWeakDecHp || kind == Kind::UnWeakViolentDecHp ? LABEL_COLOR_GRAY : LABEL_COLOR_YELLOW;
}

// Cut out like everything on the stage: an outline, and a paper edge around it. Its size is that of its letters.
Ref<Node> written(const std::string& words, float size, Gradient colors, Color stroke = rgb(0x43261a)) {
  // At size 40 the outline is about 7.7, and the paper under it reaches 5 further.
  const float outline = size / 6 + 1;
  const auto body = make<Node>();
  // The paper label is added first, so that it lies beneath the coloured one.
  for (const TextStyle& style : {TextStyle{Font::Text, size, kPaper, {}, kPaper, outline + 5},
                                 TextStyle{Font::Text, size, colors.top, colors.bottom, stroke, outline}}) {
    Label& label = body->add(make<Label>(words, style));
    body->size = {label.size.w, size};
    label.position = {label.size.w / 2, size / 2};
  }
  return body;
}

// Fractions are cut off: 12.9 becomes "+12". The minus of a negative number comes from numText().
std::string withSign(double value) { return (value >= 0 ? "+" : "") + numText(static_cast<long long>(value)); }

// ---- Motions ----
// Half-faded letters look muddy: they shrink, and fade only at the last.
Ref<Action> vanish(float time) { return parallel({scaleTo(time, 0.5f, easeIn), fadeTo(time, 0, easeIn)}); }

// After the delay it lasts 0.85 seconds: 0.65 to pop and climb, 0.2 to vanish.
Ref<Action> rise(float delayed) {
  return sequence({delay(delayed), scaleTo(0, 1.35f), fadeTo(0, 1),
                   parallel({scaleTo(0.14f, 1), moveBy(0.65f, {0, 56}, easeOut)}),
                   parallel({moveBy(0.2f, {0, 20}), vanish(0.2f)})});
}

// Lasts 1.125 seconds, half a second of it standing still, and takes no delay.
Ref<Action> burst() {
  return sequence({scaleTo(0, 0.3f), fadeTo(0, 1), scaleTo(0.1f, 1.5f, easeOut), scaleTo(0.2f, 1, easeInOut),
                   delay(0.5f), moveBy(0.2f, {0, 56}, easeIn), parallel({moveBy(0.125f, {0, 20}), vanish(0.125f)})});
}

Ref<Action> linger(float delayed, float in, float hold, float out) {
  return sequence({delay(delayed), scaleTo(0, 0.4f), fadeTo(0, 1), scaleTo(in, 1, easeBack), delay(hold), vanish(out)});
}
}  // namespace

// Each part but the last is an even share, varied by up to 4 percent and cut to a whole number;
// the last takes what is left. So -1000 in three may become -333, -323 and -344. A count of 1
// gives the value itself, a count of 0 an empty list.
std::vector<double> splitAmount(double value, int count) {
  std::vector<double> parts;
  double left = value;
  for (int i = 1; i <= count; ++i)
    left -= parts.emplace_back(i == count ? left : std::trunc(value / count * commonRandom().range(96, 104) / 100));
  return parts;
}

// ---- Kinds ----

void mxCombatBubble::showNumBubble(Vec2 at, ECombatBubble kind, double value, float delay) {
  showNumber(at, kind, withSign(value), getNumColor(kind), delay);
}

// Critical hits are yellow here, whichever troops have the upper hand.
void mxCombatBubble::showIdleNumBubble(Vec2 at, ECombatBubble kind, double value) {
  showNumber(at + Vec2{float(commonRandom().range(-10, 10)), -30}, kind, numText(static_cast<long long>(value)),
             isViolent(kind) ? LABEL_COLOR_YELLOW : getNumColor(kind), 0);
}

// A critical hit is larger, more tilted and starts at once: `delay` counts for the other numbers.
void mxCombatBubble::showNumber(Vec2 at, ECombatBubble kind, const std::string& digits, Gradient colors, float delay) {
  const bool violent = isViolent(kind);
  const Ref<Node> body =
      violent ? written(digits, kViolentSize, colors, rgb(0x8d2a20)) : written(digits, kNumberSize, colors);
  body->rotation = violent ? -6.f : -3.f;
  emit(body, violent ? burst() : rise(delay), at);
  // emit() has just put this bubble at the end of the list, so back() is the right one.
  bubbles_.back().isNumber = true;
  bubbles_.back().keepsBattlePace = violent;
}

void mxCombatBubble::showEnergyBubble(Vec2 at, double energy) {
  emit(written(text(10330, withSign(energy)), kWordSize, LABEL_COLOR_GREEN), rise(0), at);
}

void mxCombatBubble::showDiedBubble(Vec2 at, float delay) { showMark(at, "image/qn_combat/bubble/died.png", delay); }
void mxCombatBubble::showReviveBubble(Vec2 at) { showMark(at, "image/qn_combat/bubble/relived.png", 0); }

void mxCombatBubble::showMark(Vec2 at, std::string_view picture, float delayed) {
  emit(make<Sprite>(picture, Size{60, 60}),
       sequence({delay(delayed), parallel({fadeTo(0.125f, 1), moveBy(2, {0, 60})}),
                 parallel({moveBy(0.3f, {0, 30}), fadeTo(0.3f, 0)})}),
       at);
}

void mxCombatBubble::showTextBubble(Owner owner, ECombatBubble kind, float delay) {
  const Word* word = std::ranges::find(kWords, kind, &Word::kind);
  if (word == std::end(kWords)) return;
  // ClearShield has no arrow, but is bad news as well.
  const bool harms = word->arrow == Down || kind == Kind::ClearShield;
  const Ref<Node> body = written(word->attr ? mxHeroAttrLangTable.getItemPropStr(word->attr) : getStringTable(10347),
                                 kWordSize, harms ? LABEL_COLOR_RED : LABEL_COLOR_SKYEY);
  if (word->arrow != None) {
    const char* arrow =
        word->arrow == Up ? "image/qn_combat/bubble/arrowUp.png" : "image/qn_combat/bubble/arrowDown.png";
    body->add(make<Sprite>(arrow, Size{30, 30})).position = {body->size.w + 16, body->size.h / 2};
    // The width now takes in the arrow, so that centring and box() reckon with it.
    body->size.w += 30;
  }
  emit(body, linger(delay, 0.2f, word->hold, 0.3f), owner.place(), Sort::Word, owner);
}

void mxCombatBubble::showSkillIcon(Owner owner, std::string_view icon, float delay) {
  emit(make<Sprite>(icon, Size{60, 60}), linger(delay, 0.125f, 0.85f, 0.125f), owner.place(), Sort::Icon, owner);
}

// ---- The layer ----

template <class Test>
void mxCombatBubble::drop(Test test) {
  // The holder must leave the layer before its entry is erased; the comma then hands `true` to
  // erase_if.
  std::erase_if(bubbles_, [&test](const Bubble& bubble) { return test(bubble) && (bubble.holder->remove(), true); });
}

void mxCombatBubble::emit(Ref<Node> body, Ref<Action> motion, Vec2 at, Sort sort, Owner owner) {
  // With forty bubbles up, the oldest makes room. Otherwise this is null, which matches no body.
  const Node* oldest = bubbles_.size() >= kMost ? bubbles_.front().body : nullptr;
  drop([&](const Bubble& other) {
    return other.body == oldest || (sort != Sort::Loose && other.sort == sort && other.owner.who == owner.who);
  });
  body->anchor = {0.5f, 0.5f};
  // Lifts the middle by half the height, so that the lower edge stands on the holder's place.
  body->position = {0, body->size.h / 2};
  // Stays unseen through the delay; the motion itself makes it visible.
  body->opacity = 0;
  body->run(std::move(motion));
  Node& holder = add(make<Node>(), sort == Sort::Loose);
  holder.addChild(body);
  holder.position = at;
  bubbles_.push_back({&holder, body.get(), at, sort, std::move(owner)});
}

// To be called before the owner goes: update() calls `place` each frame, and that may reach into
// the owner.
void mxCombatBubble::forget(const void* who) {
  drop([who](const Bubble& bubble) { return bubble.owner.who == who; });
}

void mxCombatBubble::clear() {
  drop([](const Bubble&) { return true; });
}

// In the layer's coordinates and without the body's scale, so a number that pops doesn't push
// others further away.
Rect mxCombatBubble::Bubble::box() const {
  const Vec2 middle = holder->position + body->position;
  return {middle.x - body->size.w / 2, middle.y - body->size.h / 2, body->size.w, body->size.h};
}

// Of a hail of numbers over one hero only the latest can be read: the others go.
void mxCombatBubble::thinOutNumbers(float seconds) {
  // Numbers still waiting for their delay are invisible and crowd nobody.
  const auto isSeenNumber = [](const Bubble& bubble) { return bubble.isNumber && bubble.body->opacity > 0; };
  for (auto older = bubbles_.begin(); older != bubbles_.end(); ++older) {
    if (!isSeenNumber(*older)) continue;
    const auto crowds = [&](const Bubble& other) {
      return isSeenNumber(other) && (other.at - older->at).length() < kOnePlace;
    };
    float& opacity = older->holder->opacity;
    // With four at one place, the oldest has three younger ones near it and starts to fade. Once
    // below 1 it goes on fading, even if the crowd has gone, and is out after a tenth of a second.
    if (opacity < 1 || std::count_if(older + 1, bubbles_.end(), crowds) >= kMostAtOnePlace)
      opacity -= seconds / kMakingRoom;
  }
}

void mxCombatBubble::update(float seconds) {
  // The layer's own pace turns engine time into real time for the motions in it.
  pace = realPace();
  thinOutNumbers(seconds);
  // Comes after the thinning, so that a number that has just faded out goes in the same frame.
  drop([](const Bubble& bubble) {
    return !bubble.body->isRunning() || bubble.lift > kCrowdedOut || bubble.holder->opacity <= 0;
  });
  for (Bubble& bubble : bubbles_) {
    if (bubble.owner.place) bubble.at = bubble.owner.place();
    // Cancels the layer's pace, so that critical hits keep that of the battle.
    if (bubble.keepsBattlePace) bubble.holder->pace = 1 / pace;
    // A body 100 wide at scale 1.35 needs (50 + 10) * 1.35 = 81, plus the margin. A shrunken one
    // keeps the room of its full size. If a bubble is too wide for the field, the left edge wins.
    const float edge = (bubble.body->size.w / 2 + kPaperEdge) * std::max(1.f, bubble.body->scale.x) + kFieldMargin;
    bubble.holder->position = {std::max(edge, std::min(bubble.at.x, mxLayout::DESIGN_WIDTH - edge)),
                               bubble.at.y + bubble.lift};
  }
  // Of two that touch, the higher one moves up; the older, where they stand alike.
  for (auto older = bubbles_.begin(); older != bubbles_.end(); ++older)
    for (auto younger = older + 1; younger != bubbles_.end(); ++younger) {
      const Rect a = older->box(), b = younger->box();
      const float across = std::min(a.x + a.w, b.x + b.w) - std::max(a.x, b.x);
      // The older one goes unless its middle lies below the lower edge of the younger.
      const bool olderGoes = a.y + a.h / 2 >= b.y;
      // How far the one that goes must rise to clear the other: boxes 40 high with lower edges at
      // 100 and 120 send the older up by 60.
      const float way = olderGoes ? b.y + b.h - a.y : a.y + a.h - b.y;
      // Pairs that share no more than 8 pixels sideways may stay, and unseen ones neither push nor
      // yield.
      if (across <= kMargin || way <= 0 || older->body->opacity <= 0 || younger->body->opacity <= 0) continue;
      Bubble& goes = olderGoes ? *older : *younger;
      const float step = std::min(way, kGivingWay * seconds);
      // Kept in `lift`, because the position is worked out afresh each frame. The position changes
      // too, so that the pairs still to come see the move.
      goes.lift += step;
      goes.holder->position.y += step;
    }
}
