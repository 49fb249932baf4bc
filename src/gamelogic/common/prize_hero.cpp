/*
 * Keeps a banner for one hero: his figure, name, rarity and the count of his fragments. The
 * constructor adds the figure and sets the touches once; `show` can then be called again and
 * again, and rebuilds the figure only for another hero. `heroTid_` links the two, as the
 * introduction opens for whoever was shown last.
 */
#include "gamelogic/common/prize_hero.h"

#include "engine/button.h"
#include "engine/progress_bar.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_frag_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/encyclopaedia/screens.h"

// The figure is added to the banner's own tree and kept here by reference. The touches hold
// `this`, so the object must stay in place for as long as they can come.
PrizeHero::PrizeHero(Node& banner) : banner_(banner), figure_(banner.at("figure").add(createHeroAvatar())) {
  banner.at<Button>("btnIntro").onTap([this] { showHeroIntroduceWnd(heroTid_); });
  banner.at<Button>("btnFigure").onTap([this] {
    // A touch while he is still moving is ignored, so animations don't cut each other short.
    if (!figure_.isRunning()) figure_.playRandomAnimation();
  });
}

bool PrizeHero::show(int heroTid) {
  const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
  banner_.at("prize").visible = hero != nullptr;
  // An unknown id hides the prize and leaves `heroTid_` and the figure as they were.
  if (!hero) {
    echoInfo("error hero template id: " + numText(heroTid));
    return false;
  }
  // Showing the same hero again for a new count leaves his figure undisturbed.
  if (std::exchange(heroTid_, heroTid) != heroTid) figure_.refresh(heroTid);
  const HeroFace face = faceOf(*hero);
  banner_.at<Sprite>("rarity").swapPicture(getRarityIconPath(hero->rarity));
  banner_.at<Label>("lbHero").setText(face.name);
  setColorName(banner_.at<Label>("lbHero"), face.quality);
  const long long owned = g_Self->kHeroFragHandler->getResourceHeroFragByType(heroTid);
  const long long needed = mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid).frag;
  banner_.at<Label>("lbFragments").setText(outOf(owned, needed));
  // 30 of 80 fills 37.5 percent, and more than needed stops at 100. A need of 0 is divided by as
  // 1.
  banner_.at<ProgressBar>("barFragments")
      .setPercentage(std::min(100.f, 100.f * float(owned) / float(std::max(needed, 1LL))));
  return true;
}

void PrizeHero::cheer() { figure_.playShowOrWinAnimation(); }
