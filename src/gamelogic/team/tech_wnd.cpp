// The formations, one at a time: the player activates them, raises them and their skill, and takes one into battle.
#include "gamebase/audio_system.h"
#include "gamebase/bubble.h"
#include "gamebase/slots.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat_scene.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/formation/tech_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/team/msg_formation.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/team/tech_panels.h"

namespace {
// The numbers follow the order of the names given to initTab: Upgrade is 1 and "tabUpgrade",
// ActSkill is 2 and "tabActSkill". Both have to change together.
enum ETechTab { Upgrade = 1, ActSkill };
// Formation 3, for example, takes landscape 113.
constexpr int kSceneBase = 110;  // with a formation's id: its landscape
// bopen() keeps the skill tab shut until this moment has passed.
constexpr double kActSkillBegins = 1'696'644'000;

int battleFormation() { return g_GameData->BattleLayout->FormationId; }
}  // namespace

class qnTechWnd : public Wnd<qnTechWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tech", .full = true};

  qnTechWnd() {
    initTab({"tabUpgrade", "tabActSkill"}, {"pageUpgrade", "pageActSkill"});
    // record_ is read at the time of the tap, so the request is for the formation then on show.
    button("btnUse", [this] { GS_Formation_SetFormation_Req(record_->id); });
    button("btnMiji", [] { execLink("miji"); });
    // The handler dereferences record_, so refresh() must have set it first. Passing the same
    // record redraws the state without building the stage again.
    whileShown({Event_Update_Formation, Event_Update_Data}, [this] { refreshUpdate(*record_); });
  }

  void refresh() {
    at("tabs").visible = !mxFunHelper.isLockNoTip(EFuncType::FormationSkill);
    const FormationRow* const inUse = mxFormationCsvTable.getRecord(battleFormation());
    // A battle formation without a row falls back to the first one, which needs a table with at
    // least one record.
    refreshUpdate(inUse ? *inUse : mxFormationCsvTable.records.front());
  }

 private:
  // The one way to change or redraw the formation on show. The record must be a row of the table,
  // since its address is kept and compared.
  void refreshUpdate(const FormationRow& record) {
    // std::exchange stores the new record and returns the old one, so the stage is built only when
    // they differ. Data updates therefore do not throw the figure back to its idle animation.
    if (std::exchange(record_, &record) != &record) showStage();
    // This is null for a formation the player has no details of; the level is then blank, and
    // neither the use button nor the skill page is offered.
    const FormationDetail* const detail = g_Self->kFormation->getFormationDetail(record.id);
    at("btnUse").visible = detail && record.id != battleFormation();
    at<Label>("lbLevel").setText(detail ? text(10014, detail->Level) : "");
    at<Label>("lbSkill").setText(actSkillText(record, actSkillLevel(record.id, 1)));
    fillSlots(at("formations"), mxFormationCsvTable.records,
              [this](Node& cell, const FormationRow& formation) { showCell(cell, formation); });

    const bool hasSkillTab = detail && !mxFunHelper.isLockNoTip(EFuncType::FormationSkill);
    tabButton(ActSkill).setGray(!hasSkillTab);
    // With the skill tab available, the current page is redrawn in place. Otherwise the player is
    // moved to the upgrade page, as when he goes from an active formation's skill to a formation
    // that he has not activated.
    hasSkillTab ? doSelectTab() : selectTab(Upgrade);
    refreshNotify();
    if (detail) celebrate(detail->ActSkill);
  }

  void showStage() {
    at<Scenery>("scenery").show(sceneryOf(kSceneBase + record_->id));
    at<Sprite>("emblem").swapPicture(record_->icon);
    at<Label>("lbFormation").setText(record_->name);
    at<Label>("lbType").setText(record_->descShort);
    if (figure_.refreshBone(record_->path)) figure_.setAnimation("idle", true);
  }

  void showCell(Node& cell, const FormationRow& formation) {
    // Comparing addresses is enough, because both refer to rows of the same table.
    const bool isShown = &formation == record_;
    auto& icon = cell.at<Sprite>("icon");
    icon.swapPicture(formation.icon);
    icon.scale = isShown ? Vec2{1.15f, 1.15f} : Vec2{1, 1};
    icon.gray = cell.at("lock").visible = !g_Self->kFormation->isTechOpen(formation.id);
    cell.at("pick").visible = isShown;
    cell.at("inUse").visible = formation.id == battleFormation();
    // Despite its name, getHeroNotify is asked with a formation's id here.
    cell.at("point").visible = g_Self->kTechHandler->getHeroNotify(formation.id);
    cell.at<Label>("lbName").setText(formation.name);
    // The row is captured by reference: it belongs to the table and not to the cell.
    cell.at<Button>("btnCell").onTap([this, &formation] { refreshUpdate(formation); });
  }

  // Once, when a try has raised the skill of this very formation.
  void celebrate(const ActSkillInfo& skill) {
    mxFormationHandler& tried = *g_Self->kFormation;
    // With a last level of 4, the skill passes at 5. A negative last level means that no try is
    // waiting, and needs its own test: -1 + 1 would match a skill of level 0.
    if (tried.lastFormationId != record_->id || tried.lastLevel < 0 || skill.Level != tried.lastLevel + 1) return;
    // Taking over the new level ends the celebration: at the next refresh 5 is compared with 6 and
    // nothing opens.
    tried.lastLevel = skill.Level;
    showShowTechStarWnd(skill, *record_);
  }

  void refreshNotify() {
    const mxTechHandler& tech = *g_Self->kTechHandler;
    at("tabUpgrade/point").visible = tech.getTechCanUpgrade(record_->id) || tech.getTechCanActive(record_->id);
    at("tabActSkill/point").visible = tech.getTechCanActSkill(record_->id);
    at("btnMiji/point").visible = g_Self->kTaskHandler->hasMijiNotify();
  }

  // Decides whether a tab may open. Upgrade always may; the skill tab needs its time to have come,
  // the function to be unlocked and this formation to be open.
  bool bopen(int tab) override {
    if (tab == Upgrade) return true;
    const double left = timeUntil(kActSkillBegins);
    return attempt({need(left <= 0, text(10160) + TimeMainBtn(left)), unlocked(EFuncType::FormationSkill),
                    need(g_Self->kFormation->isTechOpen(record_->id), 10015)});
  }

  // Draws the page of the current tab, on a change of tab as well as from refreshUpdate(). Before
  // the first refresh there is no record and nothing to draw.
  void doSelectTab() override {
    if (!record_) return;
    if (currTab() == ActSkill) return showActSkillPanel(at("pageActSkill"), *record_);
    showUpgradePanel(at("pageUpgrade"), *record_);
    // Reading the flag also clears it, so one upgrade gives one sound and one animation. The skill
    // page returns earlier and leaves the flag set until the upgrade page is drawn.
    if (!std::exchange(g_TechUpgradeFlag, false)) return;
    g_Audio.playSound(AudioDefine::UI_TECH_UPGRADE);
    figure_.playAnimationOnce("leveup", "idle");
  }

  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Tech, NEWTAG_STATE_OPENED); }
  void onRestoreRender() override {
    // Only the points are brought up to date here; the page itself stays as it was drawn.
    if (record_) refreshNotify();
  }

  // A row of the formation table, not owned, and null until the first refresh.
  const FormationRow* record_ = nullptr;
  mxUIAnimation& figure_ = at<mxUIAnimation>("figure");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::FormationExp}};
};

void showTechWnd() { openWnd<qnTechWnd>(); }
