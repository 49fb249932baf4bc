// A hero's fates: each binds him to a partner, and grows with the stars of the weaker of the two.
#include <algorithm>

#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/hero/fate.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"

namespace {
void showLine(Label& label, const std::string& line, bool isLit) {
  label.setText(line);
  label.setFill(isLit ? FONT_COLOR_GREEN : FONT_COLOR_GRAY);
}
std::string bonusLine(const HeroFateRow& fate, int star) { return text(10801, star, fateBonusText(fate, star)); }
// The layout numbers its lines from 1, as the stars are. At star 3, line1 to line3 are green and
// line4 to line8 gray.
void showFateSteps(Node& lines, const HeroInfo& hero, const HeroFateRow& fate) {
  for (int star = 1; star <= kFateStars; ++star)
    showLine(lines.at<Label>("line" + numText(star) + "/lbBonus"), bonusLine(fate, star),
             star <= fateStarOf(hero, fate.id));
}
bool canRaise(const HeroInfo& hero, const HeroFateRow& fate) {
  return g_Self->kHeroHandler->getHeroCanFate(&hero, fate.id);
}

// Those he has, or would come with.
int starsOf(int heroTid) {
  // A hero the player lacks counts with the star in his rarity's row, or 1 if there is no row, so
  // that a bonus can be shown before he joins.
  if (const HeroInfo* hero = ownHero(heroTid)) return hero->HeroBaseInfo.Star;
  const HeroRarityRow* const rarity = mxHeroRarityTable.getRecord(mxHeroTable.getHeroRarity(heroTid));
  return rarity ? rarity->star : 1;
}

class FatePanel : public HeroPanel {
 public:
  using HeroPanel::HeroPanel;

 private:
  void draw() override {
    const auto fates = mxFateHeroTable.getHeroFateRecord(hero_.key());
    layer.at("spriteEmpty").visible = fates.empty();
    fillSlots(layer.at("fates"), fates, [this](Node& row, const HeroFateRow* fate) { showFate(row, *fate); });
    // A single fate leaves room to tell what each of its stars brings.
    layer.at("fateSteps").visible = fates.size() == 1;
    if (fates.size() == 1) showFateSteps(layer.at("fateSteps"), hero_, *fates.front());
  }

  void showFate(Node& row, const HeroFateRow& fate) {
    const bool hasPartner = ownHero(fate.tid) != nullptr;
    const int star = fateStarOf(hero_, fate.id);
    showFateHero(row.at("item"), fate.tid);
    showLine(row.at<Label>("lbPartner"), resourceView(EResourceType::Hero, fate.tid).name, hasPartner);
    // Once active, the fate shows its own star, even if both heroes have grown past it. Before
    // that it previews the lesser of the two: a hero with 5 stars and a partner with 3 show the
    // bonus of star 3.
    showLine(row.at<Label>("lbBonus"), bonusLine(fate, star > 0 ? star : std::min(base().Star, starsOf(fate.tid))),
             hasPartner);
    mxUIEffect::centerHeroStar(row.at("fateStars"), star);
    row.at("spriteMax").visible = star >= kFateStars;

    auto& button = row.at<Button>("btnFate");
    showFateButton(button, hero_, fate);
    // Reads the gray that showFateButton() has just set, so it must come after it: the point shows
    // exactly when the fate can be raised.
    button.at("point").visible = !button.isGray();
    // The reference is to the table's row and not to the list local to draw(), so the tap relies
    // only on the table's rows staying in place. Whether the fate can be raised is asked again at
    // the tap; if not, the window with the steps opens.
    button.onTap([this, &fate] {
      if (canRaise(hero_, fate)) return GS_Hero_FateActive_Req(hero_.HeroBaseInfo.TemplateId, fate.id);
      showHeroFateupWnd(fate, hero_);
    });
  }
};
}  // namespace

HeroPanelPtr createHeroFateDetailPanel(Node& layer, HeroHost& host) { return std::make_unique<FatePanel>(layer, host); }

// ---- What each star of one fate brings ----

class qnHeroFateupWnd : public Wnd<qnHeroFateupWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_fateup", .keep = ERetainLevel::Lv2, .popIn = true};

  qnHeroFateupWnd() {
    // The window holds a copy of the hero, which goes stale. Each update fetches him anew by his
    // key and redraws, or closes the window if the player no longer has him.
    whileShown({Event_Update_Data}, [this] {
      const HeroInfo* const hero = ownHero(hero_.key());
      hero ? refresh(*fate_, *hero) : hide();
    });
  }

  void refresh(const HeroFateRow& fate, const HeroInfo& hero) {
    fate_ = &fate;
    hero_ = hero;
    showFateHero(at("hero"), hero.key());
    showFateHero(at("partner"), fate.tid);
    showFateSteps(*this, hero, fate);
    showFateButton(btnFate_, hero, fate);
  }

 private:
  void onStar() {
    if (!attempt({unlocked(EFuncType::HeroFate)})) return;
    const int star = fateStarOf(hero_, fate_->id);
    // A fate that isn't active and can't be activated ends here without a word. For an active one
    // the next check has a text that names the star aimed at: at star 3 it is given 4.
    if (star == 0 && !canRaise(hero_, *fate_)) return;
    attempt({need(canRaise(hero_, *fate_), text(10321, star + 1))},
            [this] { GS_Hero_FateActive_Req(hero_.HeroBaseInfo.TemplateId, fate_->id); });
  }

  Button& btnFate_ = button("btnFate", [this] { onStar(); });
  const HeroFateRow* fate_ = nullptr;
  HeroInfo hero_;
};

void showHeroFateupWnd(const HeroFateRow& fate, const HeroInfo& hero) { openWnd<qnHeroFateupWnd>(fate, hero); }
