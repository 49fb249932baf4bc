/*
 * Turns ids and kinds into the paths of their pictures. Some paths are read from table rows, with
 * a fixed picture where the row's path is empty; others are put together from a number. Heads and
 * hero icons go through avatarOf first, so that hero, avatar and portrait ids all work. The
 * functions only form names and do not look whether a picture exists.
 */
#include "gamecore/icons.h"

#include "gamebase/known_row.h"
#include "gamebase/types.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"

namespace {
std::string orElse(const std::string& path, const char* otherwise) { return path.empty() ? otherwise : path; }
// Serves rows of any type with an icon field; a missing row and an empty path give the same
// picture.
template <class Row>
std::string iconOf(const Row* row) {
  return row ? orElse(row->icon, kInvalidIcon) : kInvalidIcon;
}
}  // namespace

std::string getHeroIconPath(int heroOrAvatarId) {
  return orElse(knownRow(mxHeroAvatarTable.getRecord(avatarOf(heroOrAvatarId))).heroIcon, kInvalidIcon);
}

std::string getPlayerHeadIconPath(int headId) {
  const HeroAvatarRow& row = knownRow(mxHeroAvatarTable.getRecord(avatarOf(headId)));
  // A portrait id selects the large art, other ids the small head, both from the same avatar row:
  // without a hero 100100, that id takes lordHeadArt of avatar 1001.
  return orElse(isPortrait(headId) ? row.lordHeadArt : row.lordhead, "image/qn_icon/headicon/1001.png");
}

// Unlike the two above, this takes the id as an avatar's and does not translate a hero's.
std::string getHeroHandbookPath(int avatarId) {
  return orElse(knownRow(mxHeroAvatarTable.getRecord(avatarId)).heroHandBook, "image/qn_icon/herohandbook/1.png");
}
std::string getEquipIconPath(int equipTid) { return iconOf(mxEquipTable.getRecord(equipTid)); }
std::string getSkillIconPath(int skillId) { return iconOf(mxHeroSkillTable.getRecord(skillId)); }

std::string getHeroTypeIconPath(int heroType) {
  switch (heroType) {
    case EHeroType::STR:
      return "image/qn_icon/herotag/type_li.png";
    case EHeroType::INT:
      return "image/qn_icon/herotag/type_zhi.png";
    case EHeroType::VIT:
      return "image/qn_icon/herotag/type_ti.png";
    default:
      return kInvalidIcon;
  }
}

std::string getRarityIconPath(int rarity) { return "image/qn_icon/herotag/rarity" + numText(rarity) + ".png"; }
std::string getLegionIconPath(int iconId) { return "image/qn_icon/legion/" + numText(iconId) + ".png"; }

std::string getHeroArmsIconPath(int arms, int level) {
  // Arms 2 at level 3 gives "type_arms2_3.png"; without a level a 1 follows directly, as in
  // "type_arms21.png".
  return "image/qn_icon/herotag/type_arms" + numText(arms) + (level > 0 ? "_" + numText(level) : "1") + ".png";
}

const CountryPictures& getHeroCountryBgAndText(int country) {
  static constexpr CountryPictures pictures[] = {
      {"image/qn_background/bg_weiguo.jpg", "image/qn_title/title_wei.png", "image/qn_hero/hero_1.png",
       "image/qn_background/bg_weiguo2.jpg"},
      {"image/qn_background/bg_shuguo.jpg", "image/qn_title/title_shu.png", "image/qn_hero/hero_2.png",
       "image/qn_background/bg_shuguo2.jpg"},
      {"image/qn_background/bg_wuguo.jpg", "image/qn_title/title_wu.png", "image/qn_hero/hero_3.png",
       "image/qn_background/bg_wuguo2.jpg"},
      {"image/qn_background/bg_qunxiong.jpg", "image/qn_title/title_qun.png", "image/qn_hero/hero_4.png",
       "image/qn_background/bg_qunxiong2.jpg"},
  };
  // The first three entries stand in the order of the country numbers, which start at 1, so
  // country 2 reads entry 1. Any other number gets the last entry, which keeps the index within
  // the array.
  return pictures[country >= ECountryType::Wei && country <= ECountryType::Wu ? country - 1 : 3];
}
