// The pictures of heroes, players, skills and the rest, by their numbers. What can be given or owned has more to show:
// gamebase/resource_view.h.
#pragma once
#include <string>

inline constexpr const char* kInvalidIcon = "image/qn_icon/invalid/invald.png";

std::string getHeroIconPath(int heroOrAvatarId);
// The face of a player: of a hero, of an avatar, or 100 times an avatar's number for its large picture.
std::string getPlayerHeadIconPath(int headId);
std::string getHeroHandbookPath(int avatarId);
std::string getEquipIconPath(int equipTid);
std::string getSkillIconPath(int skillId);
std::string getHeroTypeIconPath(int heroType);
std::string getRarityIconPath(int rarity);
std::string getLegionIconPath(int iconId);
std::string getHeroArmsIconPath(int arms, int level = 0);

struct CountryPictures {
  const char *background, *title, *badge, *background2;
};
const CountryPictures& getHeroCountryBgAndText(int country);
