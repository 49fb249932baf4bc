/*
 * Draws a mirage hero's card by laying his wounds, duty and carried ability over the common hero
 * face. The vitals are a step of their own, so the setup grid can show them without a card.
 */
#include "gamelogic/mirage/hero_card.h"

#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/modes/mirage_map.h"

Button& showMirageHero(Node& card, const MirageHero& hero, bool selected, HeroFace::Duty duty) {
  HeroFace face = faceOf(hero);
  face.selected = selected;
  face.duty = duty;
  // Either reason is enough: a healthy hero who is already in the team is dimmed too.
  face.dimmed = hero.HPPct <= 0 || duty != HeroFace::Duty::None;
  card.at("fallen").visible = hero.HPPct <= 0;
  showVitals(card, hero);
  return showFace(card, face);
}

void showVitals(Node& vitals, const MirageHero& hero) {
  // Both bars stop at 99: a value of 100 is drawn as 99, while 40 stays 40.
  vitals.at<ProgressBar>("barHp").setPercentage(float(std::min(hero.HPPct, 99.)));
  vitals.at<ProgressBar>("barMp").setPercentage(float(std::min(hero.MagicPct, 99.)));
  const std::vector<int>& abilities = hero.Arms.AbilityList;
  // Only the first ability is shown. An empty list or an id without a row hides the icon.
  const TalismanAbilityRow* const ability =
      abilities.empty() ? nullptr : mxTalismanAbilityTable.getRecord(abilities[0]);
  auto& icon = vitals.at<Sprite>("ability");
  icon.visible = ability != nullptr;
  if (ability) icon.swapPicture(ability->icon);
}

std::string mirageHeroName(const MirageHero& hero) { return faceOf(hero).name; }
