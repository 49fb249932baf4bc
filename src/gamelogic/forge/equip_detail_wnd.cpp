// The forge: one piece on the anvil, the others of its wearer beside it, and the three ways to raise it.
#include <cmath>
#include <deque>

#include "engine/lists.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/forge/panels.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/equip_slot.h"

// refreshDetail decides which tabs the piece may have and selects one, and doSelectTab draws what
// belongs to that tab. Both look the piece up again by its id, so no pointer to it is kept between
// updates.
class qnEquipDetailWnd : public Wnd<qnEquipDetailWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "equipdetail", .keep = ERetainLevel::Lv2, .full = true};

  qnEquipDetailWnd() {
    // The type number is part of the node name, so the layout needs a slot node for each type in
    // this range. A tap on a slot puts that piece on the anvil in the same window.
    for (int type = EEquipType::Weapon; type <= kTalismanSlot; ++type)
      slots_.emplace_back(at("slot" + numText(type)), type, [this](const EquipInfo& equip) { refresh(equip.EquipId); });
    initTab({"tabLevel", "tabStar", "tabGem"}, {"pageLevel", "pageStar", "pageGem"});
    button("btnMiji", [] { execLink("miji"); });
    // Both handlers dereference wearer() and rely on showWearer, which hides the two buttons when
    // nobody wears the piece.
    button("btnFast", [this] { raiseWorn(*wearer()); });
    button("btnGem", [this] { showHeroGemWnd(*wearer()); });
    whileShown({Event_Update_Data}, [this] { refreshDetail(); });
  }

  void refresh(const std::string& equipId) {
    equipId_ = equipId;
    refreshDetail();
  }
  void onRestoreRender() override { refreshDetail(); }

 private:
  enum Tab { kLevel = 1, kStar, kGem };

  // Null when no owned hero wears the piece, so callers other than the two buttons have to check
  // it.
  const HeroInfo* wearer() const { return ownHero(g_Self->kEquipHandler->getEquipById(equipId_).heroTid); }

  void refreshDetail() {
    const EquipInfo* const equip = ownedEquip(equipId_);
    // A piece that is no longer owned, or has no table row, closes the window; the code below
    // needs both.
    if (!equip || !mxEquipTable.getRecord(equip->TemplateId)) return hide();
    // The conditions build on each other: gems need the function unlocked and at least purple
    // quality, and stars need all of that as well as the version switch, their own unlock and red
    // quality. Without gems only the level tab is left, so the whole strip is hidden.
    const bool hasGems = !mxFunHelper.isLockNoTip(EFuncType::EquipGem) && equip->Quality >= EQuality::Purple;
    const bool hasStars = hasGems && g_VersionMgr.isOpen_EquipStar() &&
                          !mxFunHelper.isLockNoTip(EFuncType::EquipStar) && equip->Quality >= EQuality::Red;
    at("tabs").visible = tabButton(kGem).visible = hasGems;
    tabButton(kStar).visible = hasStars;
    // The visibility has to be set before this line. Turning from a red piece on the star tab to a
    // purple one hides that tab, and the choice falls back to the level tab.
    selectTab(tabButton(currTab()).visible ? currTab() : kLevel);
    refreshNotify(*equip);
  }

  void doSelectTab() override {
    const EquipInfo* const equip = ownedEquip(equipId_);
    if (!equip) return;
    const bool isGem = currTab() == kGem;
    at("ring").visible = isGem;
    at("anvil").visible = at("attrs").visible = !isGem;
    // The level and star tabs share one panel, upStar_; only the gem tab has its own.
    isGem ? gems_.refresh(*equip) : upStar_.refresh(*equip);
    money_.setMoneyTypeList({EMoneyType::Diamond, EMoneyType::Gold, isGem ? EMoneyType::EquipHole : 0});
    showWearer(*equip);
    showAttributes(*equip);
  }

  void showWearer(const EquipInfo& equip) {
    const HeroInfo* const hero = wearer();
    for (mxHeroEquipSlot& slot : slots_) slot.refresh(hero, &equip);
    for (int type = EEquipType::Weapon; type <= kTalismanSlot; ++type)
      at(fillText("slot%d/pick", type)).visible = type == knownRow(mxEquipTable.getRecord(equip.TemplateId)).type;
    at("slot" + numText(kTalismanSlot)).visible = showsTalismanSlot();
    at("wearer").visible = at("btnFast").visible = hero != nullptr;
    at("btnGem").visible = hero && !mxFunHelper.isLockNoTip(EFuncType::EquipGem);
    // What follows needs a hero, and the nodes it fills have just been hidden when there is none.
    if (!hero) return;
    qnItem(at("wearer")).refreshHero(hero->HeroBaseInfo);
    at<Button>("btnFast").setGray(!canRaiseWorn(*hero));
    at("btnFast/point").visible = canRaiseWorn(*hero);
    at("btnGem/point").visible = g_Self->kHeroHandler->getHeroEquipCanGem(hero);
  }

  // Beside what the next step of the selected tab makes of them.
  void showAttributes(const EquipInfo& equip) {
    // The comparison adds 1 on the level tab only: a piece of level 30 is previewed at 31 there
    // and at 30 on the other tabs. The cap keeps the preview from passing MAX_ROLE_LEVEL.
    const int level = std::min(equip.Level + (currTab() == kLevel), MAX_ROLE_LEVEL);
    // A star is added only if the table has a row for the next one, so at the last star the
    // preview keeps the present star.
    const int star = equip.Star + (currTab() == kStar && mxEquipStarUpgradeTable.getRecord(equip.Star + 1));
    const auto preview = g_Self->kEquipHandler->calEquipMainList(equip, level, star);
    fillSlots(at("attrs"), equip.AttrInfo.MAttr, [&preview](Node& row, const Attr& attr) {
      // Values are paired by attribute type and not by position; a type that the preview lacks
      // gets an empty text for its next value. Both sides are rounded up, so they compare alike.
      const auto next = findIn(preview, attr.type, &AttrValue::type);
      showAttrRise(row, attr.type, foramatCurrency(std::ceil(attr.value)),
                   next ? foramatCurrency(std::ceil(next->value)) : "");
    });
  }

  void refreshNotify(const EquipInfo& equip) {
    const mxEquipHandler& equips = *g_Self->kEquipHandler;
    tabButton(kLevel).at("point").visible = equips.getEquipCanUpgrade(&equip);
    tabButton(kStar).at("point").visible = equips.getEquipCanStarUp(&equip);
    tabButton(kGem).at("point").visible = equips.getEquipCanEnchant(&equip) || equips.getGemCanUp(&equip);
    at("btnMiji/point").visible = g_Self->kTaskHandler->hasMijiNotify();
  }

  // Its choice is for this window's piece.
  void onHide() override { g_Windows.hide("qnEquipAutoSelWnd"); }

  std::string equipId_;
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  // A deque grows at its end without moving the slots it already holds, so references to them stay
  // valid while the constructor adds more.
  std::deque<mxHeroEquipSlot> slots_;
  // The panels are handed the window while it is still being built; this works because its base
  // classes are complete before the members are made.
  qnEquipDetailWnd_Up_star upStar_{*this};
  qnEquipDetailWnd_Gem gems_{*this};
};

void showEquipDetailWnd(const std::string& equipId) { openWnd<qnEquipDetailWnd>(equipId); }
