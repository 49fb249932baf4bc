// The tip of a talisman's ability or of a buff, and the choice of the talismans to feed to another.
#include "gamebase/base_wnd.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/tips/screens.h"

// Two windows. The first shows either an ability, with a button for the buff that it gives, or a
// buff alone; refresh() and showBuffTip() each set both halves, so nothing remains of the last
// use. The second collects ticked options in a list and hands it to the caller's function on yes,
// if at least one is ticked.
class qnTalismanSkillTipWnd : public Wnd<qnTalismanSkillTipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tech_tip"};

  qnTalismanSkillTipWnd() { closeOutside(at("panel")); }

  void refresh(const TalismanAbilityRow& ability, bool buffOnly) {
    if (buffOnly) return showBuffTip(ability.showbuff);
    ability_.visible = true;
    buff_.visible = false;
    at<Sprite>("icon").swapPicture(ability.icon);
    at<Label>("lbName").setText(ability.name);
    at<Label>("lbDesc").setText(ability.desc);
    // The button is bound again at each refresh because the buff differs from one ability to the
    // next. Its number is captured by value, so the tap does not depend on the caller's row.
    auto& btnBuff = button("btnBuff", [this, buff = ability.showbuff] { showBuff(buff_, buff); });
    // The button needs both a buff and an icon to show for it; the picture is changed only when
    // both are there.
    btnBuff.visible = ability.showbuff != 0 && !mxHeroBuffTable.getBuffShowIconPath(ability.showbuff).empty();
    if (btnBuff.visible)
      btnBuff.at<Sprite>("picture").swapPicture(mxHeroBuffTable.getBuffShowIconPath(ability.showbuff));
  }

  // showBuffTipWnd() calls this directly, as it has a buff's number but no ability to pass to
  // refresh().
  void showBuffTip(int buffId) {
    ability_.visible = false;
    showBuff(buff_, buffId);
    if (!buff_.visible) hide();  // no veil over nothing
  }

 private:
  Node& ability_ = at("ability");
  Node& buff_ = at("buff");
};

// The ticks stay for the next time, as long as the window does.
class qnTalismanNotifyWnd : public Wnd<qnTalismanNotifyWnd> {
 public:
  static constexpr WndTraits traits{.layout = "talisman_notify", .keep = ERetainLevel::Lv2, .popIn = true};

  qnTalismanNotifyWnd() {
    for (int option = 1; option <= 4; ++option)
      at<CheckBox>("option" + numText(option)).onChange([this, option](bool on) {
        // Removing the option before adding it keeps it from standing twice and puts it last.
        // Ticking 3, then 1, then 3 off and on again gives 1, 3.
        std::erase(select_, option);
        if (on) select_.push_back(option);
      });
    button("btnNo", [this] { hide(); });
    button("btnYes", [this] {
      // With nothing ticked the window stays open and the caller's function is not run.
      attempt({need(!select_.empty(), 10696)}, [this] {
        // The function gets a reference to the window's own list, so it must copy what it wants to
        // keep.
        chosen_(select_);
        hide();
      });
    });
  }

  // Only the function is replaced. The list is left alone so that it still agrees with the ticks
  // that the boxes show.
  void refresh(std::function<void(const std::vector<int>&)> chosen) { chosen_ = std::move(chosen); }

 private:
  std::function<void(const std::vector<int>&)> chosen_;
  std::vector<int> select_;
};

void showTalismanSkillTipWnd(const TalismanAbilityRow& ability, bool buffOnly) {
  openWnd<qnTalismanSkillTipWnd>(ability, buffOnly);
}
void showBuffTipWnd(int buffId) { showWnd<qnTalismanSkillTipWnd>().showBuffTip(buffId); }
void showTalismanNotifyWnd(std::function<void(const std::vector<int>&)> chosen) {
  openWnd<qnTalismanNotifyWnd>(std::move(chosen));
}
