/*
 * Fills the two pages with what a formation has and the next step open to it: activation, then a
 * level or a grade, and on the other page a try at its active skill. A formation without a
 * FormationDetail counts as not activated. The buttons check the price through attempt and then
 * send a request; no level changes here, so the page has to be filled again to show the result.
 * Their handlers keep the ids, levels and prices of the call that set them.
 */
#include "gamelogic/team/tech_panels.h"

#include "engine/button.h"
#include "gamebase/award.h"
#include "gamebase/count_text.h"
#include "gamebase/markup.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamebase/version.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/formation/tech_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/team/msg_formation.h"
#include "gamelogic/team/screens.h"

namespace {
constexpr EAttrType kAttrs[] = {EAttrType::HP,           EAttrType::Speed,       EAttrType::PhysicAttack,
                                EAttrType::PhysicDefend, EAttrType::MagicAttack, EAttrType::MagicDefend};

void showPassives(Node& row, const FormationRow& formation, const FormationDetail* detail) {
  size_t position = 0;
  fillSlots(row, formation.pasSkill, [&](Node& cell, int skillId) {
    // With 2 passives in detail->PasSkill, the one at position 2, the third, is next. Counted
    // before the check for a missing row, so the position stays in step with pasSkill. Without
    // detail none is next.
    const bool isNext = detail && position++ == detail->PasSkill.size();
    const FormationSkillRow* const skill = mxFormationSkillCsvTable.getRecord(skillId);
    cell.visible = skill != nullptr;
    if (!skill) return;
    const bool isLocked = !g_Self->kFormation->isPassiveActive(formation.id, skillId);
    cell.at<Sprite>("icon").swapPicture(skill->icon);
    cell.at("icon").gray = cell.at("lock").visible = isLocked;
    // Each locked passive shows the lock, but only the next one tells the level that opens it.
    cell.at("unlock").visible = isLocked && isNext;
    cell.at<Label>("lbUnlock").setText(text(10014, skill->unlock));
    cell.at<Button>("btnSkill").onTap([skill] { showTechTipWnd(*skill); });
  });
}

// ---- The next step: each of these shows its section, unless the tables have no price for it ----

Button& showLevelSection(Node& panel, const Award& price, int title, bool withPoint) {
  panel.at("levelSection").visible = true;
  showPrice(panel.at("price"), price);
  auto& button = panel.at<Button>("btnUpgrade");
  button.setTitle(text(title));
  button.at("point").visible = withPoint;
  return button;
}

void offerActivation(Node& panel, int id) {
  // The costs of grade 1 are the price of activation. Without them the section stays hidden, as
  // showUpgradePanel has left it.
  const FormationGradeRow* const grade = mxFormationGradeCsvTable.getRecordByGrade(id, 1);
  if (!grade || grade->costList.empty()) return;
  showLevelSection(panel, grade->costList.front(), 10166, g_Self->kTechHandler->getTechCanActive(id)).onTap([=] {
    attempt({afford(grade->costList)}, [id] { GS_Formation_Activate_Req(id); });
  });
}

void offerLevel(Node& panel, int id, int level) {
  const FormationLevelRow* const next = mxFormationUpgradeCsvTable.getRecord(level + 1);
  if (!next) return;
  const Award price = coins(EMoneyType::FormationExp, next->exp);
  showLevelSection(panel, price, 10167, false).onTap([=] {
    // The formation may not outgrow the player: going from 30 to 31 takes a player of level 31 or
    // more. His level is read at the tap, the formation's when the page was filled.
    attempt({need(level < g_Self->getLevel(), 10315), afford({price})}, [id] { GS_Formation_LevelUpgrade_Req(id, 1); });
  });
}

void offerGrade(Node& panel, int id, int grade) {
  const FormationGradeRow* const next = mxFormationGradeCsvTable.getRecordByGrade(id, grade + 1);
  // No row for the next grade means that there is none to buy, and the section stays hidden.
  if (!next) return;
  panel.at("gradeSection").visible = true;
  showCosts(panel.at("costs"), next->costList);
  panel.at<Button>("btnGrade").onTap([=] {
    attempt({afford(next->costList)}, [id] { GS_Formation_GradeUpgrade_Req(id); });
  });
}

// A gem for each level of the skill. After a try the last one lights up, whether it is new or not.
void showGems(Node& gems, int level, bool afterTry) {
  // At level 3 the gems 1 to 3 are lit and the rest are not; after a try the third gets its
  // one-time animation instead. At level 0 no number matches, so none lights up.
  for (int number = 1; const auto& place : gems.children()) {
    auto& gem = place->at<mxUIAnimation>("gem");
    if (afterTry && number == level)
      gem.playAnimationOnce("animation2", "animation3");
    else
      gem.setAnimation(number <= level ? "animation3" : "animation1", true);
    ++number;
  }
}
}  // namespace

void showUpgradePanel(Node& panel, const FormationRow& formation) {
  const FormationDetail* const detail = g_Self->kFormation->getFormationDetail(formation.id);
  showPassives(panel.at("passives"), formation, detail);
  // Asked for by type alone, not by formation, so these rows don't depend on the one whose page
  // this is.
  fillSlots(panel.at("attrs"), kAttrs, [](Node& row, int type) {
    showAttrRow(row, type, foramatCurrency(g_Self->kFormation->getFormationAttr(type)));
  });

  // The lower of the two limits counts: with a table up to level 100 and players up to 80, the
  // formation is at its top at 80.
  const bool isAtTop =
      detail && detail->Level >= std::min(mxFormationUpgradeCsvTable.getMaxLevel(), g_VersionMgr.getMaxRoleLevel());
  panel.at("lbMax").visible = isAtTop;
  // Both are hidden first, because the offers below only switch their own section on; otherwise
  // one from an earlier call would stay.
  panel.at("levelSection").visible = panel.at("gradeSection").visible = false;
  if (isAtTop) return;
  if (!detail) return offerActivation(panel, formation.id);
  const FormationGradeRow* const grade = mxFormationGradeCsvTable.getRecordByGrade(formation.id, detail->Grade);
  // lvl is where a grade ends. If it is 20, levels are offered up to there, and at 20 the next
  // grade is offered in their place. A missing grade row leads to the level offer.
  if (grade && grade->lvl == detail->Level)
    offerGrade(panel, formation.id, detail->Grade);
  else
    offerLevel(panel, formation.id, detail->Level);
}

void showActSkillPanel(Node& panel, const FormationRow& formation) {
  const FormationDetail* const detail = g_Self->kFormation->getFormationDetail(formation.id);
  if (!detail) return;
  // A copy, which the preview button can keep without holding on to detail.
  const ActSkillInfo skill = detail->ActSkill;
  // exchange clears the flag as it is read, so only the first filling after a try plays the
  // animation.
  showGems(panel.at("gems"), skill.Level, std::exchange(g_FormationFlag, false));

  const FormationActSkillRow* const next = mxFormationActSkillUpgradeTable.getRecord(skill.Level + 1);
  // A next row without costs ends the skill just as a missing row does. This also guards the
  // front() below.
  const bool goesOn = next && !next->costList.empty();
  panel.at("lbMax").visible = !goesOn;
  panel.at("nextLevel").visible = goesOn;
  if (!goesOn) return;

  // Either the chance or the level still needed is shown, never both, and the button works only
  // with the former.
  const bool isAllowed = next->formationLvl <= detail->Level;
  panel.at("lbRate").visible = isAllowed;
  // rate is a fraction of 1: 0.25 stands for 25 percent.
  panel.at<Label>("lbRate").setText(text(11866) + fillText("%s%%", next->rate * 100));
  panel.at("lbGate").visible = !isAllowed;
  panel.at<Label>("lbGate").setText(text(11867, next->formationLvl));
  const Award price = next->costList.front();
  showPrice(panel.at("price"), price);
  auto& btnLevel = panel.at<Button>("btnLevel");
  btnLevel.setEnabled(isAllowed);
  btnLevel.onTap(
      [price, id = formation.id] { attempt({afford({price})}, [id] { GS_Formation_ActSkillLevel_Req(id); }); });
  // Holds formation by reference, so the caller has to pass a row that outlives the button's
  // handler, not a temporary.
  panel.at<Button>("btnPreview").onTap([skill, &formation] { showTechStarWnd(skill, formation); });
}

int actSkillLevel(int formationId, int unlessActivated) {
  const ActSkillInfo* const skill = g_Self->kFormation->getFormationActSkill(formationId);
  // A formation without an active skill gives back the caller's own number, so each caller decides
  // what that case counts as.
  return skill ? skill->Level : unlessActivated;
}

std::string actSkillText(const FormationRow& formation, int level) {
  return removeColorString(mxFormationSkillCsvTable.getSkillLabel(formation.actSkill, level));
}
