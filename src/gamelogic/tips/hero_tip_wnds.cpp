// A hero at a glance, without leaving the screen: as somebody has raised him, or his skills alone.
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/tips/screens.h"

// Draws a hero from a record that the caller supplies. refresh() copies the record first, since
// the skills, equipment, attributes and both buttons all read that copy. Whose hero it is decides
// whether an empty set of equipment is shown and whether the details can be opened. The second
// window needs only a hero's id and shows his skills at a fixed level.
class qnTipHeroWnd : public Wnd<qnTipHeroWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_hero"};

  qnTipHeroWnd() {
    closeOutside(at("panel"));
    head_.setNeedTip(false);
  }

  void refresh(const HeroInfo& hero, bool own, double divisor) {
    hero_ = hero;
    // The reference points into the stored copy, so hero_ must be assigned before it is taken.
    const HeroBaseInfo& base = hero_.HeroBaseInfo;
    head_.refreshHero(base);
    mxHeroHelper::setHeroCaption(at("caption"), base);
    // A fighting value of 0 or less hides the whole line.
    at("fight").visible = base.FV > 0;
    at<Label>("lbFight").setText(foramatCurrency(base.FV));
    showSkills();
    showEquipment(own);
    showAttributes(divisor);
    btnDetail_.visible = own && g_Self->getLevel() >= kDetailLevel;
    // The id must lie above 1000, so 1000 itself gets no introduction and 1001 does, provided that
    // the hero is released.
    btnIntroduce_.visible = base.TemplateId > kLastSoldier && mxHeroTable.isHeroReleased(base.TemplateId);
    // This relies on the two lines above: the frame shows only if at least one button in it does.
    at("buttons").visible = btnDetail_.visible || btnIntroduce_.visible;
  }

 private:
  void showSkills() {
    // Entries without a skill are removed from a copy, so hero_ stays complete for the detail
    // window. Each skill brings its own index, which therefore survives the closing of the gaps.
    std::vector<HeroSkillInfo> skills = hero_.SkillList;
    std::erase_if(skills, [](const HeroSkillInfo& skill) { return skill.SkillId == 0; });
    fillSlots(at("skills"), skills, [](Node& icon, const HeroSkillInfo& skill) {
      qnItem(icon).refreshSkill(skill.SkillId, skill.Level, skill.Index);
    });
  }

  // Of other players' heroes not every record tells what they wear.
  void showEquipment(bool own) {
    at("equipment").visible = own || !hero_.EquipList.empty();
    // The nodes are named after the numbers of the types, so the types from Weapon to Magic must
    // stay consecutive and match the layout.
    for (int type = EEquipType::Weapon; type <= EEquipType::Magic; ++type) {
      qnItem slot(at("slot" + numText(type)));
      // An empty slot shows the picture of its type in gray and offers no tip.
      const auto worn = findIn(hero_.EquipList, type, &WornEquip::EquipType);
      worn ? slot.refreshEquip(worn->Equip)
           : slot.refreshOther("image/qn_equip/equip_type" + numText(type) + ".png", {});
      slot.setNeedTip(worn);
      slot.setGray(!worn);
    }
  }

  void showAttributes(double divisor) {
    using A = EAttrType;
    std::map<int, double> values = mxHeroHelper::getHeroAttributeTable(hero_.AttrList, divisor);
    const HeroRow* const row = mxHeroTable.getRecord(hero_.key());
    // The square brackets add a missing attribute with the value 0, so a line without a value
    // shows zero instead of failing.
    const auto show = [&values](Node& line, int type) { showAttrRow(line, type, foramatCurrency(values[type])); };
    // This must be asked before the first line is drawn: drawing STR would add it to the map, and
    // the test would then be true for any hero.
    at("attributes").visible = values.contains(A::STR);
    fillSlots(at("growth"), std::array{A::STR, A::INT, A::VIT}, show);
    at("details").visible = row != nullptr;
    if (!row) return echoInfo("error hero template id: " + numText(hero_.key()));
    // The first line is the attack that this hero uses, magic or physical; the others follow in
    // the order of the array, one for each slot.
    fillSlots(
        at("details"),
        std::array{row->attackType == EAttackType::Magic ? A::MagicAttack : A::PhysicAttack, A::HP, A::PhysicDefend,
                   A::MagicDefend, A::Violent, A::Tough, A::Hit, A::Dodge, A::PierceDamage, A::Block},
        show);
  }

  static constexpr int kDetailLevel = 6, kLastSoldier = 1000;
  HeroInfo hero_;
  qnItem head_{at("head")};
  Button& btnIntroduce_ = button("btnIntroduce", [this] { showHeroIntroduceWnd(hero_.key()); });
  Button& btnDetail_ = button("btnDetail", [this] {
    hide();
    showHeroDetailWnd(hero_);
  });
};

class qnTipHeroSkillWnd : public Wnd<qnTipHeroSkillWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_heroskill"};

  qnTipHeroSkillWnd() { closeOutside(at("panel")); }

  void refresh(int heroTid) {
    qnItem head(at("head"));
    head.refreshAward({EResourceType::Hero, heroTid});
    // The head gives no tip of its own here, as this window already is one.
    head.setNeedTip(false);
    mxHeroHelper::setAvatarDescPath(at("caption"), heroTid, true);
    // Only the id is known, not a raised hero, so his skills are described as they are at
    // kSkillLevel.
    mxHeroHelper::showHeroSkills(at("skills"), heroTid, kSkillLevel);
  }

 private:
  static constexpr int kSkillLevel = 30;
};

void showTipHeroWnd(const HeroInfo& hero, bool own, double divisor) { openWnd<qnTipHeroWnd>(hero, own, divisor); }
void showTipHeroSkillWnd(int heroTid) { openWnd<qnTipHeroSkillWnd>(heroTid); }
