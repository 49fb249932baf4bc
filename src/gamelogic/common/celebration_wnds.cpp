// A higher VIP level, a hero's soul that has risen, a formation's skill with a new star.
#include "gamebase/count_text.h"
#include "gamebase/markup.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/celebration.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/vip/screens.h"

// Expects the new level to be in g_Self already: the awards and the title are both read from it.
class qnShowVipLevelUpWnd : public Wnd<qnShowVipLevelUpWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_viplevelup", .keep = ERetainLevel::Lv2};

  void refresh() {
    const int level = g_Self->getVipLevel();
    const VipLevelPackRow* const pack = mxVipLevelPackTable.getRecord(level);
    // A level without a pack shows an empty list of awards.
    showAwards(at("awards"), pack ? pack->awardList : std::vector<Award>{}, {.name = true});
    at<Label>("lbWenzi2").setText("VIP" + numText(level));
    // The blocking play: the button comes with the awards, so onConfirm is not reached before
    // them.
    play();
  }

 private:
  void onConfirm() override {
    showVipWnd(EVipTab::Vip);
    hide();
  }
};

void showVipLevelUpWnd() { openWnd<qnShowVipLevelUpWnd>(); }

class qnShowHeroSoulWnd : public Wnd<qnShowHeroSoulWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_herosoul", .keep = ERetainLevel::Lv2};

  void refresh(const SoulHeroInfo& soul) {
    // `soul` already holds the new level, so the one before is a step down: a rise to 3 compares 2
    // with 3, the first rise 0 with 1.
    showValues("lbBefore", soul.Level - 1);
    showValues("lbAfter", soul.Level);
    // The first level has a wording of its own.
    at<Label>("lbWenzi1").setText(text(soul.Level > 1 ? 11272 : 11271));
    at<Label>("lbWenzi2").setText(text(10014, soul.Level));
    playSkippable();
  }

 private:
  void showValues(const std::string& column, int level) {
    const HeroSoulLevelRow* const row = mxHeroSoulUpgradeTable.getRecord(level);
    // A level without a row shows the values of a default row instead.
    const HeroSoulLevelRow values = row ? *row : HeroSoulLevelRow{};
    // `column` names the label inside the row of each value, as in "hp/lbBefore".
    at<Label>("hp/" + column).setText(foramatCurrency(values.hp));
    at<Label>("atk/" + column).setText(foramatCurrency(values.atk));
    at<Label>("def/" + column).setText(foramatCurrency(values.def));
  }
};

void showHeroSoulLevelUpWnd(const SoulHeroInfo& soul) { openWnd<qnShowHeroSoulWnd>(soul); }

class qnShowTechStarWnd : public Wnd<qnShowTechStarWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_techstar", .keep = ERetainLevel::Lv2};

  // The skill comes with its new level too: both cards show the same skill, one level apart.
  void refresh(const ActSkillInfo& skill, const FormationRow& formation) {
    showSkill(at("before"), formation.actSkill, skill.Level - 1);
    showSkill(at("after"), formation.actSkill, skill.Level);
    // In thirtieths: the titles come at 22, about 0.73 seconds, and the awards at 54, 1.8 seconds.
    // The fanfare keeps its default.
    play({.titles = 22, .sound = 34, .award = 54, .end = 59});
  }

 private:
  static void showSkill(Node& card, int skillId, int level) {
    card.at<Label>("lbStar").setText(text(10187, level));
    card.at<Label>("lbSkill").setText(removeColorString(mxFormationSkillCsvTable.getSkillLabel(skillId, level)));
  }
};

void showShowTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation) {
  openWnd<qnShowTechStarWnd>(skill, formation);
}
