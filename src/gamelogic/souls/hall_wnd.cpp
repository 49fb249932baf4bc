// The halls of the four countries: whose souls are awake, and what they bring to every hero together.
#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/scenery.h"
#include "gamebase/tab_row.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/souls/parts.h"
#include "gamelogic/souls/screens.h"
#include "gamelogic/sources/screens.h"

// The chosen tab decides everything shown: its callback sets the scene and fills the list, and
// onUpdateNotify then brings cells, counts and points up to date. Events that change only the
// state run the second part alone, so the list is not filled anew.
class qnHeroSoulListWnd : public Wnd<qnHeroSoulListWnd> {
 public:
  static constexpr WndTraits traits{.layout = "heroSoulList", .full = true};

  qnHeroSoulListWnd() {
    button("btnRank", [] { GS_Rank_List_Req(ERankType::HeroSoul); });
    button("btnMiji", [] { execLink("miji"); });
    whileShown({Event_Active_HeroSoul, Event_Update_HeroSoul, Event_RankAward_Ack, Event_Update_Data},
               [this] { onUpdateNotify(); });
    registerEvent(Event_Active_HeroSoul, [] { celebrate(); });
  }

  void refresh(int country) {
    g_Self->kNewTagHandler->setStateValue(ENewTagType::HeroSoul, NEWTAG_STATE_OPENED);
    // A country outside the tabs goes to the nearest one: with four tabs, 0 opens the first and 9
    // the fourth.
    countries_.select(std::clamp(country, 1, countries_.count()));
  }
  void onRestoreRender() override { onUpdateNotify(); }

 private:
  void doSelectSubTab(int country) {
    showCountryScene(at<Scenery>("scenery"), country);
    at<Sprite>("badge").swapPicture(getHeroCountryBgAndText(country).badge);
    const auto souls = mxHeroSoulTable.getCountryList(country);
    // The cell is drawn from the soul's current state each time, so refreshing the list is enough
    // after a change and the rows themselves can stay.
    list_.fill(std::vector(souls.begin(), souls.end()), [](Node& cell, const HeroSoulRow& soul) {
      cell.name = "hero" + numText(soul.id);
      showFace(cell, soulFace(soul)).onTap([soul] { onHero(soul); });
    });
    list_.scrollToStart();
    // Comes after the fill, because the count below the list uses the number of its rows.
    onUpdateNotify();
  }

  // A tap does the most useful thing for the soul's state: without the hero it shows where to get
  // him, a soul ready to wake is woken at once, and otherwise its own window opens. Ownership is
  // tested first, so the later cases deal with owned heroes only.
  static void onHero(const HeroSoulRow& soul) {
    if (!ownHero(soul.id)) return showHeroGetWay(soul.id);
    if (g_Self->kHeroSoulHandler->hasHeroSoulCanActive(soul)) return GS_HeroSoul_Activate_Req(soul.id);
    showHeroSoulDetailWnd(soul.country, soul.id);
  }

  void onUpdateNotify() {
    list_.refresh();
    // Souls awake out of all in the chosen country, such as 3/12.
    at<Label>("lbCount").setText(
        fillText("%d/%d", g_Self->kHeroSoulHandler->getActiveCount(countries_.current()), list_.count()));
    showHallTotals(at("totals"));
    showCountryMarks(countries_);
    at("btnRank/point").visible = g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::HeroSoul);
    at("btnMiji/point").visible = g_Self->kTaskHandler->hasMijiNotify();
  }

  // Also for a soul that was woken in its own window.
  static void celebrate() {
    mxHeroSoulHandler& souls = *g_Self->kHeroSoulHandler;
    const SoulHeroInfo* const soul =
        souls.getHallHeroDetail(mxHeroTable.getHeroCountry(souls.activeHeroId), souls.activeHeroId);
    // With no hall record for the remembered hero there is nothing to celebrate.
    if (!soul) return;
    // The id is used up before the window opens, so one waking is celebrated once even if the
    // event comes again.
    souls.activeHeroId = -1;
    g_Audio.playSound(AudioDefine::UI_HERO_UPGRADE);
    showHeroSoulLevelUpWnd(*soul);
  }

  ListView& list_ = at<ListView>("list");
  TabRow countries_{at("countries"), [this](int country) { doSelectSubTab(country); }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::HeroHall}};
};

void showHeroSoulList(int country) { openWnd<qnHeroSoulListWnd>(country); }
