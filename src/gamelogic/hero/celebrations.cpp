// A hero has reached a new colour or a new star, or one of his fates has grown.
#include <algorithm>

#include "gamebase/ui_effect.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/celebration.h"
#include "gamelogic/common/item.h"
#include "gamelogic/hero/fate.h"
#include "gamelogic/hero/quality_step.h"
#include "gamelogic/hero/screens.h"

// Opened after the rise, so the hero it is given already stands at the new quality.
class qnShowHeroJinjieWnd : public Wnd<qnShowHeroJinjieWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_herojinjie", .keep = ERetainLevel::Lv2};
  qnShowHeroJinjieWnd() { closeOutside(at("nodeAward")); }

  void refresh(const HeroInfo& hero) {
    const int level = hero.HeroBaseInfo.QualityLevel;
    // The step is reckoned backwards from the present level: a hero now at 4 is shown going from 3
    // to 4, and the skill is looked up for 4.
    showQualityStep(*this, hero.HeroBaseInfo, level - 1, level);
    showOpenedSkill(at("nodeSkill"), hero, level);
    play({.fanfare = AudioDefine::UI_NEWHERO});
  }
};

void showShowHeroJinjieWnd(int heroTid) {
  // Nothing is opened for a hero the player does not own.
  if (const HeroInfo* hero = ownHero(heroTid)) openWnd<qnShowHeroJinjieWnd>(*hero);
}

// The new star is held back until the end. A hero who has just reached 4 stands there with 3 while
// the celebration plays, and onEnd() then draws all 4.
class qnShowHeroStarWnd : public Wnd<qnShowHeroStarWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_herostar", .keep = ERetainLevel::Lv2};

  void refresh(const HeroBaseInfo& hero) {
    // Kept because onEnd() is given no hero, and set before play() so that the end finds the right
    // number.
    star_ = hero.Star;
    qnItem(at("hero")).refreshHero(hero, true, true);
    mxUIEffect::centerHeroStar(at("heroStars"), star_ - 1);
    play();
  }

 private:
  void onEnd() override { mxUIEffect::centerHeroStar(at("heroStars"), star_); }
  int star_ = 0;
};

void showHeroStarWnd(const HeroBaseInfo& hero) { openWnd<qnShowHeroStarWnd>(hero); }

class qnShowHeroFateWnd : public Wnd<qnShowHeroFateWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_herofate", .keep = ERetainLevel::Lv2};

  void refresh(const HeroFateRow& fate) {
    showFateHero(at("hero"), fate.hid);
    showFateHero(at("partner"), fate.tid);
    const HeroInfo* const hero = ownHero(fate.hid);
    // A hero not owned counts as star 0, and so does a fate not yet grown. Both hide the bonus,
    // though its text is still set below.
    const int star = hero ? fateStarOf(*hero, fate.id) : 0;
    at("nodeBonus").visible = star > 0;
    mxUIEffect::centerHeroStar(at("fateStars"), star);
    at<Label>("lbBonus").setText(fateBonusText(fate, star));
    playSkippable();
  }
};

void showShowHeroFateWnd(int fateId) {
  // The fate's own row names both heroes, so its number is all a caller needs; an unknown number
  // opens nothing.
  if (const HeroFateRow* fate = mxFateHeroTable.getRecord(fateId)) openWnd<qnShowHeroFateWnd>(*fate);
}
