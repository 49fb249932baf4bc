// What a skill does now and at its next level, when it opens, and the buffs that it gives.
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/slots.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/icons.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/tips/screens.h"

namespace {
constexpr int kAnyHero = 2003;  // the slots of all heroes open alike

// Slot 3 joins two texts, and 4 and 5 share one. Any other number, such as the 0 of a skill shown
// without a slot, gives an empty label.
std::string kindOf(int slot) {
  switch (slot) {
    case 1:
      return text(10189);
    case 2:
      return text(10182);
    case 3:
      return text(10188) + text(10186);
    case 4:
    case 5:
      return text(10183);
    default:
      return {};
  }
}

// The level at which the slot opens is split into a quality and a step within it. Step 0 names the
// quality alone; step 2 would name the quality and the 2.
std::string conditionOf(int slot) {
  const auto [quality, step] =
      mxHeroQualityTable.exchangeHeroQuality(mxHeroTable.getHeroSkillLockLevel(kAnyHero, slot));
  return step == 0 ? text(10312, getItemColorDesc(quality)) : text(10313, getItemColorDesc(quality), step);
}

// Level 0 normally reads as not learnt, but a trial boss's skill gets no text at all.
std::string levelText(int level, int skillId) {
  if (level > 0) return text(10014, level);
  return mxTrialBossTable.isTrialBossSkill(skillId) ? "" : text(10015);
}
}  // namespace

class qnTipSkillWnd : public Wnd<qnTipSkillWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_skill", .back = false};

  qnTipSkillWnd() { closeOutside(add(make<Node>())); }  // any touch that no buff takes
  void onOutside() override {
    // The first touch outside closes only the buff, if one is open; the next closes the tip.
    // std::exchange hides the buff and tells whether it was visible, in one step.
    if (!std::exchange(buff_.visible, false)) hide();
  }

  void refresh(int level, const HeroSkillRow& skill, int slot) {
    const SkillLabel label = mxHeroSkillTable.getSkillLabel(level, skill);
    at<Sprite>("icon").swapPicture(getSkillIconPath(skill.id));
    at<Label>("lbName").setText(skill.name);
    at<Label>("lbKind").setText(kindOf(slot));
    at<Label>("lbLevel").setText(levelText(level, skill.id));
    at<Label>("lbDesc").setText(label.base);
    at("current").visible = !label.current.empty();
    at<Label>("lbCurTitle").setText(text(level > 0 ? 10146 : 10145));
    at<Label>("lbCur").setText(label.current);
    // The next level is shown only for a learnt skill. At level 0 it stays hidden even if the
    // label has a text for it.
    at("next").visible = level > 0 && !label.next.empty();
    at<Label>("lbNext").setText(label.next);
    // The lock needs a known slot: with slot 0 there is no condition to tell, so conditionOf() is
    // not asked.
    at("locked").visible = level == 0 && slot > 0;
    if (slot > 0) at<Label>("lbLock").setText(conditionOf(slot));
    showBuffs(at("buffs"), skill.buffList, [this](int buff) { showBuff(buff_, buff); });
    // A buff left open by an earlier skill must not stand beside this one.
    buff_.visible = false;
  }

 private:
  Node& buff_ = at("buff");
};

void showTipSkillWnd(int level, const HeroSkillRow& skill, int slot) { openWnd<qnTipSkillWnd>(level, skill, slot); }
