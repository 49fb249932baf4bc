// A hero's attributes and skills at a glance, and the buttons that raise his level.
#include <cmath>

#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/level_offer.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"

namespace {
class AttrPanel : public HeroPanel {
 public:
  using HeroPanel::HeroPanel;

 private:
  void draw() override {
    auto values = mxHeroHelper::getHeroAttributeTable(hero_.AttrList);
    // Asked for his present star and quality, so these are the gains as he stands, not those after
    // a next step.
    const HeroGrow grow = g_Self->kHeroHandler->getHeroGrow(base(), base().Star, base().QualityLevel);
    const auto gain = [](double growth) { return "+" + foramatCurrency(growth); };
    showMainAttrs(layer, hero_, {gain(grow.str), gain(grow.intelligence), gain(grow.vit)});
    // One attack is shown: the magic one if his record says Magic, the physical one for any other
    // type.
    const int attack = row_->attackType == EAttackType::Magic ? EAttrType::MagicAttack : EAttrType::PhysicAttack;
    showAttrRow(layer.at("attack"), attack, foramatCurrency(values[attack]));  // to the last digit
    showAttrRow(layer.at("health"), EAttrType::HP, formatMoney(values[EAttrType::HP]));
    showAttrRow(layer.at("speed"), EAttrType::Speed, formatMoney(values[EAttrType::Speed]));

    int number = 0;
    // The number on a skill counts the slots as they are filled, from 1; the skill's own Index is
    // not used.
    fillSlots(layer.at("skillItems"), hero_.SkillList, [&number](Node& slot, const HeroSkillInfo& skill) {
      qnItem(slot).refreshSkill(skill.SkillId, skill.Level, ++number);
      slot.at("facts").visible = false;
    });
  }

  // hero_ is read at the tap, so the window gets the hero of the last refresh.
  Button& btnAttrDetail_ = button("btnAttrDetail", [this] { showHeroAttrDetailWnd(hero_); });
};

class LevelPanel : public HeroPanel {
 public:
  using HeroPanel::HeroPanel;
  int money() const override { return EMoneyType::HeroExp; }

 private:
  // Priced from his present level, so a price must be asked for anew after each rise.
  Award costOf(int levels) const { return coins(money(), mxHeroLevelUpgradeTable.getExp(base().Level, levels)); }
  // The player's own level is the ceiling: at 30, a hero of level 27 has 3 left, and one of level
  // 30 has none.
  int levelsLeft() const { return g_Self->getLevel() - base().Level; }

  void draw() override {
    showLevelOffer(layer, btnTen_, levelsLeft(), 10315, [this](int levels) { return costOf(levels); });
    // The points depend on the grey state of the buttons, so whatever sets it has to run before
    // these two lines. A grey button is not asked for its price.
    btnOne_.at("point").visible = !btnOne_.isGray() && afford({costOf(1)}).holds;
    // With 3 levels left the price of 3 is tested, with 15 left the price of 10.
    btnTen_.at("point").visible = !btnTen_.isGray() && afford({costOf(std::min(levelsLeft(), 10))}).holds;
  }

  // Of ten levels the server gives as many as it can.
  void onUpgrade(int levels) {
    // Means for a single level are enough to ask, even for ten, and the count goes out uncut. The
    // point on the ten button is stricter: it wants the price of the whole run.
    attempt({need(mayRaise(levels, levelsLeft()), 10315), afford({costOf(1)})},
            [&] { GS_Hero_LevelUpgrade_Req(hero_.key(), levels); });
  }

  Button& btnOne_ = button("btnOne", [this] { onUpgrade(1); });
  Button& btnTen_ = button("btnten", [this] { onUpgrade(10); });
};
}  // namespace

HeroPanelPtr createHeroDetailAttrPanel(Node& layer, HeroHost& host) { return std::make_unique<AttrPanel>(layer, host); }
HeroPanelPtr createHeroDetailLevelPanel(Node& layer, HeroHost& host) {
  return std::make_unique<LevelPanel>(layer, host);
}
