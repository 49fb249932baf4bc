// The window in which every battle is watched and steered. It lets the battle's time pass, shows what the battle tells,
// and hands it the player's touches; it decides nothing.
#include <deque>

#include "engine/app.h"
#include "engine/canvas.h"
#include "gamebase/audio_system.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"
#include "gamebase/music_state.h"
#include "gamecore/combat/skill.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/boss_bars.h"
#include "gamelogic/combat/boss_boxes.h"
#include "gamelogic/combat/combat_controls.h"
#include "gamelogic/combat/combat_signs.h"
#include "gamelogic/combat/energy_balls.h"
#include "gamelogic/combat/field/combat_field.h"
#include "gamelogic/combat/field/field_places.h"
#include "gamelogic/combat/hero_card.h"
#include "gamelogic/combat/reaction_ring.h"
#include "gamelogic/combat/round_strip.h"
#include "gamelogic/combat/screens.h"

namespace {
constexpr int kCards = 5;
constexpr float kSlideTime = 0.3f, kFromAbove = 200, kFromBelow = -360;
constexpr int kSpeedLesson = 3;  // the level at which the tutorial points at the speed button: it must be in place
}  // namespace

class mxCombatWnd : public Wnd<mxCombatWnd> {
 public:
  static constexpr WndTraits traits{.layout = "combat", .full = true};

  mxCombatWnd() {
    for (int i = 1; i <= kCards; ++i) heroUIList_.emplace_back(at("card" + numText(i)));
    Node& aboveBars = at("nodeRibbon");
    aboveBars.place().bottom = scene_.place().bottom;
    field_.showRibbonIn(aboveBars);
  }
  ~mxCombatWnd() override {
    if (g_CombatSystem) g_CombatSystem->viewGone(field_);
  }

  // Before the battle is built.
  void refresh() {
    field_.load(g_CombatSystem->combatSceneId);
    g_CombatSystem->view = &field_;
    clear();
  }

  void onFrameUpdate(float dt) override {
    g_CombatSystem->update(dt);
    Battle* const battle = g_CombatSystem->battle();
    if (!battle) return;
    scene_.pace = g_CombatSystem->isPaused() ? 0 : 1;
    takeNews(*battle);
    signs_.update(*battle);
    ring_.update(*battle);
    if (hud_.visible) updateUI(*battle);
  }

  void onBackspace() override {
    if (g_CombatSystem->canPause()) showCombatPause();
  }

  void hideUI() {
    clear();
    field_.hideHeros();
  }

 private:
  // The field hears all that the battle tells; some of it is for the window as well.
  class Field : public CombatField {
   public:
    explicit Field(mxCombatWnd& wnd) : wnd_(wnd) {}

    void begins(const Battle& battle) override {
      CombatField::begins(battle);
      wnd_.news_ = {.battle = true};
    }
    void ends() override {
      CombatField::ends();
      wnd_.clear();
    }
    void combatState(CombatState state) override {
      CombatField::combatState(state);
      if (state == CombatState::Fight) wnd_.signs_.showReadyStartEffect([this] { wnd_.showUI(); });
    }
    void round(int number) override {
      CombatField::round(number);
      wnd_.news_.round = true;
    }
    void wave(ForceType side, int number) override {
      CombatField::wave(side, number);
      (side == ForceType::Left ? wnd_.news_.ownWave : wnd_.news_.enemyWave) = true;
    }
    void ring(const mxHero* target, Ticks runsOut) override {
      CombatField::ring(target, runsOut);
      target ? wnd_.ring_.open(getFocusPos(*target), runsOut) : wnd_.ring_.close();
    }
    void ringGraded(EQTEEval eval) override {
      CombatField::ringGraded(eval);
      wnd_.ring_.showGrade(eval);
    }
    void skillStarted(const mxHero& hero, const Skill& skill) override {
      CombatField::skillStarted(hero, skill);
      if (&skill == hero.bigSkill && skill.source == &skill && !skill.repeating) wnd_.flipCard(hero);
    }
    void energyBall(int number, ForceType, Vec2 at) override { wnd_.balls_.spawn(number, onScreen(at)); }
    void energyBallGathered(int number, double energy) override {
      showEnergyBubble(wnd_.balls_.gather(number), energy);
    }
    void legendFull() override { g_Audio.playSound(AudioDefine::UI_BATTLE_MPFULL); }

   private:
    mxCombatWnd& wnd_;
  };

  // A battle tells of these while it is in the midst of them. They are looked at when its frame is over.
  struct News {
    bool battle = false, ownWave = false, enemyWave = false, round = false;
  };

  void onShow() override {
    setFrameInterval(1.0 / 60);
    g_MusicState.randomCombatMusic();
  }

  void onHide() override {
    for (const char* above : {"qnCombatPauseWnd", "qnCombatFocusWnd", "qnShowNewBossWnd", "qnTipSkillWnd",
                              "qnTechTipWnd", "qnArmsRelationWnd"})
      g_Windows.hide(above);
    clear();
    g_GameStateMachine->setTimeScale(1);
    setFrameInterval(1.0 / 45);
  }

  void takeNews(Battle& battle) {
    const News news = std::exchange(news_, {});
    if (news.battle) {
      controls_.refresh(battle);
      boxes_.refresh(battle);
    }
    if (news.battle || news.ownWave) refreshHeroUIList(battle);
    if (news.battle || news.enemyWave) bossBars_.refresh(battle);
    if (news.battle || news.round) strip_.newRound(battle);
    if (news.battle) loadPictures();
    if (!news.battle && news.enemyWave) signs_.checkForceBossShow(battle);
  }

  // What stands around the field comes when the fight begins. Drawn once before, too faint to be seen, it is loaded
  // then.
  void loadPictures() {
    const bool wasVisible = std::exchange(hud_.visible, true);
    settle();
    hud_.visit(canvas(), {{}, 0.001f});
    canvas().flush();
    hud_.visible = wasVisible;
  }

  void refreshHeroUIList(const Battle& battle) {
    Heroes heroes = battle.left.heros;
    std::erase_if(heroes, [](const mxHero* hero) { return hero->isHelper(); });
    for (size_t i = 0; i < heroUIList_.size(); ++i) heroUIList_[i].refresh(i < heroes.size() ? heroes[i] : nullptr);
  }

  void flipCard(const mxHero& hero) {
    for (mxCombatHeroUI& card : heroUIList_)
      if (card.hero() == &hero) card.flip();
  }

  void updateUI(Battle& battle) {
    for (mxCombatHeroUI& card : heroUIList_) card.update();
    controls_.update(battle);
    bossBars_.update();
    boxes_.update(battle);
    strip_.updateCountdown(battle);
  }

  // Nothing of the last battle may be seen in this one, not even for a frame.
  void showUI() {
    hud_.visible = true;
    updateUI(*g_CombatSystem->battle());
    settle();
    if (!g_Guide->isGuiding()) {
      slideIn(at("layerTop"), kFromAbove);
      slideIn(at("layerBottom"), kFromBelow);
      if (g_Self->getLevel() != kSpeedLesson) slideIn(at("layerFocus"), kFromBelow);
    }
    signs_.checkForceBossShow(*g_CombatSystem->battle());
  }

  static void slideIn(Node& layer, float from) {
    layer.stopActions();
    layer.position.y = from;
    layer.run(moveTo(kSlideTime, {}, easeOut));
  }

  // Leaves the field alone on the screen.
  void clear() {
    hud_.visible = false;
    scene_.pace = 1;
    signs_.clear();
    ring_.hide();
    balls_.clear();
    at("nodeBoxes").removeChildren();
    for (mxCombatHeroUI& card : heroUIList_) card.refresh(nullptr);
  }

  Node &scene_ = placeScene(*this), &hud_ = at("layerUI");
  Field& field_ = scene_.add(make<Field>(*this), -1);
  std::deque<mxCombatHeroUI> heroUIList_;  // from the right to the left, as the heroes stand
  CombatControls controls_{*this};
  RoundStrip strip_{*this};
  CombatSigns signs_{*this};
  ReactionRing ring_{*this};
  EnergyBalls balls_{at("nodeBalls")};
  BossBars bossBars_{at("layerBoss")};
  mxCombatBox boxes_{at("nodeBox"), at("nodeBoxes")};
  News news_;
};

void showCombat() { openWnd<mxCombatWnd>(); }

void hideCombatUI() {
  if (auto* const wnd = findWnd<mxCombatWnd>()) wnd->hideUI();
}
