// Fights a battle without a screen and prints how it ended, with --log each of its events first. The form of the file
// stands in gamecore/combat/battle_file.h.
#include <cstdio>

#include "gamecore/combat/battle_file.h"
#include "gamecore/data_config.h"

int main(int argc, char** argv) {
  const bool withLog = argc == 3 && std::string_view(argv[2]) == "--log";
  if (argc != 2 && !withLog) {
    std::fputs("battle FILE.json [--log]\n", stderr);
    return 2;
  }
  g_DataConfig.init();
  const std::optional<BattleFile> file = readBattleFile(argv[1]);
  if (!file) {
    std::fprintf(stderr, "no battle in %s\n", argv[1]);
    return 1;
  }
  std::fputs(fightBattleFile(*file, withLog).c_str(), stdout);
}
