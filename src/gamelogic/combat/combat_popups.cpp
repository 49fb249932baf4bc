// The windows over a battle. It stands still as long as one of them is shown.
#include "engine/sprite.h"
#include "gamebase/audio_system.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/combat_scene.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/icons.h"
#include "gamelogic/combat/console_kit.h"
#include "gamelogic/combat/field/camera_shake.h"
#include "gamelogic/combat/field/combat_field.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/team/screens.h"

// ---- Pause: go on, give up, or set the team up anew ----

class qnCombatPauseWnd : public Wnd<qnCombatPauseWnd> {
 public:
  static constexpr WndTraits traits{.layout = "combat_pause", .popIn = true, .stays = true};

  qnCombatPauseWnd() {
    button("btnResume", [this] { hide(); });
    button("btnExit", [] { g_CombatSystem->finish(); });
  }

  void refresh() {
    holdBattleWhileShown(*this);
    btnReplay_.setGray(!mxCameraShake::isEnable());
    // The button is offered only if there is a way back to the setup; its handler calls setUpAgain
    // without checking it.
    btnReplay_.visible = g_CombatSystem->combatData.setUpAgain != nullptr;
  }

 private:
  // The battle is ended before the setup opens. setUpAgain is read after finish, so finish must
  // leave it in place.
  Button& btnReplay_ = button("btnReplay", [] {
    g_CombatSystem->finish();
    g_CombatSystem->combatData.setUpAgain();
  });
};

void showCombatPause() { openWnd<qnCombatPauseWnd>(); }

// ---- Focus fire: whom the player's heroes are to strike first ----

class qnCombatFocusWnd : public Wnd<qnCombatFocusWnd> {
 public:
  static constexpr WndTraits traits{.layout = "combat_focus", .keep = ERetainLevel::Lv2};

  qnCombatFocusWnd() {
    button("btnTouchTest", [this] { hide(); });
    button("btnCancel", [this] { hide(); });
  }

  void refresh() {
    holdBattleWhileShown(*this);
    scene_.pace = realPace();
    const Battle* const battle = g_CombatSystem->battle();
    const auto* const field = dynamic_cast<const CombatField*>(g_CombatSystem->view);
    // Without a battle or a CombatField the list is empty. All targets are then hidden, and field
    // is not touched in the loop.
    const Heroes enemies = battle && field ? battle->right.heros : Heroes{};
    // Buttons follow the order of the list, not the slots: the first enemy gets btnTouchs1
    // whatever his slot. Dead enemies and places beyond the list are hidden.
    for (size_t i = 0; i < kTargets; ++i) {
      auto& target = scene_.at<Button>("btnTouchs" + numText(int(i) + 1));
      target.visible = i < enemies.size() && !enemies[i]->isDie();
      if (!target.visible) continue;
      const mxHero& enemy = *enemies[i];
      target.position = field->getFocusPos(enemy);  // one who is on his way to a blow is not where he fights from
      // Set anew at each refresh, because a button may stand for another enemy than before. The
      // slot is captured by value, so the touch does not depend on the hero still being there.
      target.onTap([this, slot = enemy.slot()] { onTouch(slot); });
    }
  }

 private:
  static constexpr size_t kTargets = 9;

  void onTouch(int slot) {
    // The battle may have ended since the window opened, so it is looked up again; the window
    // closes either way.
    if (Battle* const battle = g_CombatSystem->battle()) battle->touch(TouchKind::Focus, slot);
    hide();
  }

  Node& scene_ = placeScene(*this);
};

void showCombatFocus() { openWnd<qnCombatFocusWnd>(); }

// ---- A new boss shows himself and his big skill ----

class qnShowNewBossWnd : public Wnd<qnShowNewBossWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_newboss", .keep = ERetainLevel::Lv2, .full = true};

  qnShowNewBossWnd() {
    button("btnTouchTest", [this] { hide(); });
  }

  void refresh(int heroTid) {
    const HeroRow* const boss = mxHeroTable.getRecord(heroTid);
    // An unknown hero closes the window before the battle is held for it.
    if (!boss) return hide();
    holdBattleWhileShown(*this);
    // Country 2 gets scene 102.
    scene_.load(kCountryScenes + boss->country);
    heroAvatar_.refresh(boss->avatarId);
    heroAvatar_.playWinAnimation();
    at<mxUIAnimation>("effect").setAnimation("animation");
    g_Audio.playSound("audio/sound/dw_rise_normal.mp3");
    mxHeroHelper::setAvatarDescPath(at("caption"), heroTid, true);
    showSkill(mxHeroSkillTable.getRecord(boss->skillId1));
    // Caption and skill start invisible and fade in over about 0.27 seconds. Stopping their
    // actions first keeps a fade from an earlier boss from running alongside.
    for (Node* words : {&at("spriteDesc"), &at("nodeBottom")}) {
      words->stopActions();
      words->opacity = 0;
      words->run(fadeTo(8 / 30.f, 1));
    }
  }

 private:
  static constexpr int kCountryScenes = 100;

  // Without a skill record the whole bottom part is hidden, so the texts of an earlier boss don't
  // show.
  void showSkill(const HeroSkillRow* skill) {
    at("nodeBottom").visible = skill != nullptr;
    if (!skill) return;
    at<Sprite>("spriteSkill").swapPicture(getSkillIconPath(skill->id));
    at<Label>("lbSkill").setText(skill->name);
    at<Label>("lbSkillDesc").setText(skill->descBase);
  }

  // The battle may run faster than he should move.
  void onShow() override {
    // The speed is remembered here and given back in onHide, which leaves 1 behind, so an old
    // speed can't be restored twice.
    lastTimeScale_ = g_GameStateMachine->getTimeScale();
    g_GameStateMachine->setTimeScale(1);
  }
  void onHide() override { g_GameStateMachine->setTimeScale(std::exchange(lastTimeScale_, 1)); }

  mxCombatScene& scene_ = mxCombatScene::create(placeScene(*this));
  mxHeroAvatar& heroAvatar_ = at("nodeAvatar").add(createHeroAvatar());
  float lastTimeScale_ = 1;
};

void showNewBossWnd(int heroTid) { openWnd<qnShowNewBossWnd>(heroTid); }
