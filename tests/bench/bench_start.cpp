// How long a player waits, and what the client then takes. Each start is a process of its own on a device where a
// veteran has played before; frames are drawn, and follow each other as fast as a screen takes them.
#include <SDL_render.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "bench.h"
#include "drive/driver.h"
#include "drive/finder.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/mem_mgr.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/guide/guide.h"
#include "gamelogic/login/login.h"
#include "gamelogic/main/screens.h"

namespace {
using Clock = std::chrono::steady_clock;
constexpr const char *kDevice = "BENCH_DEVICE", *kLaunch = "BENCH_LAUNCH", *kVisits = "BENCH_VISITS";
constexpr const char* kAsPlayed = "GLIBC_TUNABLES=glibc.malloc.hugetlb=1";  // as ./play starts the game
// All that a link can lead to.
constexpr const char* features[]{
    "force",      "forceelite",    "idle",        "arena",      "pata",         "bgz",      "bloody",
    "grade",      "trial",         "trialboss",   "worldboss",  "hero_levelup", "herosoul", "tech",
    "hero_equip", "equip_levelup", "smelt",       "smelt_hero", "smelt_equip",  "shop",     "bar",
    "vip",        "exchangeGold",  "peerage",     "task",       "overlord",     "miji",     "upgrade",
    "season",     "season_task",   "season_shop", "legion",     "legion_task",  "friend",   "chat",
    "mail",       "rank",          "head"};

double nowMs() { return std::chrono::duration<double, std::milli>(Clock::now().time_since_epoch()).count(); }

// ---- In the process that is measured ----
// Without a window nothing waits for a frame: the renderer would pile them up undrawn.
void awaitFrame() {
  const SDL_Rect corner{0, 0, 1, 1};
  Uint32 pixel;
  SDL_RenderReadPixels(canvasRenderer(), &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

void showFramesUntil(const Client& client, const std::function<bool()>& done) {
  for (int frames = 0; frames < 3000 && !done(); ++frames) {
    const auto next = Clock::now() + std::chrono::microseconds(1'000'000 / 60);
    runFrame(client.hooks(), 1.f / 60);
    awaitFrame();
    std::this_thread::sleep_until(next);
  }
  if (!done()) std::_Exit(1);
}

// The libraries that draw in place of a graphics card, as far as they are in memory.
double rendererCodeKb() {
  std::ifstream mappings("/proc/self/smaps");
  double kb = 0;
  bool isRenderer = false;
  for (std::string line; std::getline(mappings, line);) {
    if (line.find('-') < line.find(' '))
      isRenderer = line.find("libLLVM") != line.npos || line.find("_dri.so") != line.npos;
    else if (isRenderer && line.starts_with("Rss:"))
      kb += std::atof(line.c_str() + 4);
  }
  return kb;
}

double ownMb() { return (memoryInUseKb() - rendererCodeKb()) / 1024.; }

// Everything was looked at, and then nothing for a minute.
void visitEverything(Client& client) {
  Driver driver(client);
  driver.enter("tests/players/veteran.json");
  for (const char* feature : features) {
    execLink(feature);
    driver.wait(1);
    driver.frame(true);
    awaitFrame();
    g_MainScene->hideAllWnd();
    showMain();
  }
  for (int second = 0; second < 60; ++second) {
    driver.wait(1);
    driver.frame(true);
    awaitFrame();
  }
  std::printf("%f\n", ownMb());
}

void playOnce(const std::string& folder) {
  const bool isNewDevice = !std::filesystem::exists(folder);
  setWritableFolder(folder);
  openCanvas({.headless = true});
  g_WithGuide = false;  // he has long been through it
  Client client;
  if (std::getenv(kVisits)) return visitEverything(client);
  if (isNewDevice) return Driver(client).enter("tests/players/veteran.json");

  showFramesUntil(client, [] { return g_Windows.isShown("mxLogoWnd"); });
  const double started = nowMs() - std::atof(std::getenv(kLaunch));

  showFramesUntil(client, [] { return g_Login->areaInfo.has_value(); });
  Node& button = *findControl("btnLogin");
  const Vec2 middle = button.middle();
  const double tapped = nowMs();
  stage().touchDown(middle);
  stage().touchUp(middle);
  showFramesUntil(client, [] { return g_Windows.isShown("qnMainWnd"); });
  const double entered = nowMs() - tapped;

  int frames = 0;
  showFramesUntil(client, [&] { return ++frames > 400; });  // until the login's pictures have been given back
  std::printf("%f %f %f %f\n", started, entered, memoryInUseKb() / 1024., rendererCodeKb() / 1024.);
}

// ---- In the benchmark ----
struct Start {
  double start = NAN, enter = NAN, memory = NAN, renderer = NAN;
};

Start launch(const std::string& folder) {
  const std::string settings =
      std::string(kAsPlayed) + " " + kDevice + "=" + folder + " " + kLaunch + "=" + std::to_string(nowMs());
  const std::vector<double> told = measuredApart(settings, "start_ms");
  return told.size() == 4 ? Start{told[0], told[1], told[2], told[3]} : Start();
}

double medianOf(double Start::*figure) {
  if (const char* const folder = std::getenv(kDevice)) {
    playOnce(folder);
    std::exit(0);
  }
  static std::vector<Start> starts = [] {
    const std::string folder = "/tmp/bench_start_" + std::to_string(getpid());
    launch(folder);
    const std::vector<Start> three{launch(folder), launch(folder), launch(folder)};
    std::filesystem::remove_all(folder);
    return three;
  }();
  std::ranges::sort(starts, {}, figure);
  return starts[1].*figure;
}
}  // namespace

// From the launch of the program to the first frame of its first window.
FIGURE(start_ms, "ms") { return medianOf(&Start::start); }
// From the tap on the way in to the first frame of the main window.
FIGURE(enter_game_ms, "ms") { return medianOf(&Start::enter); }
// All that the process holds in the main window: also the practice server, and a renderer without a graphics card.
FIGURE(memory_main_mb, "MB") { return medianOf(&Start::memory); }
// How much of that is the renderer's own program.
FIGURE(memory_renderer_mb, "MB") { return medianOf(&Start::renderer); }
// All but that, a minute after he has looked at everything.
FIGURE(memory_own_mb, "MB") {
  const std::string folder = "/tmp/bench_visits_" + std::to_string(getpid());
  const std::vector<double> own =
      measuredApart(std::string(kAsPlayed) + " " + kVisits + "=1 " + kDevice + "=" + folder, "start_ms");
  std::filesystem::remove_all(folder);
  return own.empty() ? NAN : own[0];
}
