/*
 * Draws the parts that the hall and the single soul's window have in common, from the player's
 * heroes and soul records at the time of the call. Nothing is kept here, so the callers call again
 * after a change.
 */
#include "gamelogic/souls/parts.h"

#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/tab_row.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"

HeroFace soulFace(const HeroSoulRow& soul) {
  const mxHeroSoulHandler& souls = *g_Self->kHeroSoulHandler;
  const HeroRow& row = knownRow(mxHeroTable.getRecord(soul.id));
  const HeroInfo* const hero = ownHero(soul.id);
  const SoulHeroInfo* const active = souls.getHallHeroDetail(soul.country, soul.id);
  // An owned hero lends his own look; for others the table row serves.
  HeroFace face = hero ? faceOf(hero->HeroBaseInfo) : faceOf(row);
  face.name = row.name;
  face.quality = row.rarity + 2;
  face.level = active ? std::optional(active->Level) : std::nullopt;
  // Stars need both an owned hero and a woken soul.
  face.stars = active && hero ? hero->HeroBaseInfo.Star : 0;
  face.dimmed = !active;
  face.colourless = !hero;
  if (souls.hasHeroSoulCanUp(soul)) face.mark = HeroFace::Mark::Point;
  // Tested last, so New wins over Point if both hold.
  if (souls.hasHeroSoulCanActive(soul)) face.mark = HeroFace::Mark::New;
  return face;
}

void showCountryMarks(TabRow& countries) {
  for (int country = 1; country <= countries.count(); ++country) {
    const bool isNew = g_Self->kHeroSoulHandler->hasCountryNewByCountry(country);
    // A tab shows one mark at most: the point is held back while "new" is there.
    countries.tab(country).at("new").visible = isNew;
    countries.showPoint(country, !isNew && g_Self->kHeroSoulHandler->hasCountryRedPoint(country));
  }
}

void showHallTotals(Node& rows) {
  // Rows get attribute types by position, counting up from HP, so the layout's order must follow
  // EAttrType. A type without a total shows 0.
  int type = EAttrType::HP;
  for (const auto& row : rows.children()) {
    const Attr* const total = findAttr(g_GameData->HeroSoulInfo->AttrList, type);
    showAttrRow(*row, type++, formatMoney(total ? total->value : 0));
  }
}
