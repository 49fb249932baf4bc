/*
 * Draws both teams of a run on their grids and passes taps, drops and choices on to the hands it
 * is given. refresh redraws everything from the team data and clears the marks, while markFor only
 * adds marks, so a change of good needs a refresh in between. No team is changed and no request is
 * sent here; that is left to the hands.
 */
#include "gamelogic/bloody/field.h"

#include <algorithm>

#include "gamebase/color.h"
#include "gamebase/ui_effect.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamelogic/bloody/parts.h"

namespace {
// The own team uses only these places, and the marks, copies and abilities are looked up just
// there. The enemy loops run over the whole grid.
constexpr int kOwnSlots[] = {1, 3, 5, 7, 9};
constexpr Color kCopyMissing{140, 110, 90};

// A hero without a table row is left out, since his arms come from it; a rarity of 2 gives arms
// level 3. The name field carries the star number.
Lineup bloodyLineup(const BloodyTeamInfo& team) {
  Lineup lineup;
  for (const BloodyHero& hero : team.HeroList)
    if (const HeroRow* const row = mxHeroTable.getRecord(hero.TemplateId))
      lineup.push_back({.slot = hero.Index,
                        .heroTid = hero.TemplateId,
                        .avatarId = hero.AvatarId,
                        .qualityLevel = kBloodyHeroQuality,
                        .armsType = row->armsType,
                        .armsLevel = row->rarity + 1,
                        .name = numText(hero.Star)});
  return lineup;
}

// His stars, and a pip for each copy that the next one takes. What he has yet to get of them is green.
void showStarGrowth(Node& place, const BloodyHero& hero, BloodyStar reached) {
  const bool rises = reached.star > hero.Star;
  auto& stars = place.at<Label>("lbLevel");
  stars.setText(numText(reached.star));
  stars.setFill(rises ? FONT_COLOR_GREEN : FONT_COLOR_WHITE);

  // At the top star there is no next row, and the copies are hidden.
  const BloodyHeroStarRow* const next = mxBloodyHeroStarTable.getRecord(reached.star + 1);
  Node& copies = place.at("copies");
  copies.visible = next != nullptr;
  // Say he has 1 copy, would reach 2 at the same star, and the next star takes 3: pip 1 is white,
  // pip 2 green, pip 3 missing. If the star itself rises, all the reached pips are green, as they
  // count toward a new star.
  for (int copy = 1; const auto& pip : copies.children()) {
    pip->visible = next && copy <= next->heroNum;
    pip->color = copy > reached.starLevel         ? kCopyMissing
                 : rises || copy > hero.StarLevel ? FONT_COLOR_GREEN
                                                  : FONT_COLOR_WHITE;
    ++copy;
  }
}

// What the good would do at a place, by the name of its picture; nothing where it can't go.
std::string_view goodsMark(const BloodyGood& good, const BloodyTeamInfo& team, const BloodyHero* hero) {
  if (good.Type == EBloodyShopSlotType::Ability) {
    // An ability needs a hero who doesn't have it yet and enough food; one he already holds would
    // be exchanged.
    if (!hero || hero->AbilityId == good.Tid || good.Food > bloodyRun().Food) return {};
    return hero->AbilityId == 0 ? "addbuff" : "exchangebuff";
  }
  // A hero new to the team can go to each empty place. One who is already there can only grow
  // where he stands, and only below the top star.
  if (!team.find(good.Tid)) return hero ? "" : "addbuff";
  return hero && hero->TemplateId == good.Tid && hero->Star < kBloodyTopStar ? "addstar" : "";
}
}  // namespace

BloodyField::BloodyField(Node& field)
    : field_(field), own_(field.at("own"), ForceType::Left), enemies_(field.at("enemy"), ForceType::Right) {}

// Null where the layout has no such place. pick tests for it; the other callers ask only for
// places that must exist.
Node* BloodyField::placeOf(int teamType, int slot) {
  return field_.find((teamType == ETeamType::Self ? "own/slot" : "enemy/slot") + numText(slot));
}

void BloodyField::refresh(const BloodyTeamInfo& own, const BloodyTeamInfo& enemies) {
  const Lineup ours = bloodyLineup(own), theirs = bloodyLineup(enemies);
  own_.refresh(ours, theirs);
  enemies_.refresh(theirs, ours);
  for (int slot = 1; isGridSlot(slot); ++slot)
    placeOf(ETeamType::Enemy, slot)->at("btnHeroTouch").visible = enemies.at(slot) != nullptr;
  for (const int slot : kOwnSlots) {
    Node& place = *placeOf(ETeamType::Self, slot);
    const BloodyHero* const hero = own.at(slot);
    // The copies go off first because an empty place never reaches showStarGrowth, which would
    // switch them on again.
    place.at("btnMark").visible = place.at("copies").visible = false;
    showAbility(place.at<Button>("btnAbility"), hero ? hero->AbilityId : 0);
    // What he reaches equals what he has, so nothing turns green; markFor passes the grown value.
    if (hero) showStarGrowth(place, *hero, {hero->Star, hero->StarLevel});
  }
}

void BloodyField::markFor(const BloodyGood& good, const BloodyTeamInfo& own) {
  for (const int slot : kOwnSlots) {
    const BloodyHero* const hero = own.at(slot);
    const std::string name(goodsMark(good, own, hero));
    if (name.empty()) continue;
    Node& place = *placeOf(ETeamType::Self, slot);
    place.at("btnMark").visible = true;
    auto& mark = place.at<Sprite>("mark");
    mark.swapPicture("image/qn_bloody/" + name + ".png");
    // The same sprite serves the turning mark and the arrow, so an arrow after an exchange would
    // start tilted without this.
    mark.rotation = 0;
    name == "exchangebuff" ? mxUIEffect::createRotationAction(mark, 5) : mxUIEffect::createArrowMoveAction(mark, 5, 1);
    // This name comes only with a hero, so the pointer holds. The star of the good is turned into
    // copies and added to his own.
    if (name == "addstar")
      showStarGrowth(place, *hero,
                     mxBloodyHeroStarTable.calFragToStar({hero->Star, hero->StarLevel},
                                                         mxBloodyHeroStarTable.calStarToFrag(good.Star)));
  }
}

void BloodyField::pick(int teamType, int slot) {
  // Both sides are walked so that a pick on one takes away the pick on the other.
  for (const int side : {ETeamType::Self, ETeamType::Enemy})
    for (int other = 1; isGridSlot(other); ++other)
      if (Node* const place = placeOf(side, other)) place->at("pick").visible = side == teamType && other == slot;
}

void BloodyField::takeTouches(Node& layer, const Hands& hands) {
  // The handlers hold copies of the hands, so the argument needn't outlive the call.
  own_.takeTouches(layer, {.mayLift = [hands](int) { return hands.mayLift(); },
                           .tapped = [hands](int slot) { hands.tapped(ETeamType::Self, slot); },
                           .dropped =
                               [hands](int from, int to) {
                                 hands.dropped(from, to);
                                 return true;
                               }});
  for (const int slot : kOwnSlots)
    placeOf(ETeamType::Self, slot)->at<Button>("btnMark").onTap([hands, slot] { hands.chosen(slot); });
  // All places are wired once; refresh shows the button only where an enemy stands.
  for (int slot = 1; isGridSlot(slot); ++slot)
    placeOf(ETeamType::Enemy, slot)->at<Button>("btnHeroTouch").onTap([hands, slot] {
      hands.tapped(ETeamType::Enemy, slot);
    });
}
