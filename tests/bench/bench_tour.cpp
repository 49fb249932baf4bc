// The windows of the tour, timed. There is no canvas: pictures aren't loaded and nothing is rasterised, but all else is
// done. What counts is the processor's time, which other programs hardly disturb.
#include <unistd.h>

#include <ctime>
#include <filesystem>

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

// How long the game stands still in each frame, from input to picture.
class FrameWatch {
 public:
  explicit FrameWatch(Driver& driver) : driver_(driver) {
    driver.onFrame = [this] {
      canvas().begin();
      stage().draw();
      canvas().present();
      const double now = workMs();
      frames.push_back(now - std::exchange(last_, now));
    };
  }
  ~FrameWatch() { driver_.onFrame = {}; }
  std::vector<double> frames;

 private:
  Driver& driver_;
  double last_ = workMs();
};

void timeWindow(Driver& driver, const Tour::Stop& stop, const std::string& window) {
  constexpr int patience = 600, settled = 9;  // frames
  const bool isFirst = !g_Windows.findExistWin(window);
  FrameWatch watch(driver);
  stop.open();
  driver.frame();
  // Some come with an answer.
  for (int i = 0; i < patience && !g_Windows.isShown(window); ++i) driver.frame();
  if (isFirst) dearest.opening.note(std::ranges::max(watch.frames), stop.name);

  driver.wait(stop.how.seconds);
  watch.frames.clear();
  for (int i = 0; i < settled; ++i) driver.frame();
  std::ranges::nth_element(watch.frames, watch.frames.begin() + settled / 2);
  dearest.frame.note(watch.frames[settled / 2], stop.name);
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
  const std::string folder = "/tmp/bench_tour_" + std::to_string(getpid());
  setWritableFolder(folder);
  const bool isWell = RUN_ALL_TESTS() == 0;
  std::filesystem::remove_all(folder);
  return isWell;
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
  // The worst of many is easily disturbed: of three tours the middle one counts.
  static const Times times = [] {
    std::vector<double> openings, frames;
    for (int i = 0; i < 3; ++i) {
      const std::vector<double> told = measuredApart(std::string(onTour) + "=1", "frame_worst_ms");
      if (told.size() != 2) return Times();
      openings.push_back(told[0]);
      frames.push_back(told[1]);
    }
    std::ranges::sort(openings);
    std::ranges::sort(frames);
    return Times{openings[1], frames[1]};
  }();
  return times;
}
}  // namespace

// How long the game stands still while a window opens for the first time.
FIGURE(window_open_worst_ms, "ms") { return tour().opening; }
FIGURE(frame_worst_ms, "ms") { return tour().frame; }
