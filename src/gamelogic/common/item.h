// The one icon for everything that can be given or owned, and for heroes. In a layout it is `<tb_item name="award1"/>`;
// code takes it in hand wherever it stands:
//
//   qnItem(cell.at("award1")).refreshAward(award, {.name = true});
//
// A touch tells about what it shows, unless the screen gives it a use of its own after the refresh (onTap).
#pragma once
#include <functional>
#include <string_view>

#include "gamebase/award.h"
#include "gamecore/combat/battle_info.h"
#include "gamecore/player/goods.h"

class Node;

struct AwardLook {
  bool name = false, count = true;
  bool rarity = false;
  bool shine = false;  // for the rare ones
};

class qnItem {
 public:
  explicit qnItem(Node& node) : node_(node) {}

  void refreshAward(const Award& award, AwardLook look = {});
  void refreshHeroFrag(const Award& award, bool showStars, bool showName = true);

  void refreshHero(const HeroBaseInfo& hero, bool showRarity = false, bool showType = false);
  void refreshEnemy(const HeroBaseInfo& hero, std::string_view name);  // without a name there is none
  void refreshBalanceHero(const BattleHeroDetail& hero, double factor);
  void refreshNpc(int heroTid, int rarity, int level = 0);

  void refreshEquip(const EquipInfo& equip, int heroTid = 0, int subType = 0, bool isGotoUp = false);
  void refreshSkill(int skillId, int level, int index = 0, bool noLockLook = false);
  void refreshOther(std::string_view picture, std::string_view text);

  void setItemNumber(std::string_view count);  // in place of the count or the level

  void onTap(std::function<void()> handler);
  void setNeedTip(bool needTip);  // false: touches go on to what lies below
  // A touch tells where to get it.
  void setShowGetWay(int heroTid);
  void setShowGetWay(const Award& needed);
  void setGray(bool gray);
  void showShine();  // until the next refresh

 private:
  void clear(std::string_view picture, int quality, bool isFace = false);
  void refreshHeroFace(const HeroBaseInfo& hero);
  void showFacts(std::string_view count, int stars);
  void showName(std::string_view name);

  Node& node_;
};

// In a row of them: the first ones show the awards, the others hide.
void showAwards(Node& row, const std::vector<Award>& awards, AwardLook look = {});
