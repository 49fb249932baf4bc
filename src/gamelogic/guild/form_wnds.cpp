// Where a guild gets its name, emblem, notice and terms: when it is founded, and later.
#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "engine/random.h"
#include "engine/sprite.h"
#include "engine/strings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/player_text.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/icons.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/shop/store.h"

namespace {
// <legion_looks/>: a name, and one of the emblems.
class LegionLooks {
 public:
  // The owner's changed callback runs when the name is edited and when an emblem is picked, so one
  // function can follow both.
  explicit LegionLooks(
      Node& looks, std::function<void()> changed = [] {})
      : name_(looks.at<EditBox>("edName")), emblems_(looks.at<ListView>("listEmblems")), changed_(std::move(changed)) {
    name_.setPlaceholder(text(10768));
    name_.setMaxLength(MAX_ROLENAME_LEN);
    name_.onChange(changed_);
    // The filler compares each icon with selIconId_ whenever it runs. That is why refreshing the
    // list is enough to move the mark from the old emblem to the new one.
    emblems_.fill(kLegionBaseTable->icon.iconList, [this](Node& cell, const int& icon) {
      cell.at<Sprite>("emblem").swapPicture(getLegionIconPath(icon));
      cell.at("pick").visible = icon == selIconId_;
      cell.at<Button>("btnEmblem").onTap([this, icon] { refreshLegionIcons(icon); });
    });
  }
  // The handlers set in the constructor hold this, so in a copy they would still act on the first
  // object.
  LegionLooks(const LegionLooks&) = delete;

  // The order matters: the id is set first, so that the redrawn cells mark the new emblem, and
  // changed_ comes last, so that a price worked out there already counts it.
  void refreshLegionIcons(int icon) {
    selIconId_ = icon;
    emblems_.refresh();
    changed_();
  }
  int icon() const { return selIconId_; }
  void setName(const std::string& name) { name_.setText(name); }
  // Trimmed here once, so that comparing, checking and sending all use the same name without outer
  // spaces.
  std::string name() const { return std::string(trim(name_.text())); }

  // The first thing that is wrong with the name.
  Check fitName() {
    // If the filter would alter the name, it is refused as it stands and the text in the box is
    // kept for correction.
    if (filter_spec_chars(name()).changed) return need(false, 10753);
    // An invalid name is wiped from the box. changed_ follows the wipe, so that the owner's price
    // is worked out for the empty name and not for the refused one.
    return need(isValidText(name()), std::function([this] {
                  g_Bubble.bubbleInfo(text(10754));
                  setName({});
                  changed_();
                }));
  }

 private:
  EditBox& name_;
  ListView& emblems_;
  const std::function<void()> changed_;
  int selIconId_ = 1001;
};

// <legion_terms/>: who may join, and whether he has to ask.
class LegionTerms {
 public:
  // The two boxes act as one choice. Their handlers ignore the new state and set both boxes, so a
  // tap on the ticked one leaves it ticked.
  explicit LegionTerms(Node& terms)
      : open_(terms.at<CheckBox>("tickOpen")),
        asked_(terms.at<CheckBox>("tickAsk")),
        level_(terms.at<EditBox>("edLevel")) {
    open_.onChange([this](bool) { setConfirm(0); });
    asked_.onChange([this](bool) { setConfirm(1); });
    // The comparison gives 1 or 0, which is the step: level 5 becomes 4, level 0 stays 0. The plus
    // button stops at MAX_ROLE_LEVEL in the same way.
    terms.at<Button>("btnMinus").onTap([this] { setLevel(level() - (level() > 0)); });
    terms.at<Button>("btnPlus").onTap([this] { setLevel(level() + (level() < MAX_ROLE_LEVEL)); });
    // Starting terms: open to all from level 20. A window that edits existing terms overwrites
    // them in its refresh.
    setConfirm(0);
    setLevel(20);
  }
  LegionTerms(const LegionTerms&) = delete;

  // Only 1 means that he has to ask; any other value ticks the open box.
  void setConfirm(int confirm) {
    open_.set(confirm != 1);
    asked_.set(confirm == 1);
  }
  int confirm() const { return asked_.isOn(); }
  void setLevel(int level) { level_.setText(numText(level)); }
  // Read from the box on each call, so typed digits count just as much as the buttons' steps.
  int level() const { return toInt(level_.text()); }

 private:
  CheckBox &open_, &asked_;
  EditBox& level_;
};

// The keyboard has brought up the phone's own bar.
void hideNavigation() { g_Store->GameCallSDKFunction("hideNavigation", "", ""); }
}  // namespace

class qnLegionCreateWnd : public Wnd<qnLegionCreateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_create", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionCreateWnd() {
    button("btnCreate", [this] { onCreate(); });
    whileShown({Event_Update_Data}, [this] { showCost(); });
  }

  void refresh() {
    showCost();
    const std::vector<int>& icons = kLegionBaseTable->icon.iconList;
    // The draw is not tied to the length of the list. One past its end keeps the emblem picked
    // before: with six emblems, a 7 changes nothing.
    if (const size_t drawn = size_t(commonRandom().range(0, 9)); drawn < icons.size())
      looks_.refreshLegionIcons(icons[drawn]);
  }

 private:
  void showCost() { showPrice(at("price"), diamonds(kLegionBaseTable->createDiamond)); }

  // The diamonds are checked before the name. Nothing is created here: the hall opens when
  // GS_Legion_Create_Ack arrives.
  void onCreate() {
    hideNavigation();
    attempt({diamondsOrShop(kLegionBaseTable->createDiamond), looks_.fitName()},
            [this] { GS_Legion_Create_Req(looks_.icon(), looks_.name(), terms_.level(), terms_.confirm()); });
  }

  LegionLooks looks_{at("looks")};
  LegionTerms terms_{at("terms")};
};

class qnLegionChangeWnd : public Wnd<qnLegionChangeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_change", .popIn = true};

  qnLegionChangeWnd() {
    whileShown({Event_LegionDetailAck, Event_Update_Data}, [this] { showCost(); });
  }

  // The name goes in first, because refreshLegionIcons ends in showCost. By then both match the
  // guild, so the price starts at 0 and the button is disabled.
  void refresh() {
    looks_.setName(myLegionBase().LegionName);
    looks_.refreshLegionIcons(myLegionBase().Icon);
  }

 private:
  // Both sides are trimmed, so spaces added at the ends are no new name and cost nothing.
  bool isRenamed() const { return looks_.name() != trim(myLegionBase().LegionName); }
  bool hasNewIcon() const { return looks_.icon() != myLegionBase().Icon; }
  // Each bool counts as 0 or 1. If a name cost 500 and an emblem 200, a new name alone would make
  // 500, both 700, and no change 0.
  int cost() const {
    return isRenamed() * kLegionBaseTable->nameChangeDiamond + hasNewIcon() * kLegionBaseTable->iconChangeDiamond;
  }

  void showCost() {
    showPrice(at("price"), diamonds(cost()));
    btnChange_.setEnabled(cost() > 0);
  }

  void onChange() {
    hideNavigation();
    // The name is checked only if it was changed, so an old name that the rules would now refuse
    // does not block a new emblem.
    attempt({diamondsOrShop(cost()), isRenamed() ? looks_.fitName() : Check{true, {}}}, [this] {
      // Name and emblem are separate requests with separate answers, and each goes out only if its
      // part has changed.
      if (isRenamed()) GS_Legion_NameChange_Req(looks_.name());
      if (hasNewIcon()) GS_Legion_IconChange_Req(looks_.icon());
    });
  }

  // Has to stay above looks_: members are built in this order, and the callback given to looks_
  // reaches this button through showCost.
  Button& btnChange_ = button("btnChange", [this] { onChange(); });
  LegionLooks looks_{at("looks"), [this] { showCost(); }};
};

class qnLegionSignChangeWnd : public Wnd<qnLegionSignChangeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_signchange", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionSignChangeWnd() {
    notice_.setMaxLength(MAX_CHAT_LEN);
    button("btnOk", [this] { onConfirm(); });
  }

  void refresh() { notice_.setText(legionNotice()); }

 private:
  void onConfirm() {
    const std::string& typed = notice_.text();
    // The action takes typed by reference, so it has to run before onConfirm returns. It sends
    // before it hides, while the box still holds the text.
    attempt({need(typed != myLegion().legionDetail->LegionSetInfo.LegionSign, 10756), need(!typed.empty(), 10757),
             need(isValidText(filter_spec_chars_2(typed)), 10758)},
            [&] {
              GS_Legion_SignChange_Req(typed);
              hide();
            });
  }

  EditBox& notice_ = at<EditBox>("edNotice");
};

class qnLegionLimitedWnd : public Wnd<qnLegionLimitedWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legionlimitset", .popIn = true};

  qnLegionLimitedWnd() {
    button("btnOk", [this] {
      // Both ends are allowed. The check is needed because the level can be typed as well as
      // stepped.
      attempt({need(terms_.level() >= 0 && terms_.level() <= MAX_ROLE_LEVEL, 10760)},
              [this] { GS_Legion_JoinSet_Req(terms_.level(), terms_.confirm()); });
    });
  }

  void refresh() {
    // Without the guild's detail there are no terms to copy, and the fields keep what they had.
    if (!myLegion().legionDetail) return;
    terms_.setConfirm(myLegionBase().Confirm);
    terms_.setLevel(myLegionBase().JoinLvl);
  }

 private:
  LegionTerms terms_{at("terms")};
};

void showLegionCreateWnd() { openWnd<qnLegionCreateWnd>(); }
void showLegionChangeWnd() { openWnd<qnLegionChangeWnd>(); }
void showLegionSignChangeWnd() { openWnd<qnLegionSignChangeWnd>(); }
void showLegionLimitSetWnd() { openWnd<qnLegionLimitedWnd>(); }
