/*
 * Turns the different hero records into one HeroFace and paints that on a cell. The faceOf forms
 * build on each other: a template row, a battle record and a HeroInfo all go through the
 * HeroBaseInfo form, which takes the kind from the template by withKind and lays the hero's own
 * data over it. showFace, with showMarks and showFacts, switches parts off as well as on, so a
 * cell can be filled again for another hero.
 */
#include "gamelogic/common/hero_face.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"

namespace {
// The layout may have left the mark out.
void showMark(Node& cell, std::string_view name, bool shown, const std::string& picture) {
  // A missing node and one that is no Sprite both give null here and are passed over. The picture
  // is swapped only when shown, so a path made from a kind of 0 is not used.
  auto* const mark = dynamic_cast<Sprite*>(cell.find(name));
  if (!mark) return;
  mark->visible = shown;
  if (shown) mark->swapPicture(picture);
}

void showText(Node& cell, std::string_view name, std::string text) {
  if (auto* const label = dynamic_cast<Label*>(cell.find(name))) label->setText(std::move(text));
}

void showMarks(Node& cell, const HeroFace& face) {
  using enum HeroFace::Mark;
  const bool inTeam = face.duty == HeroFace::Duty::InTeam;
  showMark(cell, "rarity", face.rarity, getRarityIconPath(face.rarity));
  showMark(cell, "country", face.country, getHeroCountryBgAndText(face.country).badge);
  showMark(cell, "type", face.type, getHeroTypeIconPath(face.type));
  showMark(cell, "arms", face.arms, getHeroArmsIconPath(face.arms, face.armsLevel));
  showMark(cell, "duty", face.duty != HeroFace::Duty::None,
           inTeam ? "image/qn_formation/worker.png" : "image/qn_formation/partner.png");
  // Point and Star share this node and differ in picture; New has a node of its own.
  showMark(cell, "point", face.mark == Point || face.mark == Star,
           face.mark == Star ? "image/qn_herodetail/starpoint.png" : "kit/point");
  cell.at("new").visible = face.mark == New;
  cell.at("pick").visible = face.selected;
  cell.at("dim").visible = face.dimmed;
  cell.at("portrait").gray = face.colourless;
}

void showFacts(Node& cell, const HeroFace& face) {
  // The level is asked for its presence, not its value, so a level of 0 would still be shown.
  cell.at("facts").visible = !face.fragments && (face.level || face.stars > 0);
  showText(cell, "lbLevel", face.level ? text(10014, *face.level) : "");
  cell.at("star").visible = face.stars > 0;
  showText(cell, "lbStars", face.stars > 0 ? numText(face.stars) : "");
  auto& bar = cell.at<ProgressBar>("fragments");
  bar.visible = face.fragments.has_value();
  if (!face.fragments) return;
  const auto [owned, needed] = *face.fragments;
  // Comparing first caps the bar and also covers a need of 0, which would otherwise be divided by.
  // 30 of 80 gives 37.5.
  bar.setPercentage(owned >= needed ? 100 : 100 * float(owned) / float(needed));
  showText(cell, "lbFragments", outOf(owned, needed));
}

HeroFace withKind(int heroTid) {
  HeroFace face;
  if (const HeroRow* const row = mxHeroTable.getRecord(heroTid)) {
    face.rarity = row->rarity;
    face.country = row->country;
    face.type = row->heroType;
    face.arms = row->armsType;
    // Arms types count from 1 and the levels from 0. For type 0 the unsigned subtraction wraps
    // round to the largest number, fails the test, and leaves the level at 0.
    if (size_t(row->armsType) - 1 < row->armsLevel.size()) face.armsLevel = row->armsLevel[size_t(row->armsType) - 1];
  }
  return face;
}
}  // namespace

HeroFace faceOf(const HeroRow& hero) {
  const HeroRarityRow* const rarity = mxHeroRarityTable.getRecord(hero.rarity);
  // An unknown rarity falls back to quality level 1.
  HeroFace face = faceOf(HeroBaseInfo{.TemplateId = hero.id, .QualityLevel = rarity ? rarity->qualityLvl : 1});
  // The form called above always sets a level, but a hero from the template has none yet to show.
  face.level.reset();
  return face;
}

HeroFace faceOf(const HeroBaseInfo& hero) {
  HeroFace face = withKind(hero.TemplateId);
  const HeroName name = g_Self->kHeroHandler->getHeroName(hero);
  face.portrait = getHeroIconPath(hero.AvatarId != 0 ? hero.AvatarId : hero.TemplateId);
  face.name = name.name;
  face.quality = name.quality;
  // A hero with a FashionId counts one rarity higher than his template.
  if (hero.FashionId != 0) ++face.rarity;
  // Type and level are replaced together, so the template's level can't end up beside the hero's
  // own arms.
  if (hero.Arms.Type != 0) std::tie(face.arms, face.armsLevel) = std::pair(hero.Arms.Type, hero.Arms.Level);
  face.level = hero.Level;
  face.stars = hero.Star;
  face.fight = hero.FV;
  return face;
}

HeroFace faceOf(const BattleHeroDetail& hero) { return faceOf(fromJson<HeroBaseInfo>(toJson(hero))); }

HeroFace faceOf(const HeroInfo& hero) {
  HeroFace face = faceOf(hero.HeroBaseInfo);
  if (hero.FashionAwake.MasterId != 0) face.duty = HeroFace::Duty::Partner;
  // Comes last on purpose: a partner who is also in the formation shows as InTeam.
  if (g_Self->kFormation->isInFormation(hero.key())) face.duty = HeroFace::Duty::InTeam;
  return face;
}

Button& showFace(Node& cell, const HeroFace& face) {
  cell.at<Sprite>("portrait").swapPicture(face.portrait);
  // Held within the range of qualities, so 0 still gets frame 1.
  cell.at<Sprite>("frame").swapPicture("kit/frame_" + numText(std::clamp(face.quality, 1, int(EQuality::Max))));
  showMarks(cell, face);
  showFacts(cell, face);
  showText(cell, "lbName", face.name);
  showText(cell, "lbFight", formatMoney(face.fight));
  if (Node* const fight = cell.find("fight")) fight->visible = face.fight > 0;
  // The caller decides what a touch does; no handler is set here.
  return cell.at<Button>("btnTouch");
}
