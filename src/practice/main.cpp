// The practice server alone: build/practice --port N
#include <cstdio>
#include <cstring>

#include "engine/files.h"
#include "engine/net/network.h"
#include "gamecore/data_config.h"
#include "practice/practice_server.h"

int main(int argc, char** argv) {
  const bool understood = argc == 3 && std::strcmp(argv[1], "--port") == 0;
  if (!understood) {
    std::puts("usage: practice --port N");
    return 2;
  }
  g_DataConfig.init();
  PracticeServer server(toInt(argv[2]), writableFolder() + "practice.json");
  if (server.port() == 0) {
    std::printf("port %s cannot be had\n", argv[2]);
    return 1;
  }
  // It holds the secret: a file for its owner only, not a line on the screen.
  const std::string services = writableFolder() + "services.json";
  writeFile(services, toText(toJson(server.services())));
  std::printf("Players meet on port %d. Clients find it with %s as their config/services.json.\n", server.port(),
              services.c_str());
  std::fflush(stdout);
  while (true) {
    waitForNetwork(1);
    server.update();
  }
}
