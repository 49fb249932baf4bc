// Small windows about formations: choosing one, what a skill does now and at its next level, and a new one won.
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/rich_label.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/team/msg_formation.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/team/tech_panels.h"

namespace {
// All formations, of which one is in use and one selected.
class FormationPicker : public mxBaseWnd {
 protected:
  // Both windows share this wiring. The button hands the current selection to the subclass's
  // onChange(). An update of the formations runs select() again with the same selection, which
  // redraws the locks and decides anew whether the button shows.
  FormationPicker(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
    closeOutside(at("panel"));
    button("btnChange", [this] { onChange(selected_); });
    whileShown({Event_Update_Formation}, [this] { select(selected_); });
  }
  // The subclasses answer from different places: one from the player's battle layout, the other
  // from the number its caller gave. select() asks on each run, so the answer must be up to date
  // before select() is called.
  virtual int inUse() const = 0;
  virtual void onChange(int formationId) = 0;

  // selected_ is stored before the cells are filled, because showCell() reads it to choose the
  // ground of each row.
  void select(int formationId) {
    selected_ = formationId;
    fillSlots(at("formations"), mxFormationCsvTable.records,
              [this](Node& cell, const FormationRow& formation) { showCell(cell.at<Button>("btnCell"), formation); });
    // The button shows only where a change would mean something: with 3 in use, selecting 3 hides
    // it, and selecting 5 shows it if 5 is open.
    at("btnChange").visible = selected_ != inUse() && g_Self->kFormation->isTechOpen(selected_);
  }

 private:
  void showCell(Button& cell, const FormationRow& formation) {
    const bool isOpen = g_Self->kFormation->isTechOpen(formation.id);
    cell.setGround(rowGround(false, formation.id == selected_));
    // One condition drives both marks, so a cell is gray exactly when its lock is visible.
    cell.gray = cell.at("lock").visible = !isOpen;
    cell.at<Sprite>("icon").swapPicture(formation.icon);
    cell.at<Label>("lbName").setText(formation.name);
    cell.at<Label>("lbType").setText(formation.descShort);
    cell.at<Label>("lbDesc").setText(actSkillText(formation, actSkillLevel(formation.id, 0)));
    // isOpen is the state at the time of filling; a formation opened later becomes selectable when
    // the update event refills the cells. A tap on a closed one gives a bubble and leaves the
    // selection as it was.
    cell.onTap([this, isOpen, id = formation.id] { isOpen ? select(id) : g_Bubble.bubbleInfo(text(10015)); });
  }

  int selected_ = 0;
};
}  // namespace

class qnTechChangeWnd : public Wnd<qnTechChangeWnd, FormationPicker> {
 public:
  static constexpr WndTraits traits{.layout = "tech_change", .keep = ERetainLevel::Lv2};
  // Each opening starts from the formation in use and drops an earlier selection, so the change
  // button is hidden at first.
  void refresh() { select(inUse()); }

 private:
  int inUse() const override { return g_GameData->BattleLayout->FormationId; }
  // This only sends the request and leaves the window open. The button goes once an update event
  // arrives and inUse() answers with the selected id.
  void onChange(int formationId) override { GS_Formation_SetFormation_Req(formationId); }
};

class qnMultEditTechChangeWnd : public Wnd<qnMultEditTechChangeWnd, FormationPicker> {
 public:
  static constexpr WndTraits traits{.layout = "tech_change", .keep = ERetainLevel::Lv2};

  // Nothing is sent to the server from this window: the choice goes to the caller's function, and
  // the formation in use is whatever the caller says it is.
  void refresh(int formationId, std::function<void(int)> onChange) {
    onChange_ = std::move(onChange);
    // The assignment inside the argument is done before select() runs. Otherwise select() would
    // compare with the formation of an earlier opening.
    select(inUse_ = formationId);
  }

 private:
  int inUse() const override { return inUse_; }
  void onChange(int formationId) override {
    // An empty std::function would throw here, so the caller has to pass one that can be called.
    onChange_(formationId);
    hide();
  }

  int inUse_ = 0;
  std::function<void(int)> onChange_;
};

class qnTechStarWnd : public Wnd<qnTechStarWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tech_star", .keep = ERetainLevel::Lv2};

  void refresh(const ActSkillInfo& skill, const FormationRow& formation) {
    // The level is raised by the last use in the body, so the two cards differ by one: a skill of
    // level 3 puts 3 on "before" and 4 on "after". A new line that reads the level must stand
    // above that increment.
    for (int level = skill.Level; const char* card : {"before", "after"}) {
      at(card).at<Label>("lbStar").setText(text(10187, level));
      at(card).at<Label>("lbSkill").setText(actSkillText(formation, level++));
    }
    at<mxUIAnimation>("effectBg").setAnimation("animation");
  }
};

class qnTechTipWnd : public Wnd<qnTechTipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tech_skill_tip", .keep = ERetainLevel::Lv2};
  qnTechTipWnd() { closeOutside(at("panel")); }

  void refresh(const FormationSkillRow& skill) {
    // The caller hands over a skill alone, so its formation is looked up first and the level is
    // then asked for that formation.
    const int level = actSkillLevel(mxFormationCsvTable.getFormationId(skill.id), 1);
    at<Sprite>("icon").swapPicture(skill.icon);
    at<Label>("lbName").setText(skill.name);
    // There are two labels only: whatever is not Active takes the second.
    at<Label>("lbType").setText(text(skill.type == ESkillType::Active ? 10182 : 10183));
    at<RichLabel>("lbDesc").setRichString(mxFormationSkillCsvTable.getSkillLabel(skill.id, level));
  }
};

class qnShowNewTechWnd : public Wnd<qnShowNewTechWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_newtech", .keep = ERetainLevel::Lv2};

  void refresh(int formationId) {
    const auto* const formation = mxFormationCsvTable.getRecord(formationId);
    // An id without a record closes the window before any node is touched.
    if (!formation) return hide();
    at<Sprite>("spriteTech").swapPicture(formation->icon);
    at<Label>("spriteTechName").setText(formation->name);
    effect_.playAnimationOnce("enter", "loop");
    // onFinish() hides these parts, so a window that is shown again has to bring them back before
    // they are animated.
    for (Node* part : parts_) part->visible = true;
    setShowNodesAnim(parts_, 0.05f);
  }

 private:
  // The touch button is itself one of the parts, so it disappears with the rest on the first tap.
  void onFinish() {
    for (Node* part : parts_) part->visible = false;
    effect_.setAnimation("exit");
    // The float keeps the division from being done in integers: 20.f / 30 is about 0.67 seconds,
    // where 20 / 30 would be 0 and leave the exit animation no time.
    after(20.f / 30, [this] { hide(); });
  }
  // Running actions are stopped whichever way the window is hidden, so that nothing begun in one
  // showing carries on into the next.
  void onHide() override { stopActions(); }

  mxUIAnimation& effect_ = at<mxUIAnimation>("effectBg");
  // The pointers refer to nodes of the layout and own nothing. Building the list also binds the
  // tap that ends the show.
  const std::vector<Node*> parts_{&at("spriteTitle"), &at("spriteTech"), &at("spriteTechName"),
                                  &button("btnTouchTest", [this] { onFinish(); })};
};

void showTechChangeWnd() { openWnd<qnTechChangeWnd>(); }
void showMultEditTechChangeWnd(int formationId, std::function<void(int)> onChange) {
  openWnd<qnMultEditTechChangeWnd>(formationId, std::move(onChange));
}
void showTechStarWnd(const ActSkillInfo& skill, const FormationRow& formation) {
  openWnd<qnTechStarWnd>(skill, formation);
}
void showTechTipWnd(const FormationSkillRow& skill) { openWnd<qnTechTipWnd>(skill); }
void showNewTechWnd(int formationId) { openWnd<qnShowNewTechWnd>(formationId); }
