// Who may be a partner; a hero beside his awakened form; and the awakening itself.
#include "gamebase/audio_system.h"
#include "gamebase/scenery.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/awakening/parts.h"
#include "gamelogic/awakening/screens.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/hero_pick.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/tips/screens.h"

class qnHeroAwakeSelectWnd : public Wnd<qnHeroAwakeSelectWnd, HeroPickWnd> {
 public:
  void refresh(int targetTid, int slot, OnHero chosen) {
    std::vector<const HeroInfo*> heroes;
    // The target himself is left out even when his type fits the slot, or he could be offered as
    // his own partner.
    for (const HeroInfo& hero : g_GameData->HeroList)
      if (const HeroRow* const row = mxHeroTable.getRecord(hero.key());
          row && row->heroType == slot && hero.key() != targetTid && isFree(hero))
        heroes.push_back(&hero);
    // Highest FV first. The sort is stable, so heroes of equal FV keep their order from HeroList.
    std::ranges::stable_sort(heroes, std::ranges::greater{},
                             [](const HeroInfo* hero) { return hero->HeroBaseInfo.FV; });
    offer(heroes, std::move(chosen));
  }

 private:
  // Three ties rule a hero out: he serves a master, has a fashion set, or stands in a formation.
  static bool isFree(const HeroInfo& hero) {
    return hero.FashionAwake.MasterId == 0 && hero.HeroBaseInfo.FashionId == 0 &&
           !g_Self->kFormation->isInFormation(hero.key());
  }
};

class qnHeroAwakeVSWnd : public Wnd<qnHeroAwakeVSWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_awakevs", .keep = ERetainLevel::Lv2, .full = true};

  void refresh(const HeroFashionRow& form, const HeroRow& hero) {
    showCountryScene(at<Scenery>("scenery"), hero.country);
    // The ids are stored in the sides because each later tap runs onSkill again, when the rows
    // given here are no longer at hand.
    up_.skills = {hero.skillId0, hero.skillId1, hero.skillId2, hero.skillId3, hero.skillId4};
    down_.skills = skillsOf(form);
    for (Side* side : {&up_, &down_}) {
      side->figure.refresh(side == &up_ ? hero.avatarId : form.avatarId);
      mxHeroHelper::setAvatarDescPath(side->node, hero.id, true);
      showFormName(side->node, form, side == &down_);
    }
    onSkill(0);
  }

 private:
  // Only the node is given when a Side is made; the figure is then created inside it. The node
  // must therefore stay declared before the figure, as members are initialized in that order.
  struct Side {
    Node& node;
    mxHeroAvatar& figure = node.at("nodeFigure").add(createHeroAvatar());
    FormSkills skills{};
  };

  // The same one on both sides.
  void onSkill(size_t selected) {
    // A tap on either side redraws both, so that the mark and the two descriptions stay on the
    // same slot and can be compared.
    for (const Side* side : {&up_, &down_}) {
      for (size_t slot = 0; slot < side->skills.size(); ++slot) {
        // Slots count from 0 and nodes from 1: slot 0 is drawn in "skill1".
        Node& place = side->node.at(fillText("skill%d", slot + 1));
        // An id of 0 is an empty slot. Its node is hidden and gets no tap handler in this pass.
        place.visible = side->skills[slot] > 0;
        if (!place.visible) continue;
        place.at("pick").visible = slot == selected;
        qnItem(place).refreshSkill(side->skills[slot], 0, 0, true);
        qnItem(place).onTap([this, slot] { onSkill(slot); });
      }
      // The slot tapped on one side may be empty on the other. The lookup can then yield null, and
      // describe hides the text on that side alone.
      describe(side->node.at("about"), mxHeroSkillTable.getRecord(side->skills[selected]));
    }
  }

  static void describe(Node& about, const HeroSkillRow* skill) {
    about.visible = skill != nullptr;
    if (!skill) return;
    const SkillLabel label = mxHeroSkillTable.getSkillLabel(1, *skill);
    about.at<Label>("lbSkill").setText(skill->name);
    about.at<Label>("lbBase").setText(label.base);
    about.at<Label>("lbLevel").setText(label.current);
    showBuffs(about.at("buffs"), skill->buffList, showBuffTipWnd);
  }

  Side up_{at("up")}, down_{at("down")};
};

// The partners circle their hero and he takes his new form; or they leave him, and he is himself again.
class qnShowHeroAwakeWnd : public Wnd<qnShowHeroAwakeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "show_heroawake", .full = true};

  qnShowHeroAwakeWnd() {
    button("btnConfirm", [this] { hide(); });
    for (int slot = 1; slot <= kPartners; ++slot) {
      // Each head is taken out of the layout and made a child of the effect, so that placeHeads
      // can give it a bone's position and scale without converting them.
      heads_.push_back(&effect_.add(at("head" + numText(slot)).detach(), 1));
      heads_.back()->anchor = {0.5f, 0.5f};
    }
  }

  void refresh(Awakening mode, const HeroFashionRow& form, const std::vector<int>& partners) {
    // Steps queued by an earlier refresh must not fire into the new sequence, so this comes before
    // anything is scheduled.
    stopActions();
    // Both modes open with the hero's own look. Only awaken changes it later, to the form's
    // avatar.
    stage_.show(mxHeroTable.getHeroCountry(form.heroTid), form.heroTid);
    stage_.figure().playWinAnimation();
    g_Audio.playSound(kRise);
    showFormName(at("plate"), form, mode == Awakening::Begun);
    at("layerShow").visible = at("btnConfirm").visible = false;
    at("night").visible = true;
    for (size_t slot = 0; slot < heads_.size(); ++slot) {
      // Two partners fill the first two heads and hide the third. Partners beyond the number of
      // heads are ignored.
      heads_[slot]->visible = slot < partners.size();
      if (slot < partners.size()) heads_[slot]->at<Sprite>("face").swapPicture(getPlayerHeadIconPath(partners[slot]));
    }
    mode == Awakening::Begun ? awaken(form) : restore();
  }

  void onFrameUpdate(float) override { placeHeads(); }

 private:
  static constexpr std::string_view kRise = "audio/sound/dw_rise_normal.mp3";

  void play(std::string_view sequence) {
    effect_.visible = true;
    effect_.setAnimation(sequence);
    // Places the heads at once, without waiting for the next onFrameUpdate.
    placeHeads();
  }

  // They fly, grow and shrink with the effect.
  void placeHeads() {
    // The bones count from 1, so heads_[0] follows "renwu1". Without a skeleton nothing moves, and
    // a head whose bone is missing stays where it was.
    for (size_t slot = 0; slot < heads_.size() && effect_.skeleton(); ++slot)
      if (const auto bone = effect_.skeleton()->findBone(fillText("renwu%d", slot + 1))) {
        heads_[slot]->position = bone->position;
        heads_[slot]->scale = bone->scale;
      }
  }

  // Frames run at 30 a second and count from the call, not from the step before: 15 is half a
  // second, 150 is five. Steps queued together thus share one starting point.
  void atFrame(int frame, std::function<void()> then) { after(float(frame) / 30, std::move(then)); }

  void awaken(const HeroFashionRow& form) {
    // The window may have been used before, so the effect is kept out of sight until play shows it
    // at frame 15.
    effect_.visible = false;
    atFrame(15, [this] {
      play("juexing");
      g_Audio.playSound(AudioDefine::UI_NEWHERO);
    });
    atFrame(51, [this] {  // they have become one with him, and the ring bursts
      for (Node* const head : heads_) head->visible = false;
    });
    // The row is held by reference and read about 3.2 seconds later, so callers must pass one that
    // lives that long, such as a table's row, and not a temporary.
    atFrame(95, [this, &form] {
      stage_.show(mxHeroTable.getHeroCountry(form.heroTid), form.avatarId);
      stage_.figure().playAnimationOnce("show", "idle");
      g_Audio.playSound(kRise);
    });
    atFrame(110, [this] {
      effect_.visible = at("night").visible = false;
      at("layerShow").visible = true;
      at<mxUIAnimation>("arrival").setAnimation("animation");
    });
    // The button comes last, so the player can confirm only once the arrival has been shown.
    atFrame(150, [this] { at("btnConfirm").visible = true; });
  }

  // The figure needs no change, since refresh has already put the hero's own look on the stage.
  // The effect goes at frame 70, and the button follows 20 frames later, at three seconds.
  void restore() {
    play("huanyuan");
    atFrame(70, [this] { effect_.visible = false; });
    atFrame(90, [this] { at("btnConfirm").visible = true; });
  }

  HeroStage stage_{at("stage")};
  mxUIAnimation& effect_ = at<mxUIAnimation>("effect");
  std::vector<Node*> heads_;
};

void showHeroAwakeSelectWnd(int heroTid, int slot, std::function<void(int)> chosen) {
  openWnd<qnHeroAwakeSelectWnd>(heroTid, slot, std::move(chosen));
}
void showHeroAwakeVSWnd(int fashionId) {
  const HeroFashionRow* const form = mxHeroFashionTable.getRecord(fashionId);
  // The window takes both rows by reference, so nothing opens when either the form or its hero is
  // unknown.
  if (const HeroRow* const hero = form ? mxHeroTable.getRecord(form->heroTid) : nullptr)
    openWnd<qnHeroAwakeVSWnd>(*form, *hero);
}
void showShowHeroAwakeWnd(Awakening mode, const HeroFashionRow& form, const std::vector<int>& partners) {
  // The row is only tested here; the window looks up by heroTid again for itself.
  if (mxHeroTable.getRecord(form.heroTid)) openWnd<qnShowHeroAwakeWnd>(mode, form, partners);
}
