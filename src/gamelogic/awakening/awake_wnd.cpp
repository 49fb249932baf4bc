// The forms that heroes can awaken to, and of the chosen one: its partners, its price, and what still stands in the
// way.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/red_point_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/awakening/parts.h"
#include "gamelogic/awakening/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tips/screens.h"

// Two pages share one window: the list of forms, and the awakening of the chosen one. form_ and
// selectHero_ hold the choice, and refreshDetail redraws everything from them and the player's
// data. A request goes out only after the player confirms, and its answer opens another window
// with the partners noted in asked_.
class qnHeroAwakeWnd : public Wnd<qnHeroAwakeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_awake", .full = true};

  qnHeroAwakeWnd() {
    button("btnClose", [this] { onBackspace(); });
    button("btnHelp", [] { showRuleWnd(RuleType_HeroAwake); });
    button("btnCompare", [this] { showHeroAwakeVSWnd(form_->id); });
    button("btnDetail", [this] { turnPage(true); });
    button("btnChange", [this] { onChange(); });
    whileShown({Event_Update_Data}, [this] { refreshDetail(); });
    // Shows asked_ rather than selectHero_, which may have been changed since the request.
    whileShown({Event_FashionAwakeAck}, [this] { showShowHeroAwakeWnd(Awakening::Begun, *form_, asked_); });
    whileShown({Event_FashionResetAck}, [this] { showShowHeroAwakeWnd(Awakening::Ended, *form_, asked_); });
  }

  // Needs at least one form. The first is chosen before the list is filled, because showForm marks
  // the chosen row by comparing with form_, and because filling moves the vector away.
  void refresh(std::vector<const HeroFashionRow*> forms) {
    g_Self->kNewTagHandler->setStateValue(ENewTagType::HeroFashion, NEWTAG_STATE_OPENED);
    g_Self->kRedPointHandler->setStateValue(ERedPointType::HeroFashion, false);
    turnPage(false);
    choose(*forms.front());
    list_.fill(std::move(forms), [this](Node& cell, const HeroFashionRow* form) { showForm(cell, *form); });
    list_.scrollToStart();
  }

  // From the awakening page this leads back to the list; from the list it closes the window.
  void onBackspace() override { at("pageAwake").visible ? turnPage(false) : hide(); }

 private:
  static int allowed() { return mxHeroFashionUnlockTable.getLockNum(g_Self->getLevel()).allowed; }
  // The number of awakened heroes allowed grows with the player's level.
  static bool isOneLeft() { return g_Self->kHeroHandler->haveAwakeNum() < allowed(); }
  static int starsNeeded() { return kHeroBaseTable->fashionAwake.unlockStar; }

  // Null while the player does not own the hero; row() works in either case.
  const HeroInfo* hero() const { return ownHero(form_->heroTid); }
  const HeroRow& row() const { return knownRow(mxHeroTable.getRecord(form_->heroTid)); }
  bool isAwakened() const { return g_Self->kHeroHandler->isAwakened(form_->heroTid); }
  bool isUnlocked() const { return hero() && mxHeroHandler::heroHaveFashionId(*hero(), form_->id); }
  bool hasAllPartners() const { return !contains(selectHero_, 0); }
  // Only the first cost of a form counts here; a form without any gives an empty Award.
  Award outfit() const { return form_->costList.empty() ? Award{} : form_->costList.front(); }
  // Three cases: an awakened hero pays to be reset, an outfit already unlocked costs nothing, and
  // one still locked costs its item.
  std::vector<Award> costs() const {
    if (isAwakened()) return {kHeroBaseTable->fashionAwake.resetCost};
    return isUnlocked() ? std::vector<Award>{} : std::vector{outfit()};
  }

  void turnPage(bool toAwakening) {
    for (const char* part : {"pageAwake", "sides", "offer"}) at(part).visible = toAwakening;
    for (const char* part : {"list", "btnDetail", "btnFigure", "nodeFigure"}) at(part).visible = !toAwakening;
  }

  // Another form may belong to another hero, so the partners picked so far are dropped.
  void choose(const HeroFashionRow& form) {
    form_ = &form;
    selectHero_.assign(kPartners, 0);
    refreshDetail();
  }

  void showForm(Node& cell, const HeroFashionRow& form) {
    const HeroInfo* const wearer = ownHero(form.heroTid);
    HeroFace face = faceOf(knownRow(mxHeroTable.getRecord(form.heroTid)));
    // The face comes from the table, but takes the quality of the player's own hero, if there is
    // one.
    if (wearer) face.quality = faceOf(*wearer).quality;
    face.portrait = getHeroIconPath(form.avatarId);
    face.name = form.name;
    ++face.rarity;
    // Two steps of absence: a form that an owned hero lacks is only dimmed, while without the hero
    // it loses its colour too.
    face.dimmed = !wearer || !mxHeroHandler::heroHaveFashionId(*wearer, form.id);
    face.colourless = !wearer;
    // Comparing addresses is enough, as form_ points at the very rows that the list holds.
    face.selected = &form == form_;
    // The team mark is borrowed here to show the form that the hero wears now.
    if (wearer && wearer->HeroBaseInfo.FashionId == form.id) face.duty = HeroFace::Duty::InTeam;
    if (g_Self->kHeroHandler->getAwakeNotify(form)) face.mark = HeroFace::Mark::Point;
    cell.name = "form" + numText(form.id);
    showFace(cell, face).onTap([this, &form] { choose(form); });
  }

  void refreshDetail() {
    stage_.show(row().country, form_->avatarId);
    showCaption();
    // The first side shows how the hero is now, the second what the button would make of him. For
    // an awakened hero the two therefore swap.
    showSide(at("before"), before_, isAwakened());
    showSide(at("after"), after_, !isAwakened());
    showOwnFace();
    for (int slot = 1; slot <= kPartners; ++slot) showPartner(at("partner" + numText(slot)), slot);
    at("price").visible = !costs().empty();
    if (!costs().empty()) showPrice(at("price"), costs().front());
    at<Button>("btnChange").setTitle(text(isAwakened() ? 11696 : 11695));
    // 0 means that nothing stands in the way; any other value is the text of the first obstacle.
    const int tip = obstacle();
    at<Button>("btnChange").setGray(tip != 0);
    at("tip").visible = tip != 0;
    at<Label>("lbTip").setText(tip ? text(tip) : "");
    // Shows how much the player has of the item for this form. It depends on the choice, so it is
    // set at each redraw.
    money_.item(2).refreshOtherItem(
        resourceView(outfit().type, outfit().id).icon,
        formatMoney(double(g_Self->kDataChange->getResourceByType(outfit().type, outfit().id))),
        [item = outfit()] { showGetWayWnd(item.type, item.id); });
    list_.refresh();
  }

  void showCaption() {
    mxHeroHelper::setAvatarDescPath(at("caption"), form_->heroTid);
    showFormName(at("caption"), *form_, true);
    int index = 0;
    fillSlots(at("skills"), skillsOf(*form_), [&index](Node& slot, int skillId) {
      slot.visible = skillId != 0;
      // The index also counts the empty slots, so a skill keeps its place: with skills a, 0, b the
      // last one is number 3.
      if (++index; slot.visible) qnItem(slot).refreshSkill(skillId, 0, index, true);
    });
    const AwakeSlots slots = mxHeroFashionUnlockTable.getLockNum(g_Self->getLevel());
    std::string count = text(12961, text(11703), outOf(g_Self->kHeroHandler->haveAwakeNum(), slots.allowed));
    // The second number is the gain, not the total: 3 allowed now and 5 at the next step gives 2.
    // Without a next step the addition is left out.
    if (slots.nextLevel > 0) count += " (" + text(11704, slots.nextLevel, slots.nextAllowed - slots.allowed) + ")";
    at<Label>("lbAwakened").setText(count);
  }

  void showSide(Node& side, mxHeroAvatar& figure, bool awakened) const {
    showFormName(side, *form_, awakened);
    const int look = awakened ? form_->avatarId : row().avatarId;
    // Redraws are frequent, so a figure that has this look already is not refreshed again.
    if (figure.heroTemplateId() != look) figure.refresh(look);
  }

  void showOwnFace() {
    HeroFace face = hero() ? faceOf(hero()->HeroBaseInfo) : faceOf(row());
    face.dimmed = face.colourless = !hero();
    // The hero is looked up again at the tap, as he may have been won since the face was drawn.
    showFace(at("own"), face).onTap([this] {
      hero() ? showHeroTip(hero()->HeroBaseInfo) : showHeroGetWay(form_->heroTid);
    });
    at("lbNotOwned").visible = !hero();
  }

  void showPartner(Node& place, int slot) {
    // Once awakened, the partners are those bound to the hero; before that, the picks. Slots count
    // from 1 and the vector from 0, and a list shorter than the slots leaves the rest empty.
    const std::vector<int>& partners = isAwakened() ? hero()->FashionAwake.FollowList : selectHero_;
    const HeroInfo* const partner = size_t(slot) <= partners.size() ? ownHero(partners[size_t(slot) - 1]) : nullptr;
    const auto touched = [this, slot] { onSubHero(slot); };
    place.at("face").visible = partner != nullptr;
    place.at("btnEmpty").visible = !partner;
    place.at("plus").visible = hero() != nullptr;
    // The slot number doubles as the hero type that is wanted and as the attribute that its
    // partner raises, hence the same number in the icons, the text and the bonus.
    place.at<Sprite>("wanted").swapPicture(getHeroTypeIconPath(slot));
    place.at<Button>("btnEmpty").onTap(touched);
    if (partner) showFace(place.at("face"), faceOf(partner->HeroBaseInfo)).onTap(touched);
    place.at<Label>("lbPartner").setText(partner ? faceOf(*partner).name : text(10900 + slot - EHeroType::STR));
    place.at<Sprite>("attrIcon").swapPicture(mxHeroAttrLangTable.getAttrIcon(slot));
    place.at<Label>("lbBonus").setText("+" + formatMoney(partner ? partnerBonus(form_->heroTid, slot, *partner) : 0));
  }

  // The weightiest first; the button has an order of its own.
  int obstacle() const {
    // The order also protects the later lines: from the check of hero() on, he can be
    // dereferenced.
    if (isAwakened()) return 0;
    if (!isOneLeft()) return 11763;
    if (!hero()) return 11764;
    if (hero()->FashionAwake.MasterId != 0) return 11701;
    if (hero()->HeroBaseInfo.Star < starsNeeded()) return 11765;
    if (!hasAllPartners()) return 11767;
    return afford(costs()).holds ? 0 : 11766;
  }

  void onSubHero(int slot) {
    // Partners of an awakened hero are fixed, so the tap does nothing; a hero not owned gets an
    // explanation.
    if (isAwakened() || !attempt({need(hero() != nullptr, 11764)})) return;
    const auto put = [this, slot](int partnerTid) {
      selectHero_[size_t(slot) - 1] = partnerTid;
      refreshDetail();
    };
    // A tap on a filled slot empties it; on an empty one it opens the selection, which gives its
    // choice back through put.
    selectHero_[size_t(slot) - 1] != 0 ? put(0) : showHeroAwakeSelectWnd(form_->heroTid, slot, put);
  }

  void onChange() {
    // Must be an attempt of its own: the conditions of the next one are all worked out before it
    // is called, and they dereference hero().
    if (!attempt({need(hero() != nullptr, text(11699, row().name.str()))})) return;
    if (isAwakened()) return askToReset();
    attempt({afford(costs()), need(hero()->HeroBaseInfo.Star >= starsNeeded(), text(11700, starsNeeded())),
             need(hero()->FashionAwake.MasterId == 0, 11701), need(isOneLeft(), text(11702, allowed())),
             need(hasAllPartners(), 11698)},
            [this] {
              // Notes the partners before the question is shown, so the request and the window
              // after the answer speak of the same ones.
              asked_ = selectHero_;
              showMessageNewBoxWnd(text(isUnlocked() ? 11775 : 11768), {},
                                   [this] { GS_Hero_FashionAwake_Req(form_->id, asked_); });
            });
  }

  void askToReset() {
    // Taken before the reset, while the hero's list still names the partners about to be freed.
    asked_ = hero()->FashionAwake.FollowList;
    showMessageBoxWnd(text(11697, kHeroBaseTable->fashionAwake.resetCost.count, form_->name.str(), row().name.str()),
                      [heroTid = form_->heroTid] { GS_Hero_FashionReset_Req(heroTid); });
  }

  const HeroFashionRow* form_ = nullptr;
  std::vector<int> selectHero_;  // by slot; 0: still empty
  std::vector<int> asked_;       // the partners whom the last request binds or frees
  ListView& list_ = at<ListView>("list");
  HeroStage stage_{at("stage")};
  mxHeroAvatar& before_ = at("before/nodeSide").add(createHeroAvatar());
  mxHeroAvatar& after_ = at("after/nodeSide").add(createHeroAvatar());
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, -1}};
};

void showHeroAwakeWnd() {
  auto forms = mxHeroFashionTable.getShowRecordList();
  // Forms whose hero has no row are dropped, since row() and showForm rely on it. If none remain,
  // the player gets text 10296 and the window, which needs a first form, stays closed.
  std::erase_if(forms, [](const HeroFashionRow* form) { return !mxHeroTable.getRecord(form->heroTid); });
  attempt({need(!forms.empty(), 10296)}, [&] { openWnd<qnHeroAwakeWnd>(forms); });
}
