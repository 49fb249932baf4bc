// Roams from every window of the tour, so that random touches also reach what hardly anybody comes upon by chance:
//
//   build/roam_tour [SEED] [TEST]        TEST may have wildcards: Tour.Chat, *Mirage
//
// Each outing is a process of its own, which opens the stops before its own first: some need what those have done, and
// none meets what a roamer has done there. What a stop has only made up for the client is forgotten as the roaming
// begins: he takes his rough line, over which the client asks for its whole state anew.
#include <fnmatch.h>
#include <sys/wait.h>
#include <unistd.h>

#include <iostream>
#include <map>
#include <sstream>

#include "engine/options.h"
#include "gamelogic/guide/guide.h"
#include "tour.h"

namespace {
constexpr unsigned kRounds = 4;
constexpr int kMoves = 25;         // in a round, and the way home
constexpr size_t kLinesTold = 60;  // of the log, before a failure

struct {
  unsigned seed = 1;
  int stopsBefore = 0;
  bool isHome = false;
} outing;

// No touch closes these: the game or the phone takes them away, here after a while.
void takeAwayInTime(Driver& driver) {
  driver.onFrame = [end = os_timenow() + 20] {
    if (os_timenow() < end) return;
    for (const char* name : {"qnGuideWnd", "qnGuideLabelWnd", "mxLimmitPopWnd"})
      if (g_Windows.isShown(name)) g_Windows.findExistWin(name)->hide();
  };
}

void open(Driver& driver, const Tour::Stop& stop, const std::string& window) {
  stop.open();
  driver.waitFor(window, [&] { return g_Windows.isShown(window); });
}

// Sooner or later he loses sight of the window where he began: he begins there a few times, as long as it opens.
void roamAround(Driver& driver, const Tour::Stop& stop, const std::string& window) {
  const std::string suite = testing::UnitTest::GetInstance()->current_test_suite()->name();
  for (unsigned round = 0; round < kRounds; ++round) {
    // Its windows are shown to who hasn't entered the game.
    if (suite == "LoginTour") g_GameStateMachine->SetState(GameState_Login), driver.frame();
    try {
      open(driver, stop, window);
    } catch (const std::exception&) {
      if (round == 0) throw;
      return;
    }
    takeAwayInTime(driver);
    driver.roam(kMoves, outing.seed * kRounds + round, true);
  }
}

void roamFrom(Driver& driver, const Tour::Stop& stop, const std::string& window) {
  if (outing.stopsBefore-- > 0) return open(driver, stop, window);
  std::cout << "stop " << window << std::endl;
  const LogCapture log;
  try {
    roamAround(driver, stop, window);
  } catch (const Failure&) {
    for (const std::string& line : std::span(log.lines).last(std::min(log.lines.size(), kLinesTold)))
      std::cout << line.substr(0, 300) << "\n";
    std::cout << dumpScreen();
    throw;
  }
  outing.isHome = !testing::Test::HasFailure();
  throw Failure("home");  // what the test does next is not for us
}

bool go(const std::string& test) {
  testing::GTEST_FLAG(filter) = test;
  std::ignore = RUN_ALL_TESTS();
  return outing.isHome;
}

// What a child process says, and whether it ends well.
std::pair<std::string, bool> apart(const std::function<bool()>& work) {
  int ends[2];
  if (pipe(ends) != 0) throw Failure("no pipe");
  std::cout.flush();
  const pid_t child = fork();
  if (child == 0) {
    for (const int output : {STDOUT_FILENO, STDERR_FILENO}) dup2(ends[1], output);
    for (const int end : ends) close(end);
    std::exit(work() ? EXIT_SUCCESS : EXIT_FAILURE);
  }
  close(ends[1]);
  std::string said;
  char part[4096];
  for (ssize_t size; (size = read(ends[0], part, sizeof part)) > 0;) said.append(part, size_t(size));
  close(ends[0]);
  int status = 0;
  waitpid(child, &status, 0);
  return {said, status == 0};
}

struct {
  std::map<std::string, int> touches;  // by window
  int outings = 0, failed = 0;

  void note(const std::string& said) {
    std::istringstream lines(said);
    for (std::string line; std::getline(lines, line);) {
      std::istringstream words(line);
      std::string kind, window;
      int count = 0;
      words >> kind >> window >> count;
      if (kind == "roamed" || kind == "stop") touches[window] += count;
    }
  }

  void print() const {
    int all = 0;
    for (const auto& [window, count] : touches) {
      std::cout << count << " " << window << "\n";
      all += count;
    }
    std::cout << outings << " outings, " << failed << " failed, " << touches.size() << " windows, " << all
              << " touches\n";
  }
} summary;

void roamEveryStop(const std::string& test) {
  for (outing.stopsBefore = 0;; ++outing.stopsBefore) {
    const auto [said, isHome] = apart([&] { return go(test); });
    if (said.find("\nstop ") == said.npos) break;  // there is none, or an earlier one fails and has been told
    summary.note(said);
    ++summary.outings;
    if (isHome) continue;
    ++summary.failed;
    std::cout << test << ", stop " << outing.stopsBefore << ":\n" << said << std::endl;
  }
  if (outing.stopsBefore > 0) std::cout << test << ": " << outing.stopsBefore << " stops" << std::endl;
}
}  // namespace

int main(int count, char** arguments) {
  testing::InitGoogleMock(&count, arguments);
  if (count > 1) outing.seed = unsigned(optionNumber("SEED", arguments[1]));
  const std::string folder = std::filesystem::temp_directory_path() / ("roam_tour_" + std::to_string(getpid()));
  setWritableFolder(folder);
  g_WithGuide = false;
  setenv("LC_ALL", "zh_CN.UTF-8", 1);  // as the tests begin
  Tour::stopwatch = roamFrom;
  const auto& tests = *testing::UnitTest::GetInstance();
  for (int i = 0; i < tests.total_test_suite_count(); ++i) {
    const testing::TestSuite& suite = *tests.GetTestSuite(i);
    for (int j = 0; j < suite.total_test_count(); ++j) {
      const std::string test = std::string(suite.name()) + "." + suite.GetTestInfo(j)->name();
      if (count < 3 || fnmatch(arguments[2], test.c_str(), 0) == 0) roamEveryStop(test);
    }
  }
  std::filesystem::remove_all(folder);
  summary.print();
  return summary.failed > 0;
}
