/*
 * Answers questions about units by their id, going from the hero row to the intro or avatar row it
 * points to. An id without a hero row yields a default, such as country 1, rarity 1, skill 0 or an
 * empty text, so the getters can be called with it. Spoken lines, tags and teams are reached
 * through introOf, pictures through mxHeroAvatarTable.
 */
#include "gamecore/hero/hero_table.h"

#include "gamebase/version.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"

HeroIntros mxHeroIntroTable{"config/hero/qn_heroIntroCsv", by<&HeroIntroRow::id>};
HeroTable mxHeroTable{"config/resource/qn_heroCsv", by<&HeroRow::id>};

namespace {
// An intro has an id of its own, found through introId. The empty row is static because a
// reference to it goes out; with it callers can read fields without asking whether the hero or his
// intro exists.
const HeroIntroRow& introOf(int heroTid) {
  static const HeroIntroRow none{};
  const HeroRow* hero = mxHeroTable.getRecord(heroTid);
  const HeroIntroRow* intro = hero ? mxHeroIntroTable.getRecord(hero->introId) : nullptr;
  return intro ? *intro : none;
}
// A key of no text at all shows nothing.
std::string textOf(const Text& text) { return text.key.empty() ? "" : text.str(); }
}  // namespace

std::vector<int> HeroIntros::getHeroTag(int heroTid) const { return introOf(heroTid).heroTag; }
std::vector<std::vector<int>> HeroIntros::getTeam(int heroTid) const { return introOf(heroTid).recommend_team; }

bool HeroRow::isReleased() const { return g_VersionMgr.isReleased(preShow); }

// Slots count from 1 but the fields from 0: slot 1 gives skillId0, slot 5 gives skillId4. The
// range check keeps 0 or 6 from reading outside the array.
int HeroRow::skillId(int slot) const {
  const int ids[] = {skillId0, skillId1, skillId2, skillId3, skillId4};
  return slot >= 1 && slot <= 5 ? ids[slot - 1] : 0;
}
int HeroRow::skillLockLevel(int slot) const {
  const int levels[] = {skillLvl0, skillLvl1, skillLvl2, skillLvl3, skillLvl4};
  return slot >= 1 && slot <= 5 ? levels[slot - 1] : 0;
}

std::vector<const HeroRow*> HeroTable::getNeedShowList() const {
  std::vector<const HeroRow*> heroes;
  for (const HeroRow& hero : records)
    if (hero.isReleased()) heroes.push_back(&hero);
  return heroes;
}

bool HeroTable::isHeroReleased(int heroTid) const {
  const HeroRow* hero = getRecord(heroTid);
  return hero && hero->isReleased();
}
int HeroTable::getHeroCountry(int heroTid) const {
  const HeroRow* hero = getRecord(heroTid);
  return hero ? hero->country : 1;
}
int HeroTable::getHeroRarity(int heroTid) const {
  const HeroRow* hero = getRecord(heroTid);
  return hero ? hero->rarity : 1;
}
int HeroTable::getHeroSkillId(int heroTid, int slot) const {
  const HeroRow* hero = getRecord(heroTid);
  return hero ? hero->skillId(slot) : 0;
}
int HeroTable::getHeroSkillLockLevel(int heroTid, int slot) const {
  const HeroRow* hero = getRecord(heroTid);
  return hero ? hero->skillLockLevel(slot) : 0;
}

HeroArt HeroTable::getHeroArtStarAndIcon(int heroTid) const {
  const HeroRow* hero = getRecord(heroTid);
  // An id that is no hero's is tried as the id of an avatar.
  const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(hero ? hero->avatarId : heroTid);
  return avatar ? HeroArt{avatar->heroArtUnlock, avatar->lordHeadArt} : HeroArt{};
}

ResourceView HeroTable::getAwardIconPath(int heroTid) const {
  const HeroRow* hero = getRecord(heroTid);
  const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(hero ? hero->avatarId : heroTid);
  ResourceView view;
  view.icon = avatar && !avatar->heroIcon.empty() ? avatar->heroIcon : "image/qn_icon/hero/1001.png";
  view.quality = hero ? hero->rarity + 2 : 7;
  // Icon and quality are already set, so an id without a hero row still has both; name and
  // description keep their defaults. A hero of rarity 3 gets quality 5, an unknown id 7.
  if (!hero) return view;
  view.name = hero->name.str();
  view.desc = textOf(introOf(heroTid).desc0);
  return view;
}

// The flag adds 1 as a number: rarity 4 takes picture 4, and picture 5 once awakened.
std::string HeroTable::getRarityIcon(int heroTid, bool awakened) const {
  return getRarityIconPath(getHeroRarity(heroTid) + awakened);
}

std::string HeroTable::getTalkString(int heroTid, int talkType) const {
  const HeroIntroRow& intro = introOf(heroTid);
  switch (talkType) {
    case ETalkType::Introduce:
      return textOf(intro.txtintroduce);
    case ETalkType::Win:
      return textOf(intro.txtwin);
    case ETalkType::Lose:
      return textOf(intro.txtlose);
    case ETalkType::Click:
      return textOf(intro.txtclick);
    default:
      return "";
  }
}
