// A talisman in full, how it rises by consuming others, and which of them a hero wears.
#include <cmath>

#include "engine/list_view.h"
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamecore/equip/talisman_handler.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/arms_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/pick_cell.h"
#include "gamelogic/common/talisman_skill_item.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/msg_equip.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tips/screens.h"

namespace {
// Nothing when it is gone, or of no known kind.
const TalismanInfo* talismanInBag(const std::string& uuid) {
  // Besides finding the talisman, this makes sure that its kind has a row, which kindOf and
  // gradeOf need.
  const TalismanInfo* const talisman = g_Self->kTalismanHandler->getTalismanByUUID(uuid);
  return talisman && mxTalismanTable.getRecord(talisman->TemplateId) ? talisman : nullptr;
}
const TalismanRow& kindOf(const TalismanInfo& talisman) {
  return knownRow(mxTalismanTable.getRecord(talisman.TemplateId));
}
// The limits, such as the highest level, hang on the quality, which is found through the kind.
const TalismanQualityRow& gradeOf(const TalismanInfo& talisman) {
  return knownRow(mxTalismanQualityTable.getRecord(kindOf(talisman).quality));
}
bool isKept(const TalismanInfo& talisman) { return talisman.Collected == ECommonState::YES; }

void showTalismanHead(Node& head, const TalismanInfo& talisman) {
  showHead(head, EResourceType::Talisman, talisman.TemplateId);
  head.at<Label>("lbLevel").setText(text(10014, talisman.Level) + "/" + numText(gradeOf(talisman).lvlMax));
}

// 0 has a text of its own. The other arms have consecutive texts from Archer on: Archer is 11168,
// the next one 11169.
std::string EHeroArmsDesc(int arms) { return text(arms == 0 ? 10489 : 11168 + arms - EArmsType::Archer); }
std::string troopsFor(const TalismanInfo& talisman) {
  return text(11224, EHeroArmsDesc(kindOf(talisman).type), mxArmsTable.getLevelName(gradeOf(talisman).armsLevel));
}
}  // namespace

// One panel for two cases, told apart by wearer_: a talisman in the bag, or the one that a hero
// wears. The case decides where talisman() looks and which group of buttons is visible.
class qnBagTaismanInfoPanel : public Wnd<qnBagTaismanInfoPanel> {
 public:
  static constexpr WndTraits traits{.layout = "bagtalismaninfo", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBagTaismanInfoPanel() {
    button("btnGetWay", [this] { showGetWayWnd(EResourceType::Talisman, talisman()->TemplateId); });
    button("btnOpen", [this] { showBagTalismanUpWnd(uuid_); });
    button("btnLock", [this] { onLock(); });
    button("btnTakeOff", [this] {
      // Moves the talisman from the hero's slot to the bag, which is written as hero 0 with no
      // uuid.
      GS_Hero_TalismanWear_Req(gearSlot(wearer_, uuid_), gearSlot(0, ""));
      hide();
    });
    button("btnChange", [this] {
      showTalismanSelectWnd(wearer_);
      hide();
    });
    whileShown({Event_Update_Talisman, Event_Update_Hero, Event_Update_Data}, [this] { refresh(uuid_, wearer_); });
  }

  // Takes the uuid by value, because the event handler passes uuid_ itself, which is then moved
  // back into place. A talisman that has gone closes the panel.
  void refresh(std::string uuid, int wearer) {
    uuid_ = std::move(uuid);
    wearer_ = wearer;
    const TalismanInfo* const shown = talisman();
    if (!shown) return hide();
    showTalismanHead(at("head"), *shown);
    at<Label>("lbLimit").setText(troopsFor(*shown));
    at("heart").gray = !isKept(*shown);
    showAttrRows(at("attrs"), shown->AttrList);
    showCounters(kindOf(*shown).type);
    showAbilities(*shown);
    at("inBag").visible = wearer_ == 0;
    at("worn").visible = wearer_ != 0;
  }

 private:
  // A worn talisman is read from its hero, not searched for in the bag. Null if the hero is not
  // owned or the kind is unknown.
  const TalismanInfo* talisman() const {
    if (wearer_ == 0) return talismanInBag(uuid_);
    const HeroInfo* const hero = ownHero(wearer_);
    return hero && mxTalismanTable.getRecord(hero->Talisman.TemplateId) ? &hero->Talisman : nullptr;
  }

  // Asks the same table both ways round: whom these arms beat, and who beats them.
  void showCounters(int arms) {
    for (int other = EArmsType::Archer; other <= EArmsType::Magic; ++other) {
      if (mxArmsTable.isWeaked(arms, other)) at<Label>("lbStrong").setText(text(11218, EHeroArmsDesc(other)));
      if (mxArmsTable.isWeaked(other, arms)) at<Label>("lbWeak").setText(text(11221, EHeroArmsDesc(other)));
    }
  }

  // As many as its highest level opens.
  void showAbilities(const TalismanInfo& talisman) {
    std::vector<int> abilities = talisman.AbilityList;
    // Fills up with zeros, or cuts, to the number open at the highest level. Two abilities with
    // four possible become a, b, 0, 0, so the slots still to be opened are drawn as well.
    abilities.resize(size_t(knownRow(mxTalismanUpgradeTable.getRecord(gradeOf(talisman).lvlMax)).abilityNum));
    int index = 0;
    fillSlots(at("abilities"), abilities, [&index](Node& slot, int ability) {
      // Slots count from 1. The cast requires that the layout makes each of them a Button.
      qnTalismanSkillItem(static_cast<Button&>(slot), ++index).refresh(ability);
    });
  }

  void onLock() const {
    // The old state is read once, so that the message and the request agree. The message appears
    // at once, without waiting for the answer.
    const bool wasKept = isKept(*talisman());
    g_Bubble.bubbleInfo(text(wasKept ? 11446 : 11445));
    GS_Talisman_Collect_Req(gearSlot(wearer_, uuid_), wasKept ? ECommonState::NO : ECommonState::YES);
  }

  std::string uuid_;
  int wearer_ = 0;  // 0: it lies in the bag
};

// Those of the bag: first what the hero's troops can use, the best at the top.
class qnTalismanSelectWnd : public Wnd<qnTalismanSelectWnd> {
 public:
  static constexpr WndTraits traits{.layout = "talisman_select", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(int heroTid) {
    const HeroInfo* const hero = ownHero(heroTid);
    if (!hero) return hide();
    const HeroArms& troops = hero->HeroBaseInfo.Arms;
    // A copy, so that filtering and sorting leave the player's own list as it is.
    std::vector<TalismanInfo> talismans = g_GameData->TalismanList;
    // Must come before the sort, which looks up the kind of each talisman.
    std::erase_if(talismans, [](const TalismanInfo& talisman) { return !talismanInBag(talisman.UUID); });
    // Compares by use, then quality, then level, all descending: a usable one of quality 2 stands
    // above an unusable one of quality 5. Equals keep their order from the bag.
    std::ranges::stable_sort(talismans, std::ranges::greater{}, [&](const TalismanInfo& talisman) {
      return std::tuple(canUse(troops, talisman), kindOf(talisman).quality, talisman.Level);
    });
    at("spriteEmpty").visible = talismans.empty();
    auto& list = at<ListView>("list");
    // troops is a reference outside, but the lambda captures it by copy, so it does not depend on
    // the hero's data when rows are drawn later.
    list.fill(talismans, [this, heroTid, troops](Node& cell, const TalismanInfo& talisman) {
      cell.name = "thing" + numText(talisman.TemplateId);
      const bool fits = canUse(troops, talisman);
      qnItem item = showBagItem(cell, {EResourceType::Talisman, talisman.TemplateId, talisman.UUID});
      item.setGray(!fits);
      // A grayed talisman still takes the tap, so the player learns which troops it needs.
      item.onTap([this, heroTid, fits, uuid = talisman.UUID, troopsNeeded = troopsFor(talisman)] {
        attempt({need(fits, troopsNeeded)}, [&] {
          GS_Hero_TalismanWear_Req(gearSlot(0, uuid), gearSlot(heroTid, ""));
          hide();
        });
      });
      showPick(cell, false, kindOf(talisman).name);
    });
    list.scrollToStart();
  }
};

// Gathers talismans to be consumed by the one in uuid_. selectList_ holds the uuids picked, by
// hand or through the fast choice, and after each change refreshDetail works out the level that
// they would give. Nothing is consumed until the request is sent.
class qnBagTalismanUpWnd : public Wnd<qnBagTalismanUpWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bagtalismanup"};

  qnBagTalismanUpWnd() {
    button("btnFast", [this] { showTalismanNotifyWnd([this](const auto& options) { calFastList(options); }); });
    button("btnXilian", [this] { GS_Talisman_LevelUpgrade_Req(gearSlot(0, uuid_), selectList_); });
    whileShown({Event_Update_Talisman, Event_Update_Data}, [this] { showAll(); });
  }

  // Opening starts with no picks, whereas an update event calls showAll directly and keeps the
  // picks that still exist.
  void refresh(std::string uuid) {
    uuid_ = std::move(uuid);
    selectList_.clear();
    showAll();
  }

 private:
  void showAll() {
    if (!talismanInBag(uuid_)) return hide();
    // Consumed talismans must leave the picks before refreshDetail, because reached() follows each
    // uuid without checking it.
    std::erase_if(selectList_, [](const std::string& uuid) { return !talismanInBag(uuid); });
    showTalismanHead(at("head"), target());
    list_.fill(getEquipList(), [this](Node& cell, const std::string& material) { showMaterial(cell, material); });
    at("spriteEmpty").visible = list_.count() == 0;
    refreshDetail();
  }

  // Needs the talisman to be in the bag still; showAll and calFastList check this before they use
  // it.
  const TalismanInfo& target() const { return *talismanInBag(uuid_); }

  // The least worth first.
  std::vector<std::string> getEquipList() const {
    std::vector<std::string> materials;
    for (const TalismanInfo& talisman : g_GameData->TalismanList)
      if (talisman.UUID != uuid_ && talismanInBag(talisman.UUID)) materials.push_back(talisman.UUID);
    // Ascending by Collected, then quality, then level. calFastList walks this same order, so it
    // spends the cheaper ones first.
    std::ranges::stable_sort(materials, {}, [](const std::string& uuid) {
      const TalismanInfo& talisman = *talismanInBag(uuid);
      return std::tuple(talisman.Collected, kindOf(talisman).quality, talisman.Level);
    });
    return materials;
  }

  void showMaterial(Node& cell, const std::string& uuid) {
    // The list keeps uuids, so a row can be redrawn after its talisman has gone; it is then left
    // alone.
    const TalismanInfo* const material = talismanInBag(uuid);
    if (!material) return;
    cell.name = "thing" + numText(material->TemplateId);
    showBagItem(cell, {EResourceType::Talisman, material->TemplateId, uuid}).onTap([this, uuid] {
      optionSelectList(uuid);
    });
    cell.at("kept").visible = isKept(*material);
    showPick(cell, contains(selectList_, uuid), kindOf(*material).name);
  }

  // The level, and the experience left over, that the target would have after consuming all picks.
  // The sum is cut to a whole number only at the end, so fractions of single talismans can add up.
  TalismanGrowth reached() const {
    double exp = 0;
    for (const std::string& uuid : selectList_) exp += talismanWorth(*talismanInBag(uuid));
    return g_Self->kTalismanHandler->calUpgradeExp(target(), static_cast<long long>(exp));
  }
  // The limit is the lower of the grade's highest level and the player's own: 40 and 25 give 25.
  // It looks at the picks made so far, so the last one may bring more than was needed.
  bool hasRoom() const { return reached().level < std::min(gradeOf(target()).lvlMax, g_Self->getLevel()); }

  void optionSelectList(const std::string& uuid) {
    // erase returns how many it removed. 0 means that the talisman was not picked, so it is added
    // if allowed; otherwise the tap has just taken it back, which needs no check.
    if (std::erase(selectList_, uuid) == 0)
      attempt({need(!isKept(*talismanInBag(uuid)), 11447), need(hasRoom(), 10298)},
              [&] { selectList_.push_back(uuid); });
    refreshDetail();
  }

  void calFastList(const std::vector<int>& options) {
    // The target may have gone while the player was choosing options.
    if (!talismanInBag(uuid_)) return;
    selectList_.clear();
    // Options count from 0 and qualities from 1, so option 2 stands for quality 3. hasRoom is
    // asked anew for each talisman, as every pick raises the level reached, and it comes last
    // because it sums all picks again.
    for (const std::string& uuid : getEquipList())
      if (const TalismanInfo& material = *talismanInBag(uuid);
          !isKept(material) && contains(options, kindOf(material).quality - 1) && hasRoom())
        selectList_.push_back(uuid);
    refreshDetail();
  }

  void refreshDetail() {
    const auto [level, rest] = reached();
    const bool isAtTop = level >= gradeOf(target()).lvlMax;
    // At the top there is no next row to look up; the 1 only fills the place and is not shown.
    const int needed = isAtTop ? 1 : knownRow(mxTalismanUpgradeTable.getRecord(level + 1)).exp;
    at<Label>("lbFrom").setText(text(10014, target().Level));
    at<Label>("lbTo").setText(text(10014, level));
    at<Label>("lbProgress").setText(isAtTop ? text(10598) : outOf(formatMoney(double(rest)), formatMoney(needed)));
    // 150 left of 200 needed fills 75; more than needed still shows as 100.
    at<ProgressBar>("bar").setPercentage(isAtTop ? 100 : std::min(100.f, 100 * float(rest) / float(needed)), 0.1f);
    // Redraws the rows so that their pick marks follow selectList_.
    list_.refresh();
  }

  std::string uuid_;
  std::vector<std::string> selectList_;
  ListView& list_ = at<ListView>("list");
};

void showBagTalismanInfoWnd(const std::string& uuid) { openWnd<qnBagTaismanInfoPanel>(uuid, 0); }
// The hero must be one that the player owns, since ownHero gives null for others.
void showTalismanTipWnd(int heroTid) { openWnd<qnBagTaismanInfoPanel>(ownHero(heroTid)->Talisman.UUID, heroTid); }
void showTalismanSelectWnd(int heroTid) { openWnd<qnTalismanSelectWnd>(heroTid); }
void showBagTalismanUpWnd(const std::string& uuid) { openWnd<qnBagTalismanUpWnd>(uuid); }
