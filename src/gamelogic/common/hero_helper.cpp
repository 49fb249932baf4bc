/*
 * Fills the captions, skills, ratings and attribute lines by which windows present a hero.
 * setAvatarDescPath draws a caption from the template, and setHeroCaption calls it and then writes
 * the name and rarity of one particular hero over it. Badges, ratings and attributes get their
 * explanations through tell, which ties a text to a button's tap. Much of what is shown comes from
 * the hero tables and is looked up by id.
 */
#include "gamelogic/common/hero_helper.h"

#include <cmath>

#include "engine/button.h"
#include "gamebase/color.h"
#include "gamebase/slots.h"
#include "gamecore/hero/attr_text.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/item.h"
#include "gamelogic/tips/screens.h"

namespace {
using Tips = std::initializer_list<std::pair<int, int>>;  // a kind, and the text that tells about it
constexpr Tips countries{
    {ECountryType::Wei, 10490}, {ECountryType::Shu, 10491}, {ECountryType::Wu, 10492}, {ECountryType::Qun, 10493}};
constexpr Tips types{{EHeroType::STR, 11618}, {EHeroType::INT, 11619}, {EHeroType::VIT, 11620}};
constexpr Tips arms{{EArmsType::Archer, 11621},
                    {EArmsType::Cavalry, 11622},
                    {EArmsType::Marine, 11623},
                    {EArmsType::Mauler, 11624},
                    {EArmsType::Magic, 11625}};
// The ratings' tips have consecutive text ids from here on, in the order of the rows.
constexpr int kFirstRatingTip = 11651;

std::string tipOf(const Tips& tips, int kind) {
  for (const auto& [known, id] : tips)
    if (known == kind) return getStringTable(id);
  // A kind that isn't listed has an empty tip.
  return {};
}

void tell(Button& button, std::string tip) {
  // The handler owns its text, and the button it refers to is the one it hangs on, where the tip
  // is shown.
  button.onTap([&button, tip = std::move(tip)] { showTextTip(tip, &button); });
}

void showBadge(Node& caption, std::string_view name, const std::string& picture, std::string tip) {
  auto& badge = caption.at<Button>(name);
  badge.setPicture(picture);
  tell(badge, std::move(tip));
}
}  // namespace

namespace mxHeroHelper {
std::map<int, double> getHeroAttributeTable(const std::vector<Attr>& attrs, double divisor) {
  std::map<int, double> table;
  for (const Attr& attr : attrs) {
    const double value = attr.value / divisor;
    // Rounding follows the division: a flat 250 by 100 is 2.5 and becomes 3, 2.4 becomes 2, while
    // a rate of 2.1 becomes 3. If a type occurs twice, the later value replaces the earlier one;
    // they aren't added. The divisor must not be 0.
    table[attr.type] = attr.addition == EAttrAdditionType::Fixed ? std::floor(value + 0.5) : std::ceil(value);
  }
  return table;
}

std::string getAttributeString(const Attr& attr) { return attrText(attr); }

void setAvatarDescPath(Node& caption, int heroTid, bool plainRarity) {
  const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
  if (!hero) return;
  auto& name = caption.at<Label>("lbName");
  name.setText(hero->name);
  setColorName(name, hero->rarity + 2);
  // Asks about the player's own hero of this template, which is why a caption for somebody else's
  // has to pass plainRarity.
  const bool awakened = !plainRarity && g_Self->kHeroHandler->isAwakened(heroTid);
  caption.at<Sprite>("rarity").swapPicture(mxHeroTable.getRarityIcon(heroTid, awakened));
  showBadge(caption, "btnCountry", getHeroCountryBgAndText(hero->country).badge,
            getStringTable(11626) + tipOf(countries, hero->country));
  showBadge(caption, "btnType", getHeroTypeIconPath(hero->heroType), tipOf(types, hero->heroType));
  // The row's arms levels are a list; faceOf picks the one that belongs to its type.
  showBadge(caption, "btnArms", getHeroArmsIconPath(hero->armsType, faceOf(*hero).armsLevel),
            tipOf(arms, hero->armsType));
}

void setHeroCaption(Node& caption, const HeroBaseInfo& hero) {
  // An unknown template hides the caption, where setAvatarDescPath alone would leave the former
  // hero standing.
  caption.visible = mxHeroTable.getRecord(hero.TemplateId) != nullptr;
  if (!caption.visible) return;
  // Has to run first, as it writes the template's name and rarity, which the lines below replace.
  setAvatarDescPath(caption, hero.TemplateId, true);
  caption.at<Sprite>("rarity").swapPicture(mxHeroTable.getRarityIcon(hero.TemplateId, hero.FashionId != 0));
  const auto [name, quality] = g_Self->kHeroHandler->getHeroName(hero);
  caption.at<Label>("lbName").setText(name);
  setColorName(caption.at<Label>("lbName"), quality);
}

void showHeroSkills(Node& row, int heroTid, int level) {
  int slot = 0;
  for (const auto& icon : row.children()) {
    // Slots count from 1, and the step is taken for an empty slot too, so later icons keep their
    // numbers.
    const int skillId = mxHeroTable.getHeroSkillId(heroTid, ++slot);
    icon->visible = skillId != 0;
    if (!icon->visible) continue;
    qnItem(*icon).refreshSkill(skillId, level, slot, true);
    // After refreshSkill, which shows the level there when it is above 0.
    icon->at("facts").visible = false;
  }
}

void setAvatarTagPath(Node& ratings, int heroTid) {
  int tip = kFirstRatingTip;
  fillSlots(ratings, mxHeroIntroTable.getHeroTag(heroTid), [&tip](Node& row, int level) {
    // The tip number moves on with each row, so this relies on the rows being filled in order
    // before the function returns.
    tell(row.at<Button>("btnTip"), getStringTable(tip++));
    // A level of 2 shows the first two pips and hides the third.
    for (int pip = 1; pip <= 3; ++pip) row.at("pip" + numText(pip)).visible = pip <= level;
  });
}

void setHeroAttrTip(Button* icon, Label* name, int attrType, Button* extra) {
  if (name) name->setText(mxHeroAttrLangTable.getItemPropStr(attrType));
  if (icon) icon->setPicture(mxHeroAttrLangTable.getAttrIcon(attrType));
  for (Button* const button : {icon, extra})
    if (button) tell(*button, mxHeroAttrLangTable.getAttrDesc(attrType));
}
}  // namespace mxHeroHelper
