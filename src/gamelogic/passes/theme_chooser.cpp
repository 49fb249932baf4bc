/*
 * Lets the player pick the hero of the overlord pass from sections by country, and asks him before
 * the choice is sent. The selected id is the state that all steps share: a tap sets it, the list
 * and the preview are redrawn from it, and the confirmation reads it. A refresh builds the
 * sections anew but keeps the selection.
 */
#include "gamelogic/passes/theme_chooser.h"

#include "engine/button.h"
#include "gamebase/bubble.h"
#include "gamebase/known_row.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/hero/sections.h"
#include "gamelogic/tasks/msg_task.h"

qnOverlordHeroWnd::qnOverlordHeroWnd(Node& layer) : layer_(layer), hero_(layer.at("chosen")) {
  layer.at<Button>("btnTheme").onTap([this] { onConfirm(); });
}

void qnOverlordHeroWnd::refresh() {
  const auto showHero = [this](Node& cell, int heroTid) {
    const HeroRow& hero = knownRow(mxHeroTable.getRecord(heroTid));
    HeroFace face = faceOf(hero);
    if (const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(hero.rarity)) face.stars = rarity->star;
    face.selected = heroTid == selected_;
    showFace(cell, face).onTap([this, heroTid] { refreshSelectItem(heroTid); });
  };
  std::vector<Section> countries;
  // The title is found by counting on from text 10490, so the countries and their texts must
  // follow one another in the same order: the one after Wei gets 10491.
  for (int country = ECountryType::Wei; country <= ECountryType::Qun; ++country)
    countries.emplace_back(text(10490 + country - ECountryType::Wei), mxOverlordThemeTable.getCountryList(country),
                           showHero, getHeroCountryBgAndText(country).badge);
  fillSections(layer_.at<ListView>("listThemes"), 5, std::move(countries));
  refreshSelectItem(selected_);
}

void qnOverlordHeroWnd::refreshSelectItem(int heroTid) {
  // Set before the list is refreshed, because the cells compare themselves with it to show the
  // mark.
  selected_ = heroTid;
  layer_.at<ListView>("listThemes").refresh();
  const bool isChosen = heroTid != 0 && hero_.show(heroTid);
  layer_.at("prize").visible = layer_.at("btnTheme").visible = isChosen;
  layer_.at("themeHint").visible = !isChosen;
}

void qnOverlordHeroWnd::onConfirm() const {
  const HeroRow* const hero = mxHeroTable.getRecord(selected_);
  if (!hero) return g_Bubble.bubbleInfo(text(10731));
  // The id is copied, so the hero named in the box is the one sent, even if the selection changes
  // meanwhile.
  showMessageBoxWnd(text(11188, hero->name.str()), [id = selected_] { GS_Overlord_ThemeSet_Req(id); });
}
