/*
 * Draws one half of the field and turns touches on it into calls of Hands. refresh shows or clears
 * each place and records its hero there, and say, carry and release go by that record. A drag runs
 * through carry, which lifts the hero once the finger has moved far enough, and ends in release,
 * which drops him or brings his figure back. takeTouches has to come before the first say, since
 * the words are hung beside carried_.
 */
#include "gamelogic/team/team_grid.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/number_text.h"
#include "gamebase/figures.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/icons.h"
#include "gamelogic/common/tip_talk.h"

namespace {
constexpr float kScale = 0.58f, kBossScale = kScale * 1.25f, kCarriedScale = kScale * 1.18f;
constexpr float kWidest = 150, kWidestBoss = 230;
constexpr Vec2 kHeldAt{0, 60};  // the finger, seen from the feet of the hero that it carries

void dress(mxUIAnimation& figure, const PlacedHero& hero, std::string_view sequence) {
  // The animation is set only if the refresh returns true, and begins at a random time so that the
  // heroes don't move in step. The figure is made visible in either case, as carry may have hidden
  // it.
  if (hero.avatarId != 0 ? figure.refreshAvatarId(hero.avatarId) : figure.refreshHeroTemplateId(hero.heroTid)) {
    figure.setAnimation(sequence, true);
    figure.setRandomStartTime();
  }
  figure.visible = true;
}
}  // namespace

TeamGrid::TeamGrid(Node& node, ForceType side) : side_(side) {
  // A slot that the layout lacks gets no place. After this loop places_ must not grow, because
  // takeTouches hands references to its elements to the touch handlers.
  for (int slot = 1; isGridSlot(slot); ++slot) {
    Node* const place = node.find("slot" + numText(slot));
    if (!place) continue;
    Node& feet = place->at("feet");
    places_.push_back({slot, *place, place->at<Button>("btnHeroTouch"), feet.add(createUIAnimation()),
                       feet.add(createUIAnimation())});
  }
}

void TeamGrid::refresh(const Lineup& heroes, const Lineup& others) {
  for (Place& place : places_) {
    const auto hero = findIn(heroes, place.slot, &PlacedHero::slot);
    if (!hero)
      clear(place);
    else
      show(place, *hero, isCountered(*hero, others));
  }
}

void TeamGrid::show(Place& place, const PlacedHero& hero, bool countered) {
  // Compared before the record is overwritten: a redraw with the same hero lets him finish
  // speaking, a new hero silences the old one's words.
  if (hero.heroTid != place.hero.heroTid) hush(place);
  place.hero = hero;
  dress(place.figure, hero, ANIMATION_SEQUENCE_IDLE);
  const Reach reach = place.figure.skeleton() ? reachOf(place.figure.skeleton()->data()) : Reach{};
  // A boss starts from 0.58 * 1.25 = 0.725 and may be 230 wide, others from 0.58 and 150. Below,
  // only x takes the sign of towardsEnemy, which turns the figure without tipping it over.
  const float scale = hero.isBoss ? reach.fitting(kBossScale, kWidestBoss) : reach.fitting(kScale, kWidest);
  place.figure.scale = {scale * towardsEnemy(side_), scale};
  place.halo.visible = hero.isBoss;
  if (hero.isBoss && place.halo.refreshBone("effect/spine/bosscycle/bosscycle"))
    place.halo.setAnimation("animation", true);

  Node& node = place.node;
  node.at("stand").visible = node.at("nodeName").visible = true;
  node.at("spot").visible = false;
  node.at<Label>("lbLevel").setText(hero.name.empty() ? numText(hero.level) : hero.name);
  node.at<Sprite>("quality").swapPicture("kit/slot_" +
                                         numText(mxHeroQualityTable.exchangeHeroQuality(hero.qualityLevel).quality));
  node.at<Sprite>("arms").swapPicture(getHeroArmsIconPath(hero.armsType, hero.armsLevel));
  node.at("countered").visible = countered;
}

// Empty stands wait for heroes where the player can put any.
void TeamGrid::clear(Place& place) {
  hush(place);
  place.hero = {};
  place.figure.free();
  place.halo.visible = place.node.at("nodeName").visible = false;
  // The left half waits in any case, the right one only after takeTouches has given it carried_.
  const bool waits = side_ == ForceType::Left || carried_;
  place.node.at("stand").visible = waits;
  place.node.at("spot").visible = !waits;
}

void TeamGrid::free() {
  for (Place& place : places_) clear(place);
  markGoal(nullptr);
  if (carried_) carried_->visible = false;
}

void TeamGrid::say(int slot, int talkType) {
  const auto place = findIn(places_, slot, &Place::slot);
  if (!place) return;
  for (Place& other : places_)
    if (&other != &*place) hush(other);
  // Made at the first words and kept in the place for later ones. It hangs in the layer given to
  // takeTouches, while its spot follows the feet of this place.
  if (!place->talk) place->talk = &createTipTalk(*carried_->parent(), place->node.at("feet"), {30, 150});
  place->talk->refresh(place->hero.heroTid, talkType);
}

// Who leaves takes his words along.
void TeamGrid::hush(Place& place) {
  if (place.talk) place.talk->hush();
}

// ---- Touches ----

void TeamGrid::takeTouches(Node& layer, Hands hands) {
  hands_ = std::move(hands);
  carried_ = &layer.add(createUIAnimation(), ZORDER_TOP);
  carried_->scale = {kCarriedScale * towardsEnemy(side_), kCarriedScale};
  carried_->visible = false;
  for (Place& place : places_) {
    for (const ControlEvent move : {ControlEvent::DragInside, ControlEvent::DragOutside})
      place.touch.on(move, [this, &place] { carry(place); });
    for (const ControlEvent end : {ControlEvent::UpInside, ControlEvent::UpOutside, ControlEvent::Cancel})
      place.touch.on(end, [this, &place, end] { release(place, end == ControlEvent::Cancel); });
  }
}

void TeamGrid::carry(Place& from) {
  const Touch& touch = from.touch.touch();
  if (!carried_->visible) {
    // Up to MOVE_TEST_DELTA the touch may still be a tap. Once mayLift has refused, isHeldBack_
    // keeps it from being asked again with each move; release resets it.
    if (from.hero.heroTid == 0 || touch.moved().length() <= MOVE_TEST_DELTA || isHeldBack_) return;
    isHeldBack_ = !hands_.mayLift(from.slot);
    if (isHeldBack_) return;
    dress(*carried_, from.hero, "pickup");
    hush(from);
  }
  // Repeated with each move, not just at the lifting, because a refresh in the middle of a drag
  // makes the figure visible again.
  from.figure.visible = false;
  carried_->position = carried_->parent()->localOf(touch.at) - kHeldAt;
  markGoal(placeAt(touch.at));
  if (hands_.across) hands_.across->markGoal(hands_.across->placeAt(touch.at));
}

void TeamGrid::release(Place& from, bool isCancelled) {
  const Touch& touch = from.touch.touch();
  isHeldBack_ = false;
  // exchange hides the carried hero and tells whether there was one. If not, the touch was a tap,
  // provided that it stayed within MOVE_TEST_DELTA and wasn't cancelled.
  if (!std::exchange(carried_->visible, false)) {
    if (from.hero.heroTid != 0 && !isCancelled && touch.moved().length() <= MOVE_TEST_DELTA) hands_.tapped(from.slot);
    return;
  }
  carried_->free();
  markGoal(nullptr);
  if (hands_.across) {
    hands_.across->markGoal(nullptr);
    // The other half is asked first. If it takes the hero, nothing is left to do here; if it
    // refuses, this half is tried as usual.
    const Place* const over = isCancelled ? nullptr : hands_.across->placeAt(touch.at);
    if (over && hands_.crossed(from.slot, over->slot)) return;
  }
  const Place* const to = isCancelled ? nullptr : placeAt(touch.at);
  // Cancelled, dropped outside, on his own place or refused: the hero reappears where he stood.
  // After an accepted drop the refresh has settled what stands here, so the figure is left alone.
  if (!to || to == &from || !hands_.dropped(from.slot, to->slot)) from.figure.visible = true;
}

void TeamGrid::markGoal(const Place* goal) {
  // nullptr equals no place's address, so it puts out all the marks.
  for (Place& place : places_) place.node.at("goal").visible = &place == goal;
}

// Where heroes overlap, the one in front counts.
TeamGrid::Place* TeamGrid::placeAt(Vec2 world) {
  Place* found = nullptr;
  // If places in rows 1 and 2 both cover the point, row 2 wins; in equal rows the one found first
  // stays.
  for (Place& place : places_)
    if (place.touch.covers(world) && (!found || getTargetFormationRow(place.slot) > getTargetFormationRow(found->slot)))
      found = &place;
  return found;
}
