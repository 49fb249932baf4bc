/*
 * Dresses one item slot as an award, hero, piece of equipment, skill or plain picture. Each
 * refresh goes through clear, directly or by way of another refresh, and then switches on the
 * parts it needs. What a caller wants different, such as another tap, a count or a shine,
 * therefore comes after the refresh. The tap handlers copy their data and don't hold the qnItem,
 * so it can be a temporary made just for the call.
 */
#include "gamelogic/common/item.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tips/screens.h"

namespace {
bool isFragment(int type) { return type == EResourceType::HeroFrag || type == EResourceType::EquipFrag; }
bool isHero(int type) { return type == EResourceType::Hero || type == EResourceType::HeroFrag; }

// The bar differs by type: items, boxes and gems shine from Golden on, equipment above Purple, and
// its fragments only above Golden. Heroes and their fragments shine at any quality, and of money
// just the two kinds named here.
bool isRare(const Award& award, int quality) {
  switch (award.type) {
    case EResourceType::Hero:
    case EResourceType::HeroFrag:
      return true;
    case EResourceType::Money:
      return award.id == EMoneyType::Diamond || award.id == EMoneyType::BarGeneral;
    case EResourceType::EquipFrag:
      return quality > EQuality::Golden;
    case EResourceType::Equip:
      return quality > EQuality::Purple;
    case EResourceType::Item:
    case EResourceType::Box:
    case EResourceType::Gem:
      return quality >= EQuality::Golden;
    default:
      return false;
  }
}

// What tells apart things that share a picture: gems of one shape differ in what they raise, equipment in who wears it.
std::string signOf(const Award& award) {
  if (award.type == EResourceType::Gem) {
    const GemRow* const gem = mxGemTable.getRecord(award.id);
    // The first attribute stands for the gem; an unknown gem or one without attributes has no
    // sign.
    return gem && !gem->attr.empty() ? mxHeroAttrLangTable.getAttrIcon(gem->attr.front().type) : "";
  }
  if (award.type != EResourceType::Equip && award.type != EResourceType::EquipFrag) return {};
  const EquipRow* const equip = mxEquipTable.getRecord(award.id);
  // Equipment for several hero types gets no sign, as one icon couldn't name them all.
  return equip && equip->heroType.size() == 1 ? getHeroTypeIconPath(equip->heroType.front()) : "";
}

void openAwardTip(const Award& award) {
  switch (award.type) {
    case EResourceType::Equip:
    case EResourceType::EquipFrag:
      return showEquipFragTipsWnd(award.id);
    case EResourceType::Mowen:
      return showMowenTipsWnd(nullptr, award.id);
    default:
      return showAwardTip(award.type, award.id);
  }
}

HeroInfo infoOf(const BattleHeroDetail& hero) {
  // One record is read twice: HeroInfo holds the base data in a member of its own, while the
  // battle record is read for it at its top level.
  const Json record = toJson(hero);
  auto info = fromJson<HeroInfo>(record);  // his skills and attributes
  info.HeroBaseInfo = fromJson<HeroBaseInfo>(record);
  return info;
}
}  // namespace

// What every refresh begins with: the picture in its frame, and nothing else.
void qnItem::clear(std::string_view picture, int quality, bool isFace) {
  // Held within the known qualities, as the number goes into picture names: 0 gives slot 1 and
  // frame 1.
  const int frame = std::clamp(quality, 1, int(EQuality::Max));
  auto& icon = node_.at<Sprite>("icon");
  icon.swapPicture(picture);
  icon.scale = isFace ? Vec2{1.25f, 1.25f} : Vec2{1, 1};  // things lie in their slot, faces fill it
  node_.at<Sprite>("slot").swapPicture("kit/slot_" + numText(frame));
  node_.at<Sprite>("frame").swapPicture("kit/frame_" + numText(frame));
  // The tap handler, the touchable state and the gray aren't among these and carry over from the
  // slot's last use.
  for (const char* part :
       {"sign", "fragment", "rarity", "type", "shine", "facts", "star", "stars", "dim", "lock", "name"})
    node_.at(part).visible = false;
}

void qnItem::showFacts(std::string_view count, int stars) {
  // The strip goes when there is neither a text nor a star, so calling this with nothing hides it
  // again.
  node_.at("facts").visible = !count.empty() || stars > 0;
  node_.at<Label>("count").setText(std::string(count));
  node_.at("star").visible = node_.at("stars").visible = stars > 0;
  node_.at<Label>("stars").setText(numText(stars));
}

void qnItem::showName(std::string_view name) {
  node_.at("name").visible = !name.empty();
  node_.at<Label>("name").setText(std::string(name));
}

// Few ever shine: the figure is made for those alone.
void qnItem::showShine() {
  auto& shine = node_.at<mxUIAnimation>("shine");
  shine.visible = true;
  if (shine.refreshBone("effect/spine/ui_gaojizhuangbei/ui_gaojizhuangbei")) shine.setAnimation("animation", true);
}

void qnItem::refreshAward(const Award& award, AwardLook look) {
  // The quality comes from the resource, not from the award, and serves both the frame and the
  // test for rarity.
  const ResourceView view = resourceView(award.type, award.id);
  clear(view.icon, view.quality, isHero(award.type));
  if (const std::string sign = signOf(award); !sign.empty()) {
    node_.at("sign").visible = true;
    node_.at<Sprite>("sign").swapPicture(sign);
  }
  node_.at("fragment").visible = isFragment(award.type);
  if (look.shine && isRare(award, view.quality)) showShine();
  if (look.rarity && isHero(award.type)) {
    node_.at("rarity").visible = true;
    // An award has no form of its own, so the player's hero of that template decides the icon.
    node_.at<Sprite>("rarity").swapPicture(
        mxHeroTable.getRarityIcon(award.id, g_Self->kHeroHandler->isAwakened(award.id)));
  }
  // A hero goes without a number, and so does a count of 0, which lets an award stand for the mere
  // kind of thing.
  if (look.count && award.type != EResourceType::Hero && award.count > 0) showFacts(formatMoney(award.count), 0);
  if (look.name) showName(view.name);
  onTap([award] { openAwardTip(award); });
}

void qnItem::refreshHeroFrag(const Award& award, bool showStars, bool withName) {
  // The count is turned off because the strip is used for the stars below.
  refreshAward(award, {.name = withName, .count = false});
  const HeroRow* const hero = mxHeroTable.getRecord(award.id);
  if (showStars && hero) showFacts({}, hero->star);
}

void qnItem::refreshHeroFace(const HeroBaseInfo& hero) {
  // A QualityLevel is a fine step that the table turns into a frame quality; without one, Quality
  // is taken as it is.
  const int quality =
      hero.QualityLevel > 0 ? mxHeroQualityTable.exchangeHeroQuality(hero.QualityLevel).quality : hero.Quality;
  clear(getHeroIconPath(hero.AvatarId != 0 ? hero.AvatarId : hero.TemplateId), quality, true);
  // The level goes into the same label as an award's count.
  showFacts(text(10014, hero.Level), hero.Star);
}

void qnItem::refreshHero(const HeroBaseInfo& hero, bool showRarity, bool showType) {
  refreshHeroFace(hero);
  const HeroRow* const row = mxHeroTable.getRecord(hero.TemplateId);
  if (showRarity && row) {
    node_.at("rarity").visible = true;
    // Here the hero's own FashionId decides, not what the player has, so other players' heroes
    // show rightly too.
    node_.at<Sprite>("rarity").swapPicture(mxHeroTable.getRarityIcon(hero.TemplateId, hero.FashionId != 0));
  }
  if (showType && row) {
    node_.at("type").visible = true;
    node_.at<Sprite>("type").swapPicture(getHeroTypeIconPath(row->heroType));
  }
  // The whole record is copied, so the tip shows the hero as he was at this refresh.
  onTap([hero] { showHeroTip(hero); });
}

void qnItem::refreshEnemy(const HeroBaseInfo& hero, std::string_view name) {
  refreshHero(hero);
  showName(name);
}

void qnItem::refreshBalanceHero(const BattleHeroDetail& hero, double factor) {
  refreshHeroFace(infoOf(hero).HeroBaseInfo);
  // The record is converted again at the tap, so the full HeroInfo needn't be kept for each icon.
  // Built on refreshHeroFace rather than refreshHero, whose tip knows no factor.
  onTap([hero, factor] { showTipHeroWnd(infoOf(hero), false, factor); });
}

void qnItem::refreshNpc(int heroTid, int rarity, int level) {
  const HeroRarityRow* const row = mxHeroRarityTable.getRecord(rarity);
  // An unknown rarity counts as quality level 1. No tap is set here; that is left to the caller.
  clear(getHeroIconPath(heroTid), mxHeroQualityTable.exchangeHeroQuality(row ? row->qualityLvl : 1).quality, true);
  if (level > 0) showFacts(text(10014, level), 0);
}

void qnItem::refreshEquip(const EquipInfo& equip, int heroTid, int subType, bool isGotoUp) {
  clear(getEquipIconPath(equip.TemplateId), equip.Quality);
  // Below Purple the stars are passed as 0, which hides them.
  showFacts(text(10014, equip.Level), equip.Quality >= EQuality::Purple ? equip.Star : 0);
  onTap([=] { showEquipTipsWnd(equip, heroTid, subType, isGotoUp); });
}

void qnItem::refreshSkill(int skillId, int level, int index, bool noLockLook) {
  clear(getSkillIconPath(skillId), 1, true);
  // Level 0 means not learnt and gives the lock, unless noLockLook asks for the bare icon; in both
  // cases no level is written.
  const bool locked = level == 0 && !noLockLook;
  node_.at("dim").visible = node_.at("lock").visible = locked;
  if (level > 0) showFacts(text(10014, level), 0);
  onTap([=] {
    // Looked up at the tap; for an unknown skill nothing opens.
    if (const HeroSkillRow* skill = mxHeroSkillTable.getRecord(skillId)) showTipSkillWnd(level, *skill, index);
  });
}

void qnItem::refreshOther(std::string_view picture, std::string_view count) {
  clear(picture, EQuality::Golden);
  showFacts(count, 0);
}

void qnItem::setItemNumber(std::string_view count) {
  // Call it after a refresh, which may hide the strip. Stars stay as they are, and unlike in
  // showFacts an empty text doesn't hide anything.
  node_.at("facts").visible = true;
  node_.at<Label>("count").setText(std::string(count));
}

void qnItem::onTap(std::function<void()> handler) { node_.at<Button>("btnItem").onTap(std::move(handler)); }
// Works on the button itself, so it shuts off a handler set by the caller as well as the tip.
void qnItem::setNeedTip(bool needTip) { node_.at("btnItem").touchable = needTip; }
void qnItem::setShowGetWay(int heroTid) {
  onTap([heroTid] { showHeroGetWay(heroTid); });
}
void qnItem::setShowGetWay(const Award& needed) {
  // Carries the needed count along, which the way by hero id doesn't have.
  onTap([needed] { showGetWayWnd(needed.type, needed.id, needed.count); });
}
// Stays until it is set again, so a slot that is reused needs the false as much as the true.
void qnItem::setGray(bool gray) { node_.gray = gray; }

void showAwards(Node& row, const std::vector<Award>& awards, AwardLook look) {
  fillSlots(row, awards, [look](Node& slot, const Award& award) { qnItem(slot).refreshAward(award, look); });
}
