// A hero's picture over the whole screen: to be looked at, shown to others, or put behind the login.
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamecore/combat_scene.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/encyclopaedia/screens.h"

// Shows either the hero's own picture or his usual stage, and switches between looking and
// sharing. sceneId_ links the parts: it is the scene that is loaded, it decides whether the login
// button is seen, and it is what that button saves.
class qnHeroArtWnd : public Wnd<qnHeroArtWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_art", .full = true};

  qnHeroArtWnd() {
    button("btnShare", [this] { setSharing(true); });
    button("btnTouchTest", [this] { setSharing(false); });
    button("btnLogin", [this] { onSetLoginScene(); });
  }

  void refresh(const HeroRow& hero) {
    heroTid_ = hero.id;
    sceneId_ = g_Self->kActivityHandler->getHeroArtSceneId(hero.id);
    // A picture that is not unlocked yet is the hero on his usual stage, and can't be taken along.
    sceneId_ > 0 ? scene_.load(sceneId_) : scene_.load(100 + hero.country, hero.avatarId);
    at("btnLogin").visible = sceneId_ > 0;
    // Qualities start two above rarities: rarity 1 takes the colour of quality 3.
    showName(at("plate"), hero.name, hero.rarity + 2);
    at<Sprite>("plate/rarity").swapPicture(mxHeroTable.getRarityIcon(hero.id, false));
    showPlayerLine(at("nodeShare/line"), *g_GameData->RoleBaseInfo);
    // The close button is hidden while sharing, so each opening starts with looking.
    setSharing(false);
  }

 private:
  void setSharing(bool sharing) {
    // The two groups are opposites: what belongs to sharing here, what belongs to looking in the
    // next line.
    at("nodeShare").visible = at("btnTouchTest").visible = sharing;
    at("nodeBottom").visible = at("btnClose").visible = !sharing;
  }

  void onSetLoginScene() const {
    const int stars = mxHeroTable.getHeroArtStarAndIcon(heroTid_).star;
    // Null when the player doesn't own the hero; the condition below asks for that before it reads
    // the stars. If 5 are needed, a hero of 4 is refused with text 10321, which names the 5.
    const HeroInfo* const hero = ownHero(heroTid_);
    attempt({need(hero && hero->HeroBaseInfo.Star >= stars, text(10321, stars))}, [this] {
      // Only the scene's number is saved. It is above 0 here, as the button is hidden otherwise.
      setConfigValue("loginstyleid", sceneId_);
      g_Bubble.bubbleInfo(text(11908));
    });
  }

  int heroTid_ = 0, sceneId_ = -1;
  mxCombatScene& scene_ = mxCombatScene::create(at("nodeScene"));
};

void showHeroArtWnd(int heroTid) {
  // An unknown hero opens nothing, so the window can count on a row.
  if (const HeroRow* const hero = mxHeroTable.getRecord(heroTid)) openWnd<qnHeroArtWnd>(*hero);
}
