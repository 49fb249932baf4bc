/*
 * Loads the tables of looks, sounds, buffs and awakened forms and answers lookups in them.
 * avatarOf turns the several kinds of id into the avatar id that keys the figures and sounds.
 * Forms are filtered by their release through g_VersionMgr, and the slots for them follow from the
 * player's level. Lookups that find nothing return null, an empty value or a default.
 */
#include "gamecore/hero/look_tables.h"

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/hero/hero_table.h"

Table<HeroAvatarRow> mxHeroAvatarTable{"config/hero/qn_heroAvatarCsv", liftHuds, by<&HeroAvatarRow::avatarId>,
                                       fallback(1)};
HeroSounds mxHeroAvatarSoundTable{"config/hero/qn_heroAvatarSoundCsv", by<&HeroSoundRow::avatarId>};
HeroBuffs mxHeroBuffTable{"config/hero/qn_heroBuffCsv", by<&HeroBuffRow::id>};
Table<HeroEffectRow> mxHeroEffectTable{"config/hero/qn_heroEffectCsv", by<&HeroEffectRow::id>};
HeroFashions mxHeroFashionTable{"config/hero/qn_heroFashionCsv"};
// getLockNum depends on this order, highest level first.
FashionUnlocks mxHeroFashionUnlockTable{"config/hero/qn_heroFashionUnlockCsv",
                                        sortedBy<&FashionUnlockRow::lvl, Descending>};

const std::string& HeroAttrNames::getAttrDesc(int attrType) const {
  static const std::string none;
  // The text number is the type added to a fixed base: type 5 would read text 11633. The static
  // empty string serves types out of range, since a reference is returned.
  return attrType >= EAttrType::MinNum && attrType <= EAttrType::MaxNum ? getStringTable(11628 + attrType) : none;
}
const std::string& HeroAttrNames::getItemPropStr(int attrType) const {
  return getConfigTable("heroAttrLang." + numText(attrType));
}
std::string HeroAttrNames::getAttrIcon(int attrType) const {
  return "image/qn_tech/tech_attr" + numText(attrType) + ".png";
}

void liftHuds(std::vector<HeroAvatarRow>& rows) {
  // This adds to the value in place, so rows must pass here only once: 100 becomes 122, a second
  // pass would make it 144.
  for (HeroAvatarRow& row : rows) row.hudOffsetY += 22;
}

// The hero table has the last word, as a hero's id may also end in 00. With no hero 100100, that
// id is a portrait and avatarOf makes it 1001.
bool isPortrait(int id) { return id % 100 == 0 && !mxHeroTable.getRecord(id); }
int avatarOf(int id) {
  const HeroRow* const hero = mxHeroTable.getRecord(id);
  return hero ? hero->avatarId : isPortrait(id) ? id / 100 : id;
}

DelayedSound HeroSounds::getSound(int avatarId, std::string_view sequence) const {
  for (const HeroSoundRow& row : getRecords(avatarId))
    if (row.sequenceName == sequence) return {row.sound, row.soundFrame / 30.0};
  return {};
}

const HeroSoundRow* HeroSounds::getAttackSoundRecord(int avatarId, int skillIndex) const {
  const std::string name = "skill" + numText(skillIndex);
  for (const HeroSoundRow& row : getRecords(avatarId))
    if (row.sequenceName == name || (skillIndex == 1 && row.sequenceName == "skill1_1")) return &row;
  return nullptr;
}

const std::string& HeroBuffs::getBuffShowIconPath(int buffId) const {
  static const std::string none;
  const HeroBuffRow* buff = getRecord(buffId);
  return buff ? buff->showIcon : none;
}
const std::string& HeroBuffs::getBuffDesc(int buffId) const {
  const HeroBuffRow* buff = getRecord(buffId);
  return buff ? buff->description.str() : getStringTable(10296);
}

std::vector<const HeroFashionRow*> HeroFashions::getHeroRecord(int heroTid) const {
  std::vector<const HeroFashionRow*> forms;
  for (const HeroFashionRow& row : records)
    if (row.heroTid == heroTid) forms.push_back(&row);
  return forms;
}
std::vector<const HeroFashionRow*> HeroFashions::getShowRecordList() const {
  std::vector<const HeroFashionRow*> forms;
  for (const HeroFashionRow& row : records)
    if (g_VersionMgr.isReleased(row.preShow)) forms.push_back(&row);
  return forms;
}
bool HeroFashions::isFashionHeroAndShow(int heroTid) const {
  return std::ranges::any_of(getHeroRecord(heroTid),
                             [](const HeroFashionRow* row) { return g_VersionMgr.isReleased(row->preShow); });
}
const HeroFashionRow* HeroFashions::getRecordByAvatarid(int avatarId) const {
  return findIn(records, avatarId, &HeroFashionRow::avatarId);
}
const HeroFashionRow* HeroFashions::getRecordByItem(int propsId) const {
  return findIf(records, [propsId](const HeroFashionRow& row) {
    // Only the first cost entry decides, and the test for an empty list must stay ahead of reading
    // it.
    return !row.costList.empty() && row.costList[0].type == EResourceType::Props && row.costList[0].id == propsId;
  });
}
int HeroFashions::getSceneId(int heroTid, int fashionId) const {
  const HeroFashionRow* form = getRecord(fashionId);
  if (form && form->sceneId > 0) return form->sceneId;
  const HeroRow* hero = mxHeroTable.getRecord(heroTid);
  // Without a scene of its own the form gets that of the hero's country, 8002 for country 2.
  return hero ? 8000 + hero->country : -1;
}

AwakeSlots FashionUnlocks::getLockNum(int playerLevel) const {
  const FashionUnlockRow* above = nullptr;
  for (const FashionUnlockRow& row : records) {
    // With rows for levels 60, 40 and 20, a player of level 45 stops at 40 and gets its number,
    // while the row passed just before tells what 60 will bring. At level 60 nothing was passed,
    // so both next values are 0.
    if (row.lvl <= playerLevel) return {row.num, above ? above->lvl : 0, above ? above->num : 0};
    above = &row;
  }
  return {};
}
