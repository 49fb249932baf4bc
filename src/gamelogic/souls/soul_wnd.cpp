// The soul of one hero: what its next level brings and takes, and the others of his hall to turn to.
#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamebase/tab_row.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/souls/parts.h"
#include "gamelogic/souls/screens.h"

// heroTid_ is the hero in view, and nearly everything is derived from it afresh: record, country
// and soul level. The country tabs only decide which owned heroes the strip offers. A tab or a tap
// in the strip moves heroTid_ and then calls refreshDetail, which also answers the events.
class qnHeroSoulDetailWnd : public Wnd<qnHeroSoulDetailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "heroSoulDetail", .full = true};

  qnHeroSoulDetailWnd() {
    button("btnUpgrade", [this] { onUpgrade(); });
    whileShown({Event_Update_Data, Event_Active_HeroSoul}, [this] { refreshDetail(); });
    // A risen level has its own handler, since it adds effects, sound and a winning pose to the
    // redraw.
    whileShown({Event_Update_HeroSoul}, [this] { onRisen(); });
  }

  void refresh(int country, int heroTid) {
    // Set before the tab is selected, because the tab's callback compares this hero's country with
    // the one shown.
    heroTid_ = heroTid;
    countries_.select(country);
  }

 private:
  const HeroInfo* hero() const { return ownHero(heroTid_); }
  int country() const { return mxHeroTable.getHeroCountry(heroTid_); }
  // 0 stands for a soul that still sleeps; the methods below tell waking from upgrading by it.
  int level() const {
    const SoulHeroInfo* const soul = g_Self->kHeroSoulHandler->getHallHeroDetail(country(), heroTid_);
    return soul ? soul->Level : 0;
  }

  // The souls strengthen every hero: their records are fetched anew, once, however the window is left.
  void onHide() override {
    if (std::exchange(g_HeroSoulUpgradeFlag, false)) GS_Hero_Data_Req();
  }

  void doSelectSubTab(int shown) {
    std::vector<HeroSoulRow> souls;
    for (const HeroSoulRow& soul : mxHeroSoulTable.getCountryList(shown))
      if (ownHero(soul.id)) souls.push_back(soul);
    // Turning to another country moves on to its first owned hero. If the player owns none there,
    // the former hero stays in view above an empty strip.
    if (country() != shown && !souls.empty()) heroTid_ = souls.front().id;
    // Found before the list is moved into the strip. With heroes 11, 14 and 17 and 14 in view, the
    // place is 1.
    const int place = int(std::ranges::find(souls, heroTid_, &HeroSoulRow::id) - souls.begin());
    strip_.fill(std::move(souls), [this](Node& cell, const HeroSoulRow& soul) { showInStrip(cell, soul); });
    refreshDetail();
    settle();
    strip_.scrollToCell(place);
  }

  void showInStrip(Node& cell, const HeroSoulRow& soul) {
    HeroFace face = soulFace(soul);
    // The shared face knows nothing of a selection, so it is added here.
    face.selected = soul.id == heroTid_;
    cell.name = "hero" + numText(soul.id);
    showFace(cell, face).onTap([this, soul] {
      heroTid_ = soul.id;
      refreshDetail();
      // The hero is shown first and the request follows, so a tap on a soul that can wake both
      // selects and wakes it.
      if (g_Self->kHeroSoulHandler->hasHeroSoulCanActive(soul)) GS_HeroSoul_Activate_Req(soul.id);
    });
  }

  void refreshDetail() {
    // Past this line the hero is owned; refreshHero and needsOf read his record without a test of
    // their own.
    if (!hero()) return hide();
    refreshHero(hero()->HeroBaseInfo);
    // Null at the highest level, which hides the offer and shows lbMax instead. For a sleeping
    // soul this is the row of level 1.
    const HeroSoulLevelRow* const next = mxHeroSoulUpgradeTable.getRecord(level() + 1);
    showGains(next);
    at<Label>("lbFrom").setText(level() == 0 ? text(10015) : text(10381, level()));
    at<Label>("lbTo").setText(next ? text(10381, next->lvl) : "");
    at("toNext").visible = at("offer").visible = next != nullptr;
    at("lbMax").visible = !next;
    if (next) showOffer(*next);
    showCountryMarks(countries_);
    strip_.refresh();
  }

  void refreshHero(const HeroBaseInfo& base) {
    stage_.show(country(), base.AvatarId);
    mxHeroHelper::setHeroCaption(at("caption"), base);
    mxUIEffect::centerHeroStar(at("heroStars"), base.Star);
    at<Label>("lbPower").setText(foramatCurrency(base.FV));
  }

  void showGains(const HeroSoulLevelRow* next) {
    const HeroSoulLevelRow* const now = mxHeroSoulUpgradeTable.getRecord(level());
    showHallTotals(at("totals"));
    size_t attr = 0;
    for (const auto& row : at("totals").children()) {
      // The gain is the difference between two levels: 100 now and 120 next show +20. Without a
      // row for the present level the whole next value is the gain. The index attr follows the
      // rows, so they must stand in the order of attr().
      row->at<Label>("lbGain").setText(next ? "+" + foramatCurrency(next->attr()[attr] - (now ? now->attr()[attr] : 0))
                                            : "MAX");
      ++attr;
    }
  }

  std::vector<Award> costsOf(const HeroSoulLevelRow& next) const {
    std::vector<Award> costs = next.costList;
    // The fragments are those of the hero himself, so the table holds only their number and the id
    // is put in here.
    if (next.costFrag > 0) costs.push_back({EResourceType::HeroFrag, heroTid_, double(next.costFrag)});
    return costs;
  }
  // What the player or the hero still lacks for it.
  std::vector<std::string> needsOf(const HeroSoulLevelRow& next) const {
    std::vector<std::string> needs;
    // The player's level comes before the hero's stars. The order matters to onUpgrade, which
    // reports the first lack only.
    if (g_Self->getLevel() < next.roleLvl) needs.push_back(text(10322, next.roleLvl));
    if (hero()->HeroBaseInfo.Star < next.heroStar) needs.push_back(text(10321, next.heroStar));
    return needs;
  }

  // To wake a soul takes nothing.
  void showOffer(const HeroSoulLevelRow& next) {
    const bool isAwake = level() > 0;
    // A sleeping soul gets an empty list, which leaves the button ungreyed whatever the row of
    // level 1 demands.
    const auto needs = isAwake ? needsOf(next) : std::vector<std::string>{};
    at("costs").visible = isAwake;
    showCosts(at("costs"), costsOf(next));
    fillSlots(at("needs"), needs, [](Node& line, const std::string& need) { static_cast<Label&>(line).setText(need); });
    auto& upgrade = at<Button>("btnUpgrade");
    upgrade.setTitle(text(isAwake ? 10167 : 10166));
    upgrade.setGray(!needs.empty());
  }

  void onUpgrade() const {
    // Waking is a request of its own and skips the needs and costs.
    if (level() == 0) return GS_HeroSoul_Activate_Req(heroTid_);
    const HeroSoulLevelRow& next = knownRow(mxHeroSoulUpgradeTable.getRecord(level() + 1));
    const std::vector<std::string> needs = needsOf(next);
    // The arguments are evaluated even when nothing is lacking, so front() has to be kept from an
    // empty list. Needs are given before costs.
    attempt({need(needs.empty(), needs.empty() ? "" : needs.front()), afford(costsOf(next))},
            [this] { GS_HeroSoul_LevelUpgrade_Req(heroTid_); });
  }

  void onRisen() {
    // The new totals are in place before their rows begin to play the effect.
    refreshDetail();
    for (const auto& row : at("totals").children()) row->at<mxUIAnimation>("effect").setAnimation("animation");
    g_Audio.playSound(AudioDefine::UI_HERO_UPGRADE);
    stage_.figure().playWinAnimation();
  }

  int heroTid_ = 0;
  HeroStage stage_{at("stage")};
  ListView& strip_ = at<ListView>("listStrip");
  TabRow countries_{at("countries"), [this](int shown) { doSelectSubTab(shown); }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::HeroHall}};
};

void showHeroSoulDetailWnd(int country, int heroTid) { openWnd<qnHeroSoulDetailWnd>(country, heroTid); }
