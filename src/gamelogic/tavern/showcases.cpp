// New heroes and rare equipment are shown off, wherever they came from.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_scene.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/equip_reveal.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/tip_talk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/settings/screens.h"

namespace {
using Handler = std::function<void()>;

// A window that others wait for. Opened again before it has closed, it keeps them all waiting.
class Showcase : public mxBaseWnd {
 protected:
  using mxBaseWnd::mxBaseWnd;

  void followedBy(Handler then) {
    if (then) waiting_.push_back(std::move(then));
  }
  void finish() {
    const auto waiting = std::move(waiting_);
    hide();
    onFinished();
    for (const Handler& then : waiting) then();
  }
  virtual void onFinished() {}
  virtual void forget() {}  // what has not been shown yet

 private:
  void onHide() override {
    waiting_.clear();
    forget();
    stopActions();
  }

  std::vector<Handler> waiting_;
};

// Shows things one at a time, the next at a touch. Those that come meanwhile queue up behind them.
template <class Thing>
class Parade : public Showcase {
 public:
  void onBackspace() override { showNext(); }

 protected:
  Parade(std::string name, const WndTraits& traits) : Showcase(std::move(name), traits) {
    button("btnTouchTest", [this] { showNext(); });
  }
  void join(const std::vector<Thing>& more, Handler then) {
    followedBy(std::move(then));
    const bool areFirst = things_.empty();
    append(things_, more);
    if (areFirst) showNext();
  }
  void showNext() {
    if (next_ >= things_.size()) return finish();
    stage().announce(Arrival::Window);  // who touches twice would not see it
    present(Thing(things_[next_++]));
  }
  virtual void present(const Thing& thing) = 0;

 private:
  void forget() override {
    things_.clear();
    next_ = 0;
  }

  std::vector<Thing> things_;
  size_t next_ = 0;
};

void fadeIn(Node& node, float wait, float seconds) {
  node.stopActions();
  node.opacity = 0;
  node.run(sequence({delay(wait), fadeTo(seconds, 1)}));
}

// A player who has just got a great hero may like to rate the game; he is asked three times at most.
void askForRating() {
  constexpr int stores[] = {EChannelType::huawei, EChannelType::googleplay, EChannelType::iOS};
  if (!contains(stores, g_Login->channel)) return;
  const bool isPleased =
      std::exchange(g_Self->kForceHandler->targetAwardSun, false) ||
      (g_GameData->RoleBaseInfo->Level >= 50 && std::exchange(g_Self->kBoxHandler->boxAwardSSR, false));
  const std::string asked = getConfigValue("first_appcomment");
  if (isPleased && asked != "false" && toInt(asked) < 3) showAppCommentWnd();
}
}  // namespace

// ---- Heroes, one at a time, each on the stage of his country ----

class qnBarGetHeroCardWnd : public Wnd<qnBarGetHeroCardWnd, Parade<Award>> {
 public:
  static constexpr WndTraits traits{.layout = "bar_herocard", .full = true};

  void refresh(const std::vector<Award>& heroes, Handler then) { join(heroes, std::move(then)); }

 private:
  static constexpr int kCountryScenes = 100;

  void present(const Award& award) override {
    const HeroRow* const hero = mxHeroTable.getRecord(award.id);
    if (!hero) return showNext();
    for (const char* part : {"again", "fragments"}) at(part).visible = award.bHave;
    at("joins").visible = !award.bHave;
    at<Label>("lbFragments").setText("×" + numText(fragmentsFor(award).count));
    refreshDetail(*hero, !award.bHave);
  }

  void refreshDetail(const HeroRow& hero, bool isNew) {
    at<Scenery>("scenery").show(sceneryOf(kCountryScenes + hero.country));
    avatar_.refresh(hero.avatarId);
    avatar_.playWinAnimation();
    at<mxUIAnimation>("effect").setAnimation("animation");
    mxHeroHelper::setAvatarDescPath(at("caption"), hero.id, true);
    at("new").visible = isNew;
    showRarity(std::min<int>(hero.rarity, ERarityType::SSR));
    mxHeroHelper::showHeroSkills(at("skills"), hero.id, 0);
    for (const auto& skill : at("skills").children()) qnItem(*skill).setNeedTip(false);
    g_Audio.stopAllSound();
    g_Audio.playSound("audio/sound/dw_rise_normal.mp3");
    fadeIn(at("words"), 0, 8 / 30.f);
    // The one before him falls silent.
    stopActions();
    Node& mouth = at("nodeTalk");
    mouth.removeChildren();
    if (isNew)
      after(1, [&mouth, id = hero.id] { createTipTalk(mouth, mouth, {50, 0}).refresh(id, ETalkType::Introduce); });
  }

  // The rarer he is, the more light he gets.
  void showRarity(int rarity) {
    const bool isGreat = rarity == ERarityType::SSR;
    at<Label>("lbRarity").setText(text(11398 + ERarityType::SSR - rarity));
    at<Label>("lbRarity").setFill(getItemColor(rarity + 2));
    at("aura").visible = rarity >= ERarityType::SR;
    at<Sprite>("aura").swapPicture(isGreat ? "kit/fx/img/glow_gold" : "kit/fx/img/glow_violet");
    at("rays").visible = at("confetti").visible = isGreat;
  }

  void onFinished() override {
    askForRating();
    g_MainScene->refreshCityHero();
  }

  mxHeroAvatar& avatar_ = at("nodeAvatar").add(createHeroAvatar());
};

// ---- The fragments that came in place of heroes whom the player has ----

class qnBarGetNewHeroWnd : public Wnd<qnBarGetNewHeroWnd, Showcase> {
 public:
  static constexpr WndTraits traits{.layout = "bar_heronew", .popIn = true};

  qnBarGetNewHeroWnd() {
    for (const char* name : {"btnSure", "btnClose"}) button(name, [this] { finish(); });
  }

  void refresh(const std::vector<Award>& heroes, Handler then) {
    followedBy(std::move(then));
    std::vector<Award> fragments;
    for (const Award& hero : heroes)
      if (mxHeroTable.getRecord(hero.id)) fragments.push_back(fragmentsFor({EResourceType::Hero, hero.id, 1}));
    // Of more than two rows, half a row shows that there are more.
    constexpr float rowHeight = 124;
    list_.place().height = 12 + rowHeight * std::min(2.5f, float((fragments.size() + 4) / 5));
    list_.place().changed();
    list_.fill(fragments, [](Node& cell, const Award& award) { qnItem(cell).refreshAward(award); });
    list_.scrollToCell(0);
  }
  void onBackspace() override { finish(); }

 private:
  ListView& list_ = at<ListView>("list");
};

// ---- Equipment, piece by piece: first its shadow, then itself ----

class qnShowNewEquipWnd : public Wnd<qnShowNewEquipWnd, Parade<int>> {
 public:
  static constexpr WndTraits traits{.layout = "show_newequip", .keep = ERetainLevel::Lv2, .full = true};

  void refresh(const std::vector<int>& equipTids, Handler then) {
    if (!g_Windows.isShown("qnDecompose_hero")) return join(equipTids, std::move(then));
    followedBy(std::move(then));  // what smelting gives back is nothing new
    finish();
  }

 private:
  void present(const int& equipTid) override {
    revealEquipment(*this, equipTid, mxEquipTable.getEquipQuality(equipTid));
  }
};

void showBarGetHeroCardWnd(const std::vector<Award>& heroes, Handler then) {
  openWnd<qnBarGetHeroCardWnd>(heroes, std::move(then));
}
void showBarGetNewHeroWnd(const std::vector<Award>& heroes, Handler then) {
  openWnd<qnBarGetNewHeroWnd>(heroes, std::move(then));
}
void showNewEquipWnd(const std::vector<int>& equipTids, Handler then) {
  openWnd<qnShowNewEquipWnd>(equipTids, std::move(then));
}
