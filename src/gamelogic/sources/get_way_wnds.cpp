// Where to get what the player lacks: a thing, or the fragments of a hero.
#include "engine/lists.h"
#include "engine/scroll_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/version.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/get_way_handler.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/sources/rows.h"
#include "gamelogic/sources/screens.h"

namespace {
// What gives a currency without awarding it from a table.
std::vector<int> fixedWays(int moneyType) {
  using enum EItemGetWayTypeMembers::EItemGetWayType;
  // The ids are matched against EMoneyType, so this makes sense for money only; the caller checks
  // the type first. A currency not named here gets an empty list and depends on the ways found in
  // the tables.
  switch (moneyType) {
    case EMoneyType::HeroSoul:
      return {GetWay_HeroFragSoul};
    case EMoneyType::EquipSoul:
      return {GetWay_EquipSoul, GetWay_EquipFragSoul};
    case EMoneyType::Arena:
      return {GetWay_Arena};
    case EMoneyType::Tili:
      return {GetWay_Tili, GetWay_LegionParty};
    case EMoneyType::Legion:
      return {GetWay_LegionDonate};
    case EMoneyType::RoleExp:
      return {GetWay_ForceAward, GetWay_ForceElite, GetWay_TrialBoss, GetWay_Task};
    default:
      return {};
  }
}

// What both windows are: a head, and below it the ways. All of it follows what the player gains and spends.
class WaysWnd : public mxBaseWnd {
 public:
  // Events only set the flag, and the rebuild waits for the next frame. Several events of one gain
  // thus cost one rebuild.
  void onFrameUpdate(float) override {
    if (stale_) showAll();
  }

 protected:
  WaysWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
    closeOutside(at("panel"));
    registerEvents({Event_Update_Data, Event_Update_Item, Event_Update_ForceElite, Event_Update_TrialBossInfo,
                    Event_Force_SaoDang_Ack, Event_Exchange_Money_Ack},
                   [this] { stale_ = true; });
  }

  // needed_ is set first, because the texts and rows of the derived windows are worked out from
  // it. The scroll goes to the start only here; a later rebuild does not ask for it.
  void open(const Award& needed) {
    needed_ = needed;
    showHead(at("head"), needed.type, needed.id);
    qnItem(at("thing")).setNeedTip(true);
    at<Label>("lbDesc").setText(resourceView(needed.type, needed.id).desc);
    showAll();
    ways_.scrollToStart();
  }

  virtual std::string ownedText() const = 0;
  virtual bool addRows(Node& list) = 0;  // true when it tells of more than composing and the campaign

  long long owned() const { return g_Self->kDataChange->getResourceByType(needed_.type, needed_.id); }
  std::vector<int> listedWays() const {
    std::vector<int> kinds;
    for (const WayEntry& way : g_Self->kGetWayHandler->getWaysNoForce(needed_.type, needed_.id))
      kinds.push_back(way.wayType);
    return kinds;
  }
  // A kind may turn out to add no row, so the result comes from the list's length and not from
  // kinds: 3 children before and 5 after give true, 3 and 3 give false.
  bool addWayRows(Node& list, const std::vector<int>& kinds) const {
    const size_t before = list.children().size();
    for (const int kind : kinds) addWayRow(list, kind, needed_);
    return list.children().size() > before;
  }

  Award needed_;  // without a count while nobody has asked for one

 private:
  void showAll() {
    // Cleared before the work, so that an event raised during the rebuild would mark the window
    // stale again.
    stale_ = false;
    at<Label>("lbOwned").setText(ownedText());
    Node& list = ways_.content();
    // The rows are appended below, so without this each rebuild would repeat them.
    list.removeChildren();
    const bool hasMore = addRows(list);
    // Boxes are added whatever addRows found, and they don't count as a way: the closing row for
    // "no way" depends on hasMore alone.
    for (const BoxRow* box : mxRandBoxTable.getBoxRecords(needed_.type, needed_.id)) addBoxRow(list, *box);
    if (!hasMore) addNoWayRow(list);
    fitScroll(*this, ways_);
  }

  ScrollView& ways_ = at<ScrollView>("ways");
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Tili}};
  bool stale_ = false;
};
}  // namespace

// Serves any kind of resource. It differs from the window for a hero in its target, which may come
// from the caller, and in the ways it adds for money, items and trial bosses.
class qnGetWayWnd : public Wnd<qnGetWayWnd, WaysWnd> {
 public:
  static constexpr WndTraits traits{.layout = "getway"};

  void refresh(int type, int id, double count) {
    // Whole heroes and equipment are sought as their fragments, with the same id. This comes
    // first, as the name, the stock and the ways are all looked up by the changed type.
    if (type == EResourceType::Hero) type = EResourceType::HeroFrag;
    if (type == EResourceType::Equip) type = EResourceType::EquipFrag;
    // A resource without a name is unknown to the tables, and the window closes instead of showing
    // an empty head.
    if (resourceView(type, id).name.empty()) return hide();
    open({EResourceType(type), id, count});
  }

 private:
  bool isRoleExp() const { return needed_.type == EResourceType::Money && needed_.id == EMoneyType::RoleExp; }

  // The count asked for wins. Without one, fragments aim at what composing takes, and other things
  // have no target, told by 0.
  double target() const {
    if (needed_.count != 0) return needed_.count;
    if (needed_.type == EResourceType::HeroFrag) return mxHeroStarUpgradeTable.getHeroComposeNeed(needed_.id).frag;
    return needed_.type == EResourceType::EquipFrag ? mxEquipTable.getEquipComposeNeeds(needed_.id).frags : 0;
  }

  std::string ownedText() const override {
    if (isRoleExp())
      return text(10436) + outOf(foramatCurrency(g_GameData->RoleCommonInfo->RoleExp),
                                 foramatCurrency(mxPlayerUpgradeTable.getExpNeed(g_Self->getLevel())));
    const std::string stock = stockText(needed_.type, needed_.id);
    // With 12 owned and 50 wanted this adds "/50" to the stock; without a target the stock stands
    // alone.
    return stock.empty() || target() == 0 ? stock : stock + "/" + foramatCurrency(target());
  }

  bool addRows(Node& list) override {
    // Experience is told by its fixed ways alone: neither the listed ways nor the stages are
    // looked up for it.
    std::vector<int> kinds = isRoleExp() ? std::vector<int>{} : listedWays();
    if (needed_.type == EResourceType::Money) append(kinds, fixedWays(needed_.id));
    // Done before the other ways, so that composing and stages stand above them in the list.
    const bool hasStages = !isRoleExp() && addRowsInPlace(list);
    // addWayRows has to stand on the left: behind a true hasStages it would be skipped, and its
    // rows would be missing.
    return addWayRows(list, kinds) || hasStages;
  }

  // True when there are elite stages or bosses among them.
  bool addRowsInPlace(Node& list) {
    const mxGetWayHandler& ways = *g_Self->kGetWayHandler;
    const ItemRow* const item = needed_.type == EResourceType::Item ? mxItemTable.getRecord(needed_.id) : nullptr;
    if (item && !item->itemCompose.empty()) addComposeRow(list, needed_, [this] { hide(); });
    // Passes on what is still lacking: 50 wanted and 12 owned give 38. It is zero or less when
    // there is enough or no count was asked for.
    addCampaignRow(list, ways.getWaysMaxForce(needed_.type, needed_.id), needed_.count - double(owned()));
    // Measured after the rows for composing and the campaign, so those two don't count towards the
    // result.
    const size_t before = list.children().size();
    addEliteRow(list, ways.getWaysForceElite(needed_.type, needed_.id));
    if (g_VersionMgr.isOpen_Mowen())
      for (const WayEntry& way : ways.getWaysTrialBosss(needed_.type, needed_.id)) addTrialBossRow(list, way);
    return list.children().size() > before;
  }
};

// The variant for a hero's fragments: arms and skills above the ways, and buttons to his fates and
// his introduction, which read the id from needed_ when they are tapped.
class qnGetWayNewHeroWnd : public Wnd<qnGetWayNewHeroWnd, WaysWnd> {
 public:
  static constexpr WndTraits traits{.layout = "getway_newhero"};

  qnGetWayNewHeroWnd() {
    button("btnFate", [this] { showGetWayFate(needed_.id); });
    button("btnIntroduce", [this] { showHeroIntroduceWnd(needed_.id); });
  }

  void refresh(int heroTid) {
    const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
    // The hero's row is used right below, so an unknown id closes the window before anything is
    // filled.
    if (!hero) return hide();
    at<Sprite>("arms").swapPicture(getHeroArmsIconPath(hero->armsType, faceOf(*hero).armsLevel));
    mxHeroHelper::showHeroSkills(at("skills"), heroTid, 0);
    // No count is given, so needed_.count stays 0 and the target comes from the number composing
    // takes.
    open({EResourceType::HeroFrag, heroTid});
  }

 private:
  // Fragments owned out of those needed to compose the hero, such as 12 of 50.
  std::string ownedText() const override {
    return outOf(owned(), mxHeroStarUpgradeTable.getHeroComposeNeed(needed_.id).frag);
  }

  bool addRows(Node& list) override {
    addCampaignRow(list, g_Self->kGetWayHandler->getWaysMaxForce(needed_.type, needed_.id), 0);
    addEliteRow(list, g_Self->kGetWayHandler->getWaysForceElite(needed_.type, needed_.id));
    return addWayRows(list, listedWays());
  }
};

void showGetWayWnd(int type, int id, double needed) { openWnd<qnGetWayWnd>(type, id, needed); }
void showHeroGetWay(int heroTid) { openWnd<qnGetWayNewHeroWnd>(heroTid); }
