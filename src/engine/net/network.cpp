#include "engine/net/network.h"

#include <boost/asio/io_context.hpp>

#include "engine/guard.h"

using std::chrono::milliseconds;

// Never destroyed: a name look-up that hangs must not hold up the end of the program.
boost::asio::io_context& networkContext() {
  static auto& context = *new boost::asio::io_context(1);
  return context;
}

void pollNetwork() {
  // A server that never stops talking must not stop the game.
  const auto end = std::chrono::steady_clock::now() + milliseconds(4);
  networkContext().restart();
  bool more = true;
  while (more && std::chrono::steady_clock::now() < end) guarded([&] { more = networkContext().poll_one() > 0; });
}

void waitForNetwork(double seconds) {
  networkContext().restart();
  guarded([&] { networkContext().run_one_for(milliseconds(static_cast<long>(seconds * 1000))); });
  pollNetwork();
}
