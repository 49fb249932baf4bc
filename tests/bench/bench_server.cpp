/*
 * Measures how long the practice server takes over a request that changes a player, in a world of
 * one player and in a world of a thousand. One World fills the database and is closed; a second
 * opens the same file, and a GameServer on it gets the login and then the timed requests. The
 * growth is the quotient of the two times, so 1 means that more players cost nothing.
 */
#include <unistd.h>

#include <filesystem>

#include "bench.h"
#include "drive/player_file.h"
#include "engine/files.h"
#include "gamebase/message_table.h"
#include "gamebase/packet.h"
#include "gamecore/data_config.h"
#include "practice/game_server.h"

namespace {
void saveVeterans(const std::string& file, int count) {
  World world(file);
  Account& account = world.accounts.add();
  account.ticket = "ticket";
  world.transact([&] {
    const Json veteran = readJson("tests/players/veteran.json");
    // Player 0 gets the account's own guid, with which the login is made later; the others are g1,
    // g2 and so on.
    for (int i = 0; i < count; ++i)
      layOver(world.addPlayer(i ? "g" + numText(i) : account.guid, 12, {.RoleName = "Veteran" + numText(i)}), veteran);
  });
}

// From the packet that comes to the packet that goes, with the write between them.
double requestAmong(int players) {
  const std::string folder = std::filesystem::temp_directory_path() / ("bench_server_" + std::to_string(getpid()));
  setWritableFolder(folder);
  g_DataConfig.init();
  saveVeterans(writableFolder() + "practice.db", players);
  World world(writableFolder() + "practice.db");
  GameServer server(world, {.send = [](int, std::string) {}, .drop = [](int) {}});
  int sequence = 0;
  const auto ask = [&](std::string_view request, json::object record) {
    server.message(1, toText(makePacket(MSG_ID(request), std::move(record), ++sequence, 0, world.secret)));
  };
  ask("GL_Game_Login_Req", {{"ServerId", 12}, {"Guid", world.accounts.all.front().guid}, {"Ticket", "ticket"}});
  const long long written = world.store().rowsWritten();
  int asked = 0;
  const double milliseconds = millisecondsPer([&] {
    // The head alternates, 2002, 2009, 2002, so that each request differs from the one before.
    ask("GS_Reset_HeadId_Req", {{"HeadId", ++asked % 2 ? 2002 : 2009}});
  });
  // At least one row for each request, or the time would not include the writing.
  if (world.store().rowsWritten() < written + asked) throw std::runtime_error("a request was not written");
  std::filesystem::remove_all(folder);
  return milliseconds;
}
}  // namespace

FIGURE(server_request_ms, "ms") { return requestAmong(1); }
FIGURE(server_request_growth, "times") { return requestAmong(1000) / requestAmong(1); }
