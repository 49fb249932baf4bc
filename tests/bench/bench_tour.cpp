// The windows of the tour, timed. There is no canvas: pictures aren't loaded and nothing is rasterised, but all else is
// done. What counts is the processor's time, which other programs hardly disturb.
#include <unistd.h>

#include <cmath>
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

struct Visit {
  std::string name;
  double opening = 0, frame = 0;  // 0 for a window that had been open before
};
std::vector<Visit> visits;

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
  const double opening = isFirst ? std::ranges::max(watch.frames) : 0;

  driver.wait(stop.how.seconds);
  watch.frames.clear();
  for (int i = 0; i < settled; ++i) driver.frame();
  std::ranges::nth_element(watch.frames, watch.frames.begin() + settled / 2);
  visits.push_back({stop.name, opening, watch.frames[settled / 2]});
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
  Tour::stopwatch = timeWindow;
  g_WithGuide = false;
  const std::string folder = "/tmp/bench_tour_" + std::to_string(getpid());
  setWritableFolder(folder);
  const bool isWell = RUN_ALL_TESTS() == 0;
  std::filesystem::remove_all(folder);
  return isWell;
}

// A tour of its own prints an opening and a frame for each stop, and names the slowest.
constexpr const char* kOnTour = "BENCH_TOUR";
void tellOfTour() {
  if (goOnTour())
    for (const Visit& visit : visits) std::printf("%f %f\n", visit.opening, visit.frame);
  std::fprintf(stderr, "slowest to open: %s, dearest frame: %s\n",
               std::ranges::max(visits, {}, &Visit::opening).name.c_str(),
               std::ranges::max(visits, {}, &Visit::frame).name.c_str());
  std::exit(0);
}

// Whatever disturbs one tour, it is not the same window in another: of each, the middle of three counts.
const std::vector<double>& tour() {
  if (std::getenv(kOnTour)) tellOfTour();
  static const std::vector<double> middles = [] {
    std::vector<double> tours[3];
    for (auto& times : tours) times = measuredApart(std::string(kOnTour) + "=1", "frame_worst_ms");
    for (size_t i = 0; i < tours[0].size(); ++i) {
      double three[] = {tours[0][i], tours[1].at(i), tours[2].at(i)};
      std::ranges::sort(three);
      tours[0][i] = three[1];
    }
    return tours[0];
  }();
  return middles;
}

// Of the two numbers that each stop has.
double worst(size_t which) {
  double result = NAN;
  for (size_t i = which; i < tour().size(); i += 2) result = std::fmax(result, tour()[i]);
  return result;
}
}  // namespace

// How long the game stands still while a window opens for the first time.
FIGURE(window_open_worst_ms, "ms") { return worst(0); }
FIGURE(frame_worst_ms, "ms") { return worst(1); }
