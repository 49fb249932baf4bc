#include "engine/net/network.h"

#include <boost/asio/io_context.hpp>
#include <ctime>

#include "engine/guard.h"

using std::chrono::milliseconds;

namespace {
// The processor's time: waiting is no work.
double workedMs() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

// A server that never stops talking must not stop the game. One that is asked in our own process has its work in one
// frame, and what its answer brings about in the next.
constexpr double kWorkOfAFrame = 2;

void pollUntil(double end) {
  bool more = true;
  while (more && workedMs() < end) guarded([&] { more = networkContext().poll_one() > 0; });
}
}  // namespace

// Never destroyed: a name look-up that hangs must not hold up the end of the program.
boost::asio::io_context& networkContext() {
  static auto& context = *new boost::asio::io_context(1);
  return context;
}

void pollNetwork() {
  networkContext().restart();
  pollUntil(workedMs() + kWorkOfAFrame);
}

void waitForNetwork(double seconds) {
  const double end = workedMs() + kWorkOfAFrame;
  networkContext().restart();
  guarded([&] { networkContext().run_one_for(milliseconds(static_cast<long>(seconds * 1000))); });
  pollUntil(end);
}
