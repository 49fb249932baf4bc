/*
 * Makes new heroes, equipment, inscriptions and talismans from their table rows and puts them
 * among the player's own. givePiece chooses the maker by resource type, and isPieceKnown tells
 * beforehand whether the tables have such a piece. The counting functions work out a piece's
 * values from its template and level; new pieces pass through them, and they can be run again when
 * a piece has changed.
 */
#include "practice/pieces.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/owned_list.h"
#include "practice/growth/talismans.h"
#include "practice/hero_value.h"
#include "practice/player.h"

namespace {
void giveHero(Player& player, int heroTid) {
  refuseIf(!mxHeroTable.getRecord(heroTid), ERefusal::IllegalRequest);
  // Nobody has the same hero twice: a second one turns into as many of his fragments as it takes
  // to compose him.
  if (findByKey(player.data.HeroList, heroTid)) {
    const int worth = mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid).frag;
    return player.give({{EResourceType::HeroFrag, heroTid, static_cast<double>(worth)}});
  }
  HeroInfo hero = makeUnit(heroTid, 1);
  hero.HeroBaseInfo.HeroId = numText(heroTid);
  hero.Xiulian.Level = 1;
  for (const EAttrType attr : {EAttrType::STR, EAttrType::INT, EAttrType::VIT})
    hero.Xiulian.AttrList.push_back({attr, EAttrAdditionType::Fixed, 0, 0});
  player.data.HeroList.push_back(std::move(hero));
}

// One counter, kept with the player, serves equipment, inscriptions and talismans, so no two of
// these share an id within one player.
std::string nextId(Player& player) {
  Json& last = player.own["lastPiece"];
  last = fromJson<long long>(last) + 1;
  return textOf(last);
}

void giveEquip(Player& player, int equipTid) {
  const EquipRow* row = mxEquipTable.getRecord(equipTid);
  refuseIf(!row, ERefusal::IllegalRequest);
  EquipInfo equip{.EquipId = nextId(player), .TemplateId = equipTid, .Quality = row->quality, .Level = 1};
  // Must come before the piece is moved into the bag, for `equip` is spent after that.
  countEquip(equip);
  player.data.EquipList.push_back(std::move(equip));
}

// What an inscription may add beside its main attribute.
constexpr EAttrType subAttrs[] = {EAttrType::HP,          EAttrType::PhysicAttack, EAttrType::PhysicDefend,
                                  EAttrType::MagicAttack, EAttrType::MagicDefend,  EAttrType::Speed};
double subAttrValue(EAttrType type) { return type == EAttrType::HP ? 300 : type == EAttrType::Speed ? 3 : 40; }

// Quality less 3, held between 0 and 5, is the number of further attributes: quality 5 gives two,
// quality 3 or lower none.
void giveMowen(Player& player, int mowenTid) {
  const MowenRow* row = mxMowenTable.getRecord(mowenTid);
  refuseIf(!row, ERefusal::IllegalRequest);
  MowenInfo mowen{.MowenId = nextId(player), .TemplateId = mowenTid, .Level = 1, .New = ETrueORFalse::True};
  // The better its quality, the more there are.
  for (const int place : getRandomIndex(static_cast<int>(std::size(subAttrs)), std::clamp(row->quality - 3, 0, 5))) {
    // The places drawn count from 1, the array from 0.
    const EAttrType type = subAttrs[place - 1];
    // One in ten is excellent and worth double: 600 HP in place of 300.
    const bool excellent = commonRandom().range(1, 10) == 1;
    mowen.SubAttrList.push_back(
        {{type, EAttrAdditionType::Fixed, subAttrValue(type) * (excellent ? 2 : 1), 0}, 1, excellent});
  }
  countMowen(mowen);
  player.data.MowenList.push_back(std::move(mowen));
}

void giveTalisman(Player& player, int talismanTid) {
  TalismanInfo& talisman = player.data.TalismanList.emplace_back();
  talisman.TemplateId = needRow(mxTalismanTable.getRecord(talismanTid)).id;
  talisman.UUID = nextId(player);
  talisman.Level = 1;
  countTalisman(talisman);
}
}  // namespace

bool isPieceKnown(int type, int templateId) {
  switch (type) {
    case EResourceType::Hero:
      return mxHeroTable.getRecord(templateId);
    case EResourceType::Equip:
      return mxEquipTable.getRecord(templateId);
    case EResourceType::Mowen:
      return mxMowenTable.getRecord(templateId);
    case EResourceType::Talisman:
      return mxTalismanTable.getRecord(templateId);
    default:
      return false;
  }
}

// Other types are refused with an exception, where isPieceKnown merely answers false.
void givePiece(Player& player, int type, int templateId) {
  switch (type) {
    case EResourceType::Hero:
      return giveHero(player, templateId);
    case EResourceType::Equip:
      return giveEquip(player, templateId);
    case EResourceType::Mowen:
      return giveMowen(player, templateId);
    case EResourceType::Talisman:
      return giveTalisman(player, templateId);
    default:
      throw Refusal{ERefusal::NotSupported};
  }
}

// Works everything out from the table row and clears the old values first, so it can be called any
// number of times. A piece without a row is left as it is.
void countEquip(EquipInfo& equip) {
  const EquipRow* row = mxEquipTable.getRecord(equip.TemplateId);
  if (!row) return;
  // Once all are open, neighbouring holes of one shape strengthen the piece.
  constexpr double additions[] = {0, 0.1, 0.2, 0.3, 0.4, 1};
  // Fewer than five holes add nothing. The handler's answer is used as an index and must lie
  // between 0 and 5; a 5 adds the whole value once more.
  equip.AttrInfo.Addition = equip.GemList.size() == 5 ? additions[mxEquipHandler::isAddition(equip.GemList)] : 0;
  const EquipStarRow* star = mxEquipStarUpgradeTable.getRecord(equip.Star);
  equip.AttrInfo.MAttr.clear();
  equip.FV = 0;
  for (const Attr& attr : row->mainAttr) {
    // Growth starts from level 2, and the two rates are added before they multiply. A value of 100
    // with growth 10 is 140 at level 5; with 0.2 from holes and 0.1 from stars it becomes 182.
    const double value =
        (attr.value + attr.growth * (equip.Level - 1)) * (1 + equip.AttrInfo.Addition + (star ? star->addRate : 0));
    equip.AttrInfo.MAttr.push_back({attr.type, attr.addition, value, 0});
    // Ten HP weigh as much as one point of anything else, and each attribute is rounded down by
    // itself: 1,825 HP add 182.
    equip.FV += std::floor(value / (attr.type == EAttrType::HP ? 10 : 1));
  }
}

void countMowen(MowenInfo& mowen) {
  const MowenRow* row = mxMowenTable.getRecord(mowen.TemplateId);
  if (!row) return;
  // Starts again from the table's value, so that repeated calls do not multiply it twice. Each
  // level adds a tenth of that: level 11 doubles it.
  mowen.MainAttr = row->mainAttr;
  mowen.MainAttr.value *= 1 + 0.1 * (mowen.Level - 1);
}
