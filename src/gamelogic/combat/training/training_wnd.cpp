// Any heroes against any others, fought at once on the device: the players' training ground, and its twin for
// developers, which knows every unit and every scene and refuses nothing.
#include <algorithm>

#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "engine/lists.h"
#include "engine/slider.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamebase/version.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_filter.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/combat/training/sparring_board.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/tips/screens.h"

namespace {

// <training_level/>
class LevelPanel {
 public:
  // The slider, both buttons and the constructor go through set(), so the level, the slider and
  // the label stay in step.
  LevelPanel(Node& node, int level, int highest) : node_(node), highest_(highest) {
    // The range begins at 0 but the lowest level is 1: a slider dragged to 0 is put back to 1 by
    // set().
    slider_.setRange(0, float(highest));
    slider_.onChange([this](float value) { set(int(value)); });
    for (const auto& [name, step] : {std::pair{"btnSub", -1}, {"btnAdd", 1}})
      node.at<Button>(name).onTap([this, step = step] { set(level_ + step); });
    set(level);
  }
  // The callbacks hold `this`, so those of a copy would still point at the first panel.
  LevelPanel(const LevelPanel&) = delete;
  int level() const { return level_; }

 private:
  void set(int level) {
    level_ = std::clamp(level, 1, highest_);
    slider_.setValue(float(level_));
    node_.at<Label>("lbLevel").setText(text(10014, level_));
  }

  Node& node_;
  // Found through node_, which must therefore be declared before it.
  Slider& slider_ = node_.at<Slider>("slider");
  const int highest_;
  int level_ = 1;
};

// The awakened forms are units of their own, which come out with the form.
bool isOffered(const HeroRow& hero) {
  if (hero.isReleased()) return true;
  const HeroFashionRow* const form = mxHeroFashionTable.getRecordByAvatarid(hero.avatarId);
  // For ids 201 to 299 the form's preShow decides; a unit whose avatar has no form is not offered.
  return hero.id >= 201 && hero.id <= 299 && form && g_VersionMgr.isReleased(form->preShow);
}

// The unit for a hero as he is dressed: his template when he wears no fashion, else the first
// table row with his avatar. It is 0 when no row has it, the same value that onAutoFormation
// writes for an empty place.
int unitOf(const HeroBaseInfo& hero) {
  if (hero.FashionId == 0) return hero.TemplateId;
  const auto form = findIn(mxHeroTable.records, hero.AvatarId, &HeroRow::avatarId);
  return form ? form->id : 0;
}

// Twins share an introId, even under different ids. Sorting brings them side by side: 7, 3, 7
// becomes 3, 7, 7. Ids without a table row are left out.
bool hasTwins(const LocalTeam& team) {
  std::vector<int> people;
  for (const int heroTid : team)
    if (const HeroRow* hero = mxHeroTable.getRecord(heroTid)) people.push_back(hero->introId);
  std::ranges::sort(people);
  return std::ranges::adjacent_find(people) != people.end();
}
}  // namespace

// What both grounds share: the board, the scene and the hero list. The derived windows choose the
// units and decide what may be fought.
class qnSparringWnd : public mxBaseWnd {
 public:
  SparringBoard board{*this};

 protected:
  using mxBaseWnd::mxBaseWnd;

  void showScene(int sceneId) {
    sceneId_ = sceneId;
    at<Scenery>("scenery").show(sceneryOf(sceneId));
  }

  void fight(const BattleInfo& battle) const {
    // Set before the start, so that the battle begins with the scene now on show.
    g_CombatSystem->plan = {COMBAT_TYPE_LOCALTEST, sceneId_};
    startLocalBattle(battle);
  }

  // `bind` says what a touch on a hero does.
  void fillList(std::vector<const HeroRow*> heroes, std::function<void(Button&, int heroTid)> bind) {
    auto& list = at<ListView>("listHeroes");
    list.fill(std::move(heroes), [bind = std::move(bind)](Node& cell, const HeroRow* hero) {
      HeroFace face = faceOf(*hero);
      face.level.reset();
      face.stars = 0;
      cell.name = "hero" + numText(hero->id);
      Button& touch = showFace(cell, face);
      touch.tapTolerance = MOVE_TEST_DELTA;
      bind(touch, hero->id);
    });
    list.scrollToCell(0);
  }

 private:
  // Hiding lets go of the figures but not of the teams, so the next showing can draw them again.
  void onShow() override { board.redraw(); }
  void onHide() override { board.free(); }

  int sceneId_ = 0;
};

class qnCombatTrainWnd : public Wnd<qnCombatTrainWnd, qnSparringWnd> {
 public:
  static constexpr WndTraits traits{.layout = "combat_train", .full = true};

  qnCombatTrainWnd() {
    showScene(23);
    button("btnFight", [this] { onFight(); });
    button("btnAuto", [this] { onAutoFormation(); });
    button("btnHelp", [] { showRuleWnd(RuleType_Train); });
    button("btnFilter", [this] {
      showHeroFilterWnd(
          filter_, [this](const HeroFilter& chosen) { refreshFilter(chosen); }, true);
    });
  }

  void refresh() {
    at("btnAuto").visible = g_Self->kHeroHandler->getHeroCount() > 0;
    refreshFilter({});
  }

 private:
  void refreshFilter(const HeroFilter& filter) {
    filter_ = filter;
    std::vector<const HeroRow*> heroes;
    for (const HeroRow& hero : mxHeroTable.records)
      if (isOffered(hero) && filter_.passes(hero)) heroes.push_back(&hero);
    // The highest rarity first, then the lower id: rarity 5 with id 30 gives (-5, 30) and comes
    // before rarity 4 with id 10, (-4, 10).
    std::ranges::sort(heroes, {}, [](const HeroRow* hero) { return std::pair(-hero->rarity, hero->id); });
    fillList(std::move(heroes), [this](Button& touch, int heroTid) {
      touch.onTap([this, heroTid] {
        // A long press returns here, so the same touch does not also put the hero on the board.
        if (stage().heldFor() > kLongPress) return showTipHeroSkillWnd(heroTid);
        board.put(heroTid);
      });
    });
  }

  void onAutoFormation() {
    // A copy, since the board gives its teams as const; it is handed back whole below. The right
    // side stays as it was.
    LocalTeams teams = board.teams();
    for (size_t place = 0; place < teams.left.size(); ++place) {
      const HeroInfo* const hero = ownHero(g_Self->kFormation->slots[LocalTeams::cellOf(place)]);
      teams.left[place] = hero ? unitOf(hero->HeroBaseInfo) : 0;
    }
    board.set(teams);
  }

  void onFight() {
    const LocalTeams& teams = board.teams();
    // Both conditions are reckoned before either is judged, and twins are reported first. They are
    // sought within a side, so one hero may stand on both.
    attempt({need(!hasTwins(teams.left) && !hasTwins(teams.right), 11875),
             need(teams.left != LocalTeam{} && teams.right != LocalTeam{}, 10198)},
            [&] { fight(trainingBattle(teams, levelLeft_.level(), levelRight_.level())); });
  }

  LevelPanel levelLeft_{at("levelLeft"), 60, MAX_ROLE_LEVEL}, levelRight_{at("levelRight"), 60, MAX_ROLE_LEVEL};
  HeroFilter filter_;
};

// Fights without attempt(), so twins and empty sides go on to testBattle as they are. One level
// serves both sides.
class qnCombatTestWnd : public Wnd<qnCombatTestWnd, qnSparringWnd> {
 public:
  static constexpr WndTraits traits{.layout = "combat_test", .full = true};

  qnCombatTestWnd() {
    showScene(1);
    button("btnScene", [this] { showScene(toInt(at<EditBox>("edScene").text())); });
    button("btnFight", [this] { fight(testBattle(board.teams(), level_.level())); });
    std::vector<const HeroRow*> units;
    for (const HeroRow& unit : mxHeroTable.records) units.push_back(&unit);
    std::ranges::sort(units, {}, &HeroRow::id);
    fillList(std::move(units),
             [this](Button& touch, int heroTid) { touch.onTap([this, heroTid] { board.put(heroTid); }); });
  }

 private:
  LevelPanel level_{at("level"), 30, 100};
};

// Null leaves the board as it is. The window is returned so that the caller can hang a callback on
// it, as mxTrainingState does.
mxBaseWnd& showCombatTrainWnd(const LocalTeams* teams) {
  auto& wnd = openWnd<qnCombatTrainWnd>();
  if (teams) wnd.board.set(*teams);
  return wnd;
}

void showCombatTestWnd() { openWnd<qnCombatTestWnd>(); }
