// The windows of the tour, timed. There is no canvas: pictures aren't loaded and nothing is rasterised, but all else is
// done. What counts is the processor's time, which other programs hardly disturb.
#include <ctime>

#include "bench.h"
#include "engine/canvas.h"
#include "engine/stage.h"
#include "gamelogic/guide/guide.h"
#include "tour.h"

namespace {
double workMs() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

double frameMs(Driver& driver) {
  const double start = workMs();
  driver.frame();
  canvas().begin();
  stage().draw();
  canvas().present();
  return workMs() - start;
}

struct Dearest {
  double ms = 0;
  std::string window;
  void note(double ms_, const std::string& window_) {
    if (ms_ > ms) *this = {ms_, window_};
  }
};
struct {
  Dearest opening, frame;
} dearest;

void timeWindow(Driver& driver, const Tour::Stop& stop, const std::string& window) {
  constexpr int patience = 600, settled = 9;  // frames
  const bool isFirst = !g_Windows.findExistWin(window);
  double work = workMs();
  stop.open();
  work = workMs() - work;
  double shown = frameMs(driver);
  // Some come with an answer.
  for (int i = 0; i < patience && !g_Windows.isShown(window); ++i) shown = frameMs(driver);
  if (isFirst) dearest.opening.note(work + shown, stop.name);

  for (double passed = 0; passed < stop.how.seconds; passed += 1 / 60.) frameMs(driver);
  double frames[settled];
  for (double& frame : frames) frame = frameMs(driver);
  std::ranges::nth_element(frames, frames + settled / 2);
  dearest.frame.note(frames[settled / 2], stop.name);
}

struct Complaints : testing::EmptyTestEventListener {
  void OnTestPartResult(const testing::TestPartResult& result) override {
    if (result.failed()) std::fprintf(stderr, "%s\n", result.summary());
  }
};

// In a process of its own, which has no canvas.
bool goOnTour() {
  int count = 1;
  char name[] = "bench", *arguments[] = {name, nullptr};
  testing::InitGoogleMock(&count, arguments);
  auto& listeners = testing::UnitTest::GetInstance()->listeners();
  delete listeners.Release(listeners.default_result_printer());
  listeners.Append(new Complaints);
  HeadlessCanvas::isWanted = false;
  Tour::stopwatch = timeWindow;
  g_WithGuide = false;
  return RUN_ALL_TESTS() == 0;
}

struct Times {
  double opening = NAN, frame = NAN;
};

const Times& tour() {
  constexpr const char* onTour = "BENCH_TOUR";
  if (std::getenv(onTour)) {
    if (goOnTour()) std::printf("%f %f\n", dearest.opening.ms, dearest.frame.ms);
    std::fprintf(stderr, "slowest to open: %s, dearest frame: %s\n", dearest.opening.window.c_str(),
                 dearest.frame.window.c_str());
    std::exit(0);
  }
  static const Times times = [] {
    const std::vector<double> told = measuredApart(std::string(onTour) + "=1", "frame_worst_ms");
    return told.size() == 2 ? Times{told[0], told[1]} : Times();
  }();
  return times;
}
}  // namespace

// How long the game stands still while a window opens for the first time.
FIGURE(window_open_worst_ms, "ms") { return tour().opening; }
FIGURE(frame_worst_ms, "ms") { return tour().frame; }
