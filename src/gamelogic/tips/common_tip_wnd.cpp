// Explains whatever can be given: what it is, how much of it the player has, and the way to more.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tips/screens.h"

// Builds the tip of one resource from the type and id that it keeps. showAwardTips() stores them
// and showAward() draws: it hides the optional parts, fills the head and description, and leaves
// the rest to a method for the type. showHeroTips() takes the same path and then puts one hero's
// own face, caption and stars over those of his kind. Update events repeat the drawing for
// everything but heroes, and the buttons read the stored type and id when tapped.
class qnTipCommonWnd : public Wnd<qnTipCommonWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tips"};

  qnTipCommonWnd() {
    closeOutside(at("panel"));
    button("btnIntroduce", [this] { showHeroIntroduceWnd(id_); });
    button("btnGetWay", [this] { type_ == EResourceType::Hero ? showHeroGetWay(id_) : showGetWayWnd(type_, id_); });
    // The sources open above the tip, and what the player gets there counts at once.
    whileShown({Event_Update_Money, Event_Update_Item, Event_Update_Data}, [this] {
      // A hero is left out because redrawing him from the tables would replace the stars and
      // caption that showHeroTips() took from a particular hero.
      if (type_ != EResourceType::Hero) showAward();
    });
  }

  void showAwardTips(int type, int id) {
    type_ = type;
    id_ = id;
    showAward();
    // Scrolling belongs here and not in showAward(), so that an update while the player is reading
    // does not move the text.
    contents_.scrollToStart();
  }

  void showHeroTips(const HeroBaseInfo& hero) {
    // This has to come first: it fills the same head, caption and stars with the values of the
    // kind, which the lines below overwrite.
    showAwardTips(EResourceType::Hero, hero.TemplateId);
    // The stars are cleared on a copy, because the real number is still needed for the row of
    // stars below.
    HeroBaseInfo face = hero;
    face.Star = 0;  // they have a row of their own
    thingOf(head_).refreshHero(face);
    mxHeroHelper::setHeroCaption(at("caption"), hero);
    mxUIEffect::centerHeroStar(at("heroStars"), hero.Star);
  }

 private:
  void showAward() {
    // One window serves all types, so whatever an earlier tip turned on is turned off first. A
    // method for a type has to show each of these parts that it uses.
    for (const char* part : {"caption", "lbOwned", "lbLimit", "attrs", "preview", "buttons", "btnIntroduce"})
      at(part).visible = false;
    at("plate").visible = true;
    showHead(head_, type_, id_);
    // Set before the switch, because showFragment() replaces this description with one of its own.
    desc_.setText(resourceView(type_, id_).desc);
    switch (type_) {
      case EResourceType::Money:
        return showMoney();
      case EResourceType::Item:
      case EResourceType::Props:
        return showItem();
      case EResourceType::Box:
        return showBox();
      case EResourceType::Gem:
        return showGem();
      case EResourceType::Hero:
        return showHero();
      case EResourceType::HeroFrag:
        return showFragment(type_, mxHeroStarUpgradeTable.getHeroComposeNeed(id_).frag, 10580);
      case EResourceType::Equip:
      case EResourceType::EquipFrag:
        // A whole piece is treated like its fragments: the tip counts the fragments owned and how
        // many make the piece.
        return showFragment(EResourceType::EquipFrag, mxEquipTable.getEquipComposeNeeds(id_).frags, 10581);
      default:
        return title_.setText(getLayoutTextTable("说明"));
    }
  }

  // The type is a parameter because it may differ from type_: for a piece of equipment the stock
  // is that of its fragments. A target above 0 is added after a slash, so a stock of 12 with a
  // target of 30 reads 12/30.
  void showOwned(int type, int target = 0) {
    auto& owned = at<Label>("lbOwned");
    owned.visible = true;
    owned.setText(stockText(type, id_) + (target > 0 ? "/" + numText(target) : ""));
  }

  void showMoney() {
    const bool stamina = id_ == EMoneyType::Tili;
    title_.setText(text(10056));
    // Role experience shows no stock. Stamina is shown against MAX_TILI_RECOVER, while the line
    // below names the maximum from the VIP table.
    if (id_ != EMoneyType::RoleExp) showOwned(type_, stamina ? MAX_TILI_RECOVER : 0);
    at("lbLimit").visible = stamina;
    at<Label>("lbLimit").setText(text(10440) + numText(mxVipTable.getTiliMax()));
    at("buttons").visible = true;
  }

  void showItem() {
    title_.setText(text(10059));
    showOwned(type_);
    at("buttons").visible = true;
  }

  void showBox() {
    const BoxRow* const box = mxBoxTable.getRecord(id_);
    title_.setText(box ? mxBoxTable.getBoxTypeName(box->type) : text(10057));
    // Without a record only the general title and the description remain; the other parts are
    // still hidden from showAward().
    if (!box) return;
    // Only a box of the compose type has a target, namely its cost in boxes.
    showOwned(type_, box->type == EBoxType::ComposeBox ? box->boxCost : 0);
    showBoxPreview(at("preview"), *box);
  }

  void showGem() {
    title_.setText(text(10058));
    const GemRow* const gem = mxGemTable.getRecord(id_);
    if (!gem) return;
    showOwned(type_);
    showAttrRows(at("attrs"), gem->attr);
  }

  // The number of the description is that of a text with two gaps, for the amount needed and the
  // name. The name comes from type_, so a piece is called by its own name even while its fragments
  // are counted.
  void showFragment(int type, int needed, int description) {
    title_.setText(getLayoutTextTable("碎片"));
    showOwned(type, needed);
    desc_.setText(text(description, needed, resourceView(type_, id_).name));
  }

  void showHero() {
    title_.setText(getLayoutTextTable("武将"));
    const HeroRow* const hero = mxHeroTable.getRecord(id_);
    // The plate goes even when the hero is unknown, since showAward() has just turned it on.
    at("plate").visible = false;
    if (!hero) return;
    for (const char* part : {"caption", "buttons", "btnIntroduce"}) at(part).visible = true;
    mxHeroHelper::setAvatarDescPath(at("caption"), id_, true);
    const HeroRarityRow* const rarity = mxHeroRarityTable.getRecord(hero->rarity);
    // These are the stars of the hero's rarity, or 0 if the rarity has no record.
    mxUIEffect::centerHeroStar(at("heroStars"), rarity ? rarity->star : 0);
  }

  Node& head_ = at("head");
  Label& title_ = at<Label>("lbTitle");
  Label& desc_ = at<Label>("lbDesc");
  ListView& contents_ = at<ListView>("contents");
  // No resource until the first tip is asked for.
  int type_ = -1, id_ = -1;
};

void showAwardTip(int type, int id) { showWnd<qnTipCommonWnd>().showAwardTips(type, id); }
void showHeroTip(const HeroBaseInfo& hero) { showWnd<qnTipCommonWnd>().showHeroTips(hero); }
