// A hero's five skills. A tap raises one by a level; held, the button counts levels up and asks for them all at once.
#include <algorithm>
#include <deque>

#include "engine/lists.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"

namespace {
constexpr int kSkillRows = 5;
constexpr float kHoldBegins = 0.5f;

long long ownedPoints() { return g_Self->kMoneyHandler->count(EMoneyType::SkillExp); }
int pointsFor(int level) { return mxHeroSkillUpgradeTable.getHeroSkillLevelUpNeed(level); }

// One skill with its button. level_ is what the hero has, currLevel_ what the hold has counted up
// to; nothing is spent until the finger lifts.
class SkillRow {
 public:
  SkillRow(Node& node, int index) : node_(node), index_(index) {
    btnAddUp_.on(ControlEvent::Down, [this] { onTouchDown(); });
    // Lifting the finger sends the request, even beside the button; only a cancelled touch takes
    // the count back.
    btnAddUp_.on(ControlEvent::UpInside, [this] { onUpgrade(); });
    btnAddUp_.on(ControlEvent::UpOutside, [this] { onUpgrade(); });
    btnAddUp_.on(ControlEvent::Cancel, [this] {
      endHold();
      aimAt(level_);
    });
  }

  void refresh(const HeroInfo& hero) {
    // Found by the skill's Index, so the order of SkillList does not matter.
    const auto skill = findIn(hero.SkillList, index_, &HeroSkillInfo::Index);
    node_.visible = skill && skill->SkillId > 0;
    if (!node_.visible) return;
    const HeroLevelRow* const heroLevel = mxHeroLevelUpgradeTable.getRecord(hero.HeroBaseInfo.Level);
    heroTid_ = hero.key();
    level_ = skill->Level;
    // The hero's level sets the cap. Without a record it is 0, and the skill cannot rise.
    cap_ = heroLevel ? heroLevel->skillLvl : 0;
    qnItem(node_).refreshSkill(skill->SkillId, level_, index_);
    const HeroSkillRow* const row = mxHeroSkillTable.getRecord(skill->SkillId);
    node_.at<Label>("lbSkillName").setText(row ? row->name.str() : "");
    node_.at("lbNeedLevel").visible = level_ == 0;
    node_.at("spriteMax").visible = level_ > 0 && level_ >= cap_;
    node_.at("nodeCost").visible = mayRise();
    // Also sets a running hold back to the level he really has.
    aimAt(level_);
  }
  bool mayRise() const { return node_.visible && level_ > 0 && level_ < cap_; }

 private:
  void aimAt(int level) {
    currLevel_ = level;
    if (level > 0) qnItem(node_).setItemNumber(fillText("%d/%d", level, cap_));
    // The price of one level, not a sum: at level 5 it is that of level 6, and once a hold has
    // reached 8, that of level 8.
    node_.at<Label>("lbSkillNum").setText(formatMoney(pointsFor(std::max(level, level_ + 1))));
  }

  void onTouchDown() {
    aimAt(level_);
    // After half a second each round takes 0.05 + 0.05 + 0.1 seconds, so about five levels are
    // counted in a second.
    plus_.run(sequence({delay(kHoldBegins), forever(sequence({scaleTo(0.05f, 1.1f), scaleTo(0.05f, 1),
                                                              call([this] { onAddExp(); }), delay(0.1f)}))}));
  }

  void onAddExp() {
    const int next = currLevel_ + 1;
    // Here the points for the whole way from level_ to next are tested. If a check fails the hold
    // ends but currLevel_ stays, so lifting the finger still asks for what was counted.
    const bool isPaid = mxHeroSkillUpgradeTable.getHeroSkillNeedPoint(level_, next) <= ownedPoints();
    if (!attempt({need(next <= cap_, 10301), need(isPaid, 10300)}, [&] { aimAt(next); })) endHold();
  }

  void endHold() {
    plus_.stopActions();
    // The hold may be stopped in mid-pulse, with the plus still enlarged.
    plus_.scale = {1, 1};
  }

  void onUpgrade() {
    endHold();
    // A short tap leaves currLevel_ at level_, and the difference of 0 becomes 1; a hold from 5 to
    // 8 asks for 3. Only the first level's price is tested, as the hold has tested the rest.
    attempt({afford({coins(EMoneyType::SkillExp, pointsFor(level_ + 1))})},
            [this] { GS_Hero_SkillUpgrade_Req(heroTid_, index_, std::max(1, currLevel_ - level_)); });
  }

  Node& node_;
  const int index_;
  Button& btnAddUp_ = node_.at<Button>("btnAddUp");
  Node& plus_ = node_.at("spriteAddUp");
  int heroTid_ = 0, level_ = 0, cap_ = 0;
  int currLevel_ = 0;  // where the hold has got to
};

class SkillPanel : public HeroPanel {
 public:
  SkillPanel(Node& layer, HeroHost& host) : HeroPanel(layer, host) {
    // Counted from 1, to match both the skills' Index and the layout's names, skill1 to skill5.
    for (int index = 1; index <= kSkillRows; ++index) rows_.emplace_back(layer.at("skill" + numText(index)), index);
  }
  int money() const override { return EMoneyType::SkillExp; }

 private:
  void draw() override {
    // The rows come first, for mayRise below reads what they have just stored.
    for (SkillRow& row : rows_) row.refresh(hero_);
    showPrice(layer.at("priceAll"), costOfAll());
    layer.at("priceAll").visible = mayRise();
    btnFast_.setGray(!mayRise());
    btnFast_.at("point").visible = g_Self->kHeroHandler->getHeroCanskillUp(&hero_);
  }

  bool mayRise() const { return std::ranges::any_of(rows_, &SkillRow::mayRise); }
  Award costOfAll() const {
    std::vector<int> levels;
    for (const HeroSkillInfo& skill : hero_.SkillList) levels.push_back(skill.Level);
    return coins(money(), double(mxHeroSkillUpgradeTable.getHeroSkillFastPoint(levels, base().Level, ownedPoints())));
  }

  // A deque, because the rows' callbacks hold their address: growing at the end does not move its
  // elements, as it could in a vector.
  std::deque<SkillRow> rows_;
  Button& btnFast_ = button("btnFast", [this] {
    attempt({need(mayRise(), 10301), afford({costOfAll()})}, [this] { GS_Hero_SkillFastUpgrade_Req(hero_.key()); });
  });
};
}  // namespace

HeroPanelPtr createHeroDetailSkillPanel(Node& layer, HeroHost& host) {
  return std::make_unique<SkillPanel>(layer, host);
}
