#include "engine/net/network.h"

#include <boost/asio/io_context.hpp>
#include <ctime>

#include "engine/guard.h"

using std::chrono::milliseconds;

namespace {
using Ms = std::chrono::duration<double, std::milli>;

// A server that never stops talking must not stop the game. One in our own process works in one frame, and what its
// answer brings about comes in the next.
constexpr Ms kWorkOfAFrame{2};

void pollFor(Ms time) {
  const auto start = std::chrono::steady_clock::now();
  bool more = true;
  while (more && std::chrono::steady_clock::now() - start < time)
    guarded([&] { more = networkContext().poll_one() > 0; });
}

// The processor's time for this thread: waiting is no work.
Ms worked() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return std::chrono::seconds(now.tv_sec) + std::chrono::nanoseconds(now.tv_nsec);
}
}  // namespace

// Never destroyed: a name look-up that hangs must not hold up the end of the program.
boost::asio::io_context& networkContext() {
  static auto& context = *new boost::asio::io_context(1);
  return context;
}

void pollNetwork() {
  networkContext().restart();
  pollFor(kWorkOfAFrame);
}

void waitForNetwork(double seconds) {
  const Ms before = worked();
  networkContext().restart();
  guarded([&] { networkContext().run_one_for(milliseconds(static_cast<long>(seconds * 1000))); });
  pollFor(kWorkOfAFrame - (worked() - before));
}
