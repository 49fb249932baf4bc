// The practice server alone: build/practice --port N
#include <csignal>
#include <cstdio>
#include <cstring>

#include "engine/files.h"
#include "engine/net/network.h"
#include "engine/options.h"
#include "gamecore/data_config.h"
#include "practice/practice_server.h"

namespace {
// Set by the signal handler and read by the loop in serve; a volatile sig_atomic_t is a type that
// a handler may write.
volatile std::sig_atomic_t isAskedToEnd = 0;

int serve(int port) {
  g_DataConfig.init();
  PracticeServer server(port, writableFolder() + "practice.db");
  if (server.port() == 0) {
    std::printf("port %d cannot be had\n", port);
    return 1;
  }
  // It holds the secret: a file for its owner only, not a line on the screen.
  const std::string services = writableFolder() + "services.json";
  // Written only once the server has its port: with --port 0 the number is not known before.
  writeFile(services, toText(toJson(server.services())));
  std::printf("Players meet on port %d. Clients find it with %s as their config/services.json.\n", server.port(),
              services.c_str());
  // Output to a pipe or file is buffered, and the lines above would otherwise stay unseen while
  // the loop runs.
  std::fflush(stdout);
  // The flag is read between rounds, so an update that has begun is finished, and the server is
  // then destroyed in the normal way.
  while (!isAskedToEnd) {
    waitForNetwork(0.25);
    server.update();
  }
  return 0;
}
}  // namespace

int main(int argc, char** argv) {
  const bool understood = argc == 3 && std::strcmp(argv[1], "--port") == 0;
  if (!understood) {
    std::puts("usage: practice --port N");
    return 2;
  }
  const int port = optionNumber("--port", argv[2], 0, 65535);  // 0: any that is free
  // Set before serve starts, so that a signal during start-up also ends in an orderly return.
  for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isAskedToEnd = 1; });
  try {
    return serve(port);
  } catch (const StoreFault& fault) {
    std::puts(fault.what());
    // The copy is offered only when the file is lost and the copy itself is sound.
    if (fault.isLost() && hasSoundCopy(fault.file))
      std::printf("%s.copy is a copy from the last hour of play: put it in its place to go on.\n", fault.file.c_str());
    if (fault.isLost())
      std::printf("To begin anew, move away every file whose name begins with %s.\n", fault.file.c_str());
    return 1;
  } catch (const std::runtime_error& fault) {
    std::puts(fault.what());
    return 1;
  }
}
