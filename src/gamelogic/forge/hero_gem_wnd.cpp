// The holes of all that one hero wears, and the strip of the others to turn to.
#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/scenery.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/gem_hole.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/main/screens.h"

namespace {
// Shows one kind of equipment of whichever hero is passed in; it keeps the row and the type but
// nothing of the hero, so the same rows serve for every hero in the strip.
class qnHeroGemItem {
 public:
  qnHeroGemItem(Node& row, int type) : row_(row), type_(type), holes_(holesOf(row)) {
    row.at<Sprite>("kind").swapPicture(fillText("image/qn_equip/equip_type%d.png", type));
  }

  void refresh(const HeroInfo& hero) {
    const EquipInfo* const equip = mxHeroHandler::wornEquip(hero, type_);
    const EquipRow* const row = equip ? mxEquipTable.getRecord(equip->TemplateId) : nullptr;
    row_.at("item").visible = row_.at("plate").visible = row != nullptr;
    // A known row implies a worn piece, so equip can be dereferenced after this test. An empty
    // place and a piece below purple both show locked holes whose touch gives text 13071.
    const bool canHaveHoles = row && equip->Quality >= EQuality::Purple;
    for (qnEquipDetailWnd_GemItem& hole : holes_) canHaveHoles ? hole.refresh(*equip) : hole.refreshWithout(13071);
    if (!row) return;
    row_.at<Label>("lbBonus").setText(equip->AttrInfo.Addition > 0 ? additionText(*equip) : "");
    qnItem(row_.at("item")).refreshEquip(*equip, hero.key(), type_, true);
    showName(row_, row->name, equip->Quality);
  }

 private:
  Node& row_;
  int type_;
  std::vector<qnEquipDetailWnd_GemItem> holes_;
};
}  // namespace

class qnHeroGemWnd : public Wnd<qnHeroGemWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_gem", .full = true};

  qnHeroGemWnd() {
    for (int type = EEquipType::Weapon; type <= EEquipType::Magic; ++type)
      rows_.emplace_back(at("piece" + numText(type)), type);
    button("btnHelp", [] { showRuleGemWnd(); });
    // Both requests read heroTid_ at the time of the tap, so they go to the hero now shown and not
    // to the one the window was opened with.
    button("btnSet", [this] { GS_Hero_EquipGemSet_Req(heroTid_); }).soundTag = SOUNDTAG_INSTALL;
    button("btnRemove", [this] { GS_Hero_EquipGemRemove_Req(heroTid_); }).soundTag = SOUNDTAG_REMOVE;
    whileShown({Event_Update_Data}, [this] { refreshDetail(heroTid_); });
  }

  void refresh(const HeroInfo& hero) {
    std::vector<int> order;
    for (const HeroInfo* owned : g_Self->kHeroHandler->getListedHeros()) order.push_back(owned->key());
    // The place has to be found before order is moved into the strip. The strip holds ids instead
    // of pointers, and each cell looks its hero up when it is drawn.
    const int place = int(std::ranges::find(order, hero.key()) - order.begin());
    strip_.fill(std::move(order), [this](Node& cell, int heroTid) { showInStrip(cell, heroTid); });
    refreshDetail(hero.key());
    settle();
    strip_.scrollToCell(place);
  }

 private:
  void refreshDetail(int heroTid) {
    const HeroInfo* const hero = ownHero(heroTid);
    // Also reached from the update event, so a hero who is no longer owned closes the window.
    if (!hero) return hide();
    // The exchange stores the new hero and gives back the former one, so the scene is changed only
    // for another hero and not on each update. It has to run before the strip is drawn again,
    // since showInStrip compares with heroTid_ to mark the selected cell.
    if (std::exchange(heroTid_, heroTid) != heroTid)
      showCountryScene(at<Scenery>("scenery"), mxHeroTable.getHeroCountry(heroTid));
    for (qnHeroGemItem& row : rows_) row.refresh(*hero);
    const auto canChange = [](const WornEquip& worn) { return g_Self->kEquipHandler->hasBetterGemFor(worn.Equip); };
    const auto hasGem = [](const WornEquip& worn) {
      return std::ranges::any_of(worn.Equip.GemList, [](const GemHole& hole) { return hole.GemTid > 0; });
    };
    // Each button is grey when none of the worn pieces gives it work: no better gem to set, or no
    // gem to remove.
    at<Button>("btnSet").setGray(std::ranges::none_of(hero->EquipList, canChange));
    at<Button>("btnRemove").setGray(std::ranges::none_of(hero->EquipList, hasGem));
    // Redraws the cells in place, which moves the selection and brings the points up to date
    // without filling the strip again.
    strip_.refresh();
  }

  void showInStrip(Node& cell, int heroTid) {
    const HeroInfo* const hero = ownHero(heroTid);
    if (!hero) return;
    HeroFace face = faceOf(*hero);
    face.selected = heroTid == heroTid_;
    if (g_Self->kHeroHandler->getHeroEquipCanGem(hero)) face.mark = HeroFace::Mark::Point;
    cell.name = "hero" + numText(heroTid);
    // A tap goes to refreshDetail and not to refresh, so the order of the strip and its scroll
    // position stay as they are.
    showFace(cell, face).onTap([this, heroTid] { refreshDetail(heroTid); });
  }

  int heroTid_ = 0;
  std::vector<qnHeroGemItem> rows_;
  ListView& strip_ = at<ListView>("listStrip");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::EquipHole}};
};

void showHeroGemWnd(const HeroInfo& hero) { openWnd<qnHeroGemWnd>(hero); }
