// Every window is opened once in Chinese, English and French, and proofread. Each area has a
// tests/tour/tour_*_test.cpp:
//
//   TEST_F(Tour, Arena) {
//     visit({{"qnArenaWnd", [] { showArenaWnd(); }},
//            {"qnArenaWnd records", [this] { showArenaWnd(); tap("tab2"); }},    // a second look at it
//            {"qnArenaRankUpWnd", [] { showArenaRankUp(); }, {.seconds = 3}}});
//   }
//
// The player is the veteran, and all of tests/support/in_game.h is at hand. A stop fails when its window doesn't come,
// when a text in it is cut off, leaves its box, shows a key or is not translated, and when anything warns in the log: a
// missing control, picture, figure, sound or table row. The French stops are made on the lowest screen that the game
// fills: what a finger reaches on a higher one must not lie beyond its edge or under something else there.
//
// `SHOTS=1 build/tour_arena_test` leaves build/shots/tour/qnArenaWnd.en.png and so on; `SHOTS=Rank` only of the stops
// with that in their name, and leaves the others out.
#pragma once
#include <cstdlib>
#include <map>
#include <set>

#include "drive/proofreader.h"
#include "engine/button.h"
#include "engine/geometry.h"
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "engine/scroll_view.h"
#include "evening.h"
#include "gamebase/screen_fit.h"
#include "gamecore/main_scene.h"
#include "gamelogic/main/screens.h"
#include "in_game.h"
#include "look_up_guard.h"
#include "practice/calendar.h"
#include "practice/world.h"

// In place of what would happen with the player's choice.
inline constexpr auto kIgnored = [](const auto&...) {};

class Tour : public InGame {
 public:
  struct How {
    double seconds = 0.5;                // from its opening until it stands
    std::vector<std::string> excused{};  // faults with one of these in their line are meant: "中文", "is cut off"
    std::vector<std::string> passing{};  // the same of what comes and goes: there may be none at that moment
  };
  struct Stop {
    std::string name;  // the window's class, and after a blank what else tells the stop
    std::function<void()> open;
    How how{};
  };
  // Takes the proofreader's place, in one language: the benchmark times the same windows, tests/roam_tour.cpp sets out
  // from them.
  inline static void (*stopwatch)(Driver& driver, const Stop& stop, const std::string& window) = nullptr;

 protected:
  explicit Tour(const std::string& playerFile = kVeteran, const mxVersionMgr& content = mxVersionMgr())
      : InGame(content) {
    enter(playerFile);
  }

  void visit(const std::vector<Stop>& stops) {
    if (stopwatch) {
      for (const Stop& stop : stops) {
        backToMain();
        stopwatch(driver, stop, windowOf(stop));
      }
      return;
    }
    const char* const shots = std::getenv("SHOTS");
    for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
      setLanguageConfig(language);
      for (Account& account : driver.world().accounts.all) account.language = int(language);
      createLayout();
      if (language == ELanguageType::fr) g_Layout = mxLayout({720, 1280});
      g_Windows.freeAllExistWin();
      for (const Stop& stop : stops)
        if (!shots || shots == std::string("1") || stop.name.find(shots) != stop.name.npos) look(stop, shots);
    }
    createLayout();
    g_Windows.freeAllExistWin();
    if (shots) return;
    std::ranges::for_each(stops, [this](const Stop& stop) { expectNoIdleExcuse(stop); });
    if (std::getenv("BY_DAY")) return;  // what windows say at night, the sanitizers need not hear
    for (const Stop& stop : stops)
      if (g_MainScene->isRunning()) leaveOpenOverMidnight(stop);  // some are shown at the gate, and some lead there
  }

 private:
  static bool isLowScreen() { return g_Layout.FRAME_HEIGHT < mxLayout::DESIGN_HEIGHT; }
  std::vector<std::string> lostOnLowScreen(const Stop& stop) {
    std::vector<std::string> lost = outOfReach(*g_Windows.top());
    std::set<std::string>& always = outOfReach_[stop.name];
    const auto control = [](const std::string& line) { return line.substr(0, line.find(" lies ")); };
    if (!isLowScreen()) std::ranges::transform(std::exchange(lost, {}), std::inserter(always, always.end()), control);
    std::erase_if(lost, [&](const std::string& line) { return always.contains(control(line)); });
    // What only covers the screen must not count as something that needs so much room.
    const WndTraits& traits = g_Windows.top()->wndTraits();
    const Node* const layout = traits.layout ? g_Windows.top()->find(traits.layout) : nullptr;
    if (layout && layout->scale.y < 0.8f * g_Layout.SCALE_Y) lost.push_back("drawn far too small");
    return lost;
  }
  std::map<std::string, std::set<std::string>> outOfReach_;  // of each stop, on a screen of the usual height

  // Where the player has scrolled to he stays, whatever news comes.
  std::vector<std::string> listsThatJump() {
    std::vector<std::pair<Ref<ScrollView>, Vec2>> scrolled;
    const auto scroll = [&](auto& self, Node& node) -> void {
      auto* const view = dynamic_cast<ScrollView*>(&node);
      if (!node.visible) return;
      if (view && view->minOffset() != view->maxOffset()) scrolled.emplace_back(view, Vec2{});
      for (const auto& child : node.children()) self(self, *child);
    };
    scroll(scroll, *g_Windows.top());
    std::vector<std::string> jump;
    for (const bool toStart : {false, true}) {
      for (auto& [view, offset] : scrolled) toStart ? view->scrollToStart() : view->scrollToEnd();
      wait(0.02);
      for (auto& [view, offset] : scrolled) offset = view->offset();
      for (const GameEvent news : {Event_Update_Data, Event_Update_Operate}) g_GameEventMgr.sendEvent(news);
      wait(0.02);
      for (auto& [view, offset] : scrolled)
        if ((view->offset() - offset).length() > 1) jump.push_back(view->name + " jumps with any news");
    }
    return jump;
  }

  static std::string windowOf(const Stop& stop) { return stop.name.substr(0, stop.name.find(' ')); }

  void look(const Stop& stop, bool withShot) {
    const std::string window = windowOf(stop);
    std::string title = stop.name + "." + std::string(getLanguageKey());
    std::ranges::replace(title, ' ', '_');
    std::vector<std::string> faults;
    backToMain();
    log.lines.clear();
    try {
      stop.open();
      until(window);
      wait(stop.how.seconds);
      if (withShot) driver.shot("build/shots/tour/" + title + ".png");
      faults = isShown(window) ? proofread(*g_Windows.findExistWin(window)) : std::vector{window + " has gone"};
      if (top() == window) std::ranges::copy(lostOnLowScreen(stop), std::back_inserter(faults));
      if (top() == window && !withShot && getLanguageKey() == "en")
        std::ranges::copy(listsThatJump(), std::back_inserter(faults));
    } catch (const Failure& failure) { faults.push_back(failure.what() + ("\n" + dumpScreen())); }
    for (const std::string& line : log.lines)
      if (line.starts_with("warning: ")) faults.push_back(line);
    std::erase_if(faults, isOfWalkers);
    for (const std::string& fault : faults) {
      const auto isMeant = [&](const std::string& meant) { return fault.find(meant) != fault.npos; };
      const auto excuse = findIf(stop.how.excused, isMeant);
      if (!excuse && std::ranges::none_of(stop.how.passing, isMeant)) ADD_FAILURE() << title << ": " << fault;
      if (excuse) needed_.insert(stop.name + ": " + *excuse);
    }
  }
  // The city's heroes pass before each other, and before the houses.
  static bool isOfWalkers(const std::string& fault) { return fault.find("btnCityHero") != fault.npos; }
  // Else it would hide the next fault.
  void expectNoIdleExcuse(const Stop& stop) {
    for (const std::string& excuse : stop.how.excused)
      EXPECT_TRUE(needed_.contains(stop.name + ": " + excuse)) << stop.name << " has no fault with " << excuse;
  }
  std::set<std::string> needed_;  // the excuses that there was a fault for

  // ---- A night

  using Lines = std::multiset<std::string>;
  static std::string colorText(Color color) {
    return numText(color.r) + "," + numText(color.g) + "," + numText(color.b);
  }
  // What a player sees there that may be of the day: texts without their clocks, marks, dim buttons, bars.
  static void addLines(Node& node, Lines& lines) {
    if (!node.visible || node.opacity <= 0) return;
    // Neither the idle battle, nor what heroes say, nor how other players fare is of the day.
    if (node.name == "nodeHero" || node.name.ends_with("_talk") || node.name == "btnRank") return;
    if (std::ranges::any_of(node.children(), [](const auto& child) { return child->name == "btnPlayer"; })) return;
    if (auto* const label = dynamic_cast<Label*>(&node); label && !label->text().empty())
      lines.insert(withoutTimes(label->text()) + " in " + colorText(label->style().fill));
    if (auto* const bar = dynamic_cast<ProgressBar*>(&node))
      lines.insert(node.name + " is filled to " + numText(int(bar->percentage())));
    if (auto* const button = dynamic_cast<Button*>(&node); button && (button->isGray() || !button->isEnabled()))
      lines.insert(node.name + " is dim");
    if (node.name == "point" || node.name == "new") lines.insert(node.parent()->name + " is marked");
    for (const auto& child : node.children()) addLines(*child, lines);
  }
  Lines openedAnew(const Stop& stop) {
    const std::vector<Ref<mxBaseWnd>> used = g_Windows.shown();
    backToMain();
    for (const auto& wnd : used)
      if (!wnd->isShow()) wnd->freeDestroy();
    stop.open();
    until(windowOf(stop));
    wait(std::max(0.5, stop.how.seconds));
    return linesOf(stop);
  }
  static Lines linesOf(const Stop& stop) {
    Lines lines;
    if (isShown(windowOf(stop))) addLines(*g_Windows.findExistWin(windowOf(stop)), lines);
    return lines;
  }

  // A window that is open while a new day begins must then show what it would if it were opened anew. The evening
  // before, the player has used some of everything; in the morning he has more, and a higher VIP level.
  void leaveOpenOverMidnight(const Stop& stop) {
    if (!isOfTheDay(stop)) return;
    try {
      spendTheDay(driver.player(), kEvening);
      g_SendRequest("GS_Game_Data_Req", json::object());
      wait(0.1);  // or it would open on what he had
      openedAnew(stop);
      rise(driver.player());
      passDays(kEvening / kSecondsPerDay);
      wait(1.1);
      const Lines left = linesOf(stop);
      if (left.empty()) return;  // it has closed by itself
      const Lines anew = openedAnew(stop);
      Lines old, fresh;
      std::ranges::set_difference(left, anew, std::inserter(old, old.end()));
      std::ranges::set_difference(anew, left, std::inserter(fresh, fresh.end()));
      EXPECT_EQ(old, fresh) << stop.name << " sleeps through midnight; the second is what it shows when opened anew";
    } catch (const Failure& failure) { ADD_FAILURE() << stop.name << " at night: " << failure.what(); }
  }
  static constexpr double kEvening = 300;

  // These change with something else than the day.
  static bool isOfTheDay(const Stop& stop) {
    constexpr std::string_view others[] = {
        "mxAccountWnd",             // each look at the login is that of a new guest
        "mxCombatWnd",              // a battle goes on
        "mxLoginWnd",               // as mxAccountWnd
        "qnArenaRankUpWnd",         // how other players fare
        "qnBuyCombatWnd",           // leads who has no diamonds to the shop
        "qnDecompose_hero",         // opening it ticks and unticks
        "qnEquipAutoGemWnd",        // works only for who can pay
        "qnEquipAutoStarWnd",       // the same
        "qnForceSweepWnd",          // opening it is another sweep
        "qnGradeLoseWnd saved",     // what that fight has left
        "qnGradeMatchWnd",          // opponents are drawn
        "qnIdleAwardWnd",           // gathers by the minute
        "qnLegionBossRankWnd",      // a guild's day is the calendar's
        "qnLegionMemberWnd",        // how other players fare
        "qnLegionNoWnd",            // how guilds fare
        "qnLegionRollingWnd",       // opening it is another spin
        "qnMessageNewBoxWnd",       // a question stays as it was asked
        "qnOperateWnd_RedBag",      // wishes fly by
        "qnOperate_LimitTimeHero",  // its event is made up, and gone with the next state
        "qnRoleCreateWnd",          // names are drawn
        "qnShowVipLevelUpWnd",      // the level that has been reached
        "qnVipHeroAwardWnd",        // opening it is another draw
        "qnWorldBossRebornWnd",     // counts down
    };
    return std::ranges::none_of(others, [&](std::string_view other) { return stop.name.starts_with(other); });
  }

  LookUpGuard lookUps_;

  static void backToMain() {
    if (Node* const toast = stage().overlay().find("toast")) toast->visible = false;
    if (!g_MainScene->isMainVisible()) showMain();
    closeAllBut("qnMainWnd");
  }
};
