/*
 * Fills one equipment slot: the piece worn there or the empty place, and the marks laid over it. A
 * refresh first settles which piece is meant, then asks the handlers which marks it earns, and
 * ends in show(), which sets what is visible and remembers hero and level for the next call. The
 * talisman slot takes a path of its own, since its data lies in the hero's Talisman and not among
 * the worn pieces, but it ends in the same show().
 */
#include "gamelogic/hero/equip_slot.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/talisman_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/screens.h"

namespace {
// Only for those who fight is the player urged to do something.
bool isActive(const HeroInfo& hero) { return !mxHeroHandler::isReserve(hero); }
bool mayChange(const HeroInfo& hero) { return isActive(hero) && !mxFunHelper.isLockNoTip(EFuncType::EquipLevel); }

// It serves his fate, or he wears another piece of its suit.
bool glows(const HeroInfo& hero, const EquipInfo& equip) {
  const EquipRow* const row = mxEquipTable.getRecord(equip.TemplateId);
  if (!row) return false;
  std::vector<int> suit;
  if (row->suitId > 0)
    for (const EquipRow* part : mxEquipTable.getSuitList(row->suitId)) suit.push_back(part->id);
  // The piece itself is in the count, so 2 is the first number that proves a second piece. Without
  // a suit the list stays empty and only the fate can make it glow.
  return contains(row->fateHero, hero.key()) || g_Self->kHeroHandler->getEmboitement(hero.key(), suit) >= 2;
}
}  // namespace

bool showsTalismanSlot() { return g_VersionMgr.isOpen_Talisman() && !mxFunHelper.isLockNoTip(EFuncType::Talisman); }

mxHeroEquipSlot::mxHeroEquipSlot(Node& node, int type, std::function<void(const EquipInfo&)> choose)
    : node_(node), type_(type), choose_(std::move(choose)) {
  // kTalismanSlot is one past EEquipType::Magic, but its picture has number 0: type 3 loads
  // equip_type3.png, the talisman slot equip_type0.png.
  node_.at<Sprite>("kind").swapPicture(fillText("image/qn_equip/equip_type%d.png", type == kTalismanSlot ? 0 : type));
  mxUIEffect::createArrowMoveAction(node_.at("compose"), 5, 1);
}

void mxHeroEquipSlot::refresh(const HeroInfo* hero, const EquipInfo* equip) {
  // Set again at each refresh, because the handler holds the hero's id by value. Id 0 stands for
  // no hero and makes the touch do nothing.
  node_.at<Button>("btnEmpty").onTap([this, heroTid = hero ? hero->key() : 0] { onEmptyTouched(heroTid); });
  if (type_ == kTalismanSlot) return refreshTalisman(hero);
  if (hero) {
    // With a hero the passed `equip` is ignored. Without one, a piece of another type or without a
    // table row leaves the slot empty, so the same piece may be offered to every slot.
    equip = mxHeroHandler::wornEquip(*hero, type_);
  } else if (equip) {
    const EquipRow* const row = mxEquipTable.getRecord(equip->TemplateId);
    if (!row || row->type != type_) equip = nullptr;
  }
  if (!equip) return show(hero, 0, hero ? marksOfEmpty(*hero) : Marks{});

  qnItem item(node_);
  item.refreshEquip(*equip, hero ? hero->key() : 0, type_, true);
  // The piece is captured as a copy, so the tap doesn't depend on the pointer after this call.
  if (choose_) item.onTap([this, equip = *equip] { choose_(equip); });
  // show() takes level 0 for an empty place, so a worn piece counts as at least 1.
  show(hero, std::max(equip->Level, 1), hero ? marksOfWorn(*hero, *equip) : Marks{});
}

void mxHeroEquipSlot::refreshTalisman(const HeroInfo* hero) {
  if (!hero || mxFunHelper.isLockNoTip(EFuncType::Talisman)) return show(hero, 0, {});
  const TalismanInfo& worn = hero->Talisman;
  const bool isBetterInBag = isActive(*hero) && g_Self->kTalismanHandler->getTalismanByHeroType(*hero);
  // TemplateId 0 means that none is worn. The plus needs only some talisman in the list, the point
  // one that the handler finds for this hero.
  if (worn.TemplateId == 0) return show(hero, 0, {.point = isBetterInBag, .plus = !g_GameData->TalismanList.empty()});

  qnItem item(node_);
  item.refreshAward({EResourceType::Talisman, worn.TemplateId});
  item.setItemNumber(text(10014, worn.Level));
  item.onTap([this, heroTid = hero->key()] {
    if (!choose_) showTalismanTipWnd(heroTid);
  });
  show(hero, std::max(worn.Level, 1), {.point = isBetterInBag});
}

// At most one of compose, point and upgrade is set. A better piece in the bag rules out compose,
// compose returns before the other two, and upgrade waits until nothing earns a point. A hero in
// reserve keeps only the glow.
mxHeroEquipSlot::Marks mxHeroEquipSlot::marksOfWorn(const HeroInfo& hero, const EquipInfo& equip) const {
  const mxHeroHandler& heroes = *g_Self->kHeroHandler;
  const mxEquipHandler& equips = *g_Self->kEquipHandler;
  const bool isBetterInBag = mayChange(hero) && heroes.hasBestEquipCanChange(&hero, type_);
  Marks marks{.glow = glows(hero, equip)};
  marks.compose = !choose_ && !isBetterInBag && mayChange(hero) && heroes.hasComposeEquipChange(&hero, type_);
  if (marks.compose || !isActive(hero)) return marks;
  marks.point = isBetterInBag || equips.getEquipNonUpgradeRed(&equip);
  marks.upgrade = !marks.point && equips.getEquipCanUpgrade(&equip);
  return marks;
}

mxHeroEquipSlot::Marks mxHeroEquipSlot::marksOfEmpty(const HeroInfo& hero) const {
  const HeroRow* const row = heroRowOf(hero.key());
  if (!row) return {};
  const bool isInBag = g_Self->kEquipHandler->hasEquipFor(type_, row->heroType);
  return {.point = isInBag && isActive(hero),
          .compose = !isInBag && mayChange(hero) && g_Self->kHeroHandler->hasComposeEquipChange(&hero, type_),
          .plus = isInBag && !choose_};
}

void mxHeroEquipSlot::show(const HeroInfo* hero, int level, const Marks& marks) {
  node_.at("item").visible = level > 0;
  node_.at("btnEmpty").visible = level == 0;
  node_.at("point").visible = marks.point;
  node_.at("upgrade").visible = marks.upgrade;
  node_.at("compose").visible = marks.compose;
  node_.at("plus").visible = marks.plus;
  if (marks.glow) qnItem(node_).showShine();

  // The effect needs the same hero at a higher level than last time: 0 to 1 plays the first
  // animation, 3 to 4 the second. Turning to another hero plays nothing. The last values may be
  // overwritten only after this comparison.
  if (hero && hero->key() == lastHero_ && level > lastLevel_) {
    auto& effect = node_.at<mxUIAnimation>("effect");
    effect.refreshBone(lastLevel_ == 0 ? "effect/spine/ui_icon_zhuangbei/ui_icon_zhuangbei"
                                       : "effect/spine/ui_icon_zhuangbei/ui_icon_zhuangbei_2");
    effect.setAnimation("animation");
  }
  lastHero_ = hero ? hero->key() : 0;
  lastLevel_ = level;
}

void mxHeroEquipSlot::onEmptyTouched(int heroTid) const {
  if (choose_ || heroTid == 0) return;
  if (type_ != kTalismanSlot) return showHeroEquipSelectWnd(heroTid, type_);
  if (!mxFunHelper.isLockAndTip(EFuncType::Talisman)) showTalismanSelectWnd(heroTid);
}
