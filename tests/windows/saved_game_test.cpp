// What a player reads when his saved game can't be opened, and how he gets on.
#include "engine/vital_files.h"
#include "in_game.h"
#include "practice/practice_server.h"

namespace {
// Each play() is one run of the game, from start to end. A test damages the files in between, when
// the client and the driver are gone.
struct DamagedGame : testing::Test {
  void play(const std::function<void(Driver&)>& work) {
    Client client;
    Driver driver(client);
    work(driver);
  }
  static void run(Driver& driver, const std::string& script) {
    for (const Command& command : readScript(script)) driver.run(command);
  }
  static void waitForBox(Driver& driver, const std::string& box) {
    driver.waitFor(box, [&] { return g_Windows.isShown(box); });
    driver.wait(1);
  }

  LogCapture log;
  InGame::NewDevice device{mxVersionMgr()};
  const std::string file = writableFolder() + "practice.db";
};
}  // namespace

TEST_F(DamagedGame, LetsThePlayerInFromItsCopyWithoutAPassword) {
  play([](Driver& driver) {
    Account& account = driver.world().accounts.add();
    account.name = "liubei";
    account.setPassword("peach");
    run(driver, R"(until window mxAccountWnd
                   wait 1
                   type inputName liubei
                   type inputPwd peach
                   tap btnLogin
                   until closed mxAccountWnd
                   wait 2)");
    // Puts the player straight into the server's world, on server 12, so nobody need create him by
    // hand.
    driver.world().transact([&] { driver.world().addPlayer(account.guid, 12, {.RoleName = "Xuande"}); });
    driver.wait(3);  // for the copy
  });
  // Twice: the copy that took the place of the save is copied, too.
  for (const bool isEmptied : {false, true}) {
    // First cut after 20,000 bytes, then left empty: an empty save has to count as damaged, not as
    // a new one.
    writeFile(file, isEmptied ? "" : readFile(file)->substr(0, 20'000));
    play([](Driver& driver) {
      waitForBox(driver, "qnMessageNewBoxWnd");
      driver.tap("btnYellow");
      // Nothing is typed, so the login must still be known and the player must come from the copy.
      run(driver, R"(until window mxLoginWnd
                     wait 4
                     tap btnLogin
                     until window qnMainWnd
                     wait 3)");
    });
  }
}

TEST_F(DamagedGame, BeginsAnewWhereItsCopyIsDamagedTooAndElseLeavesItAlone) {
  for (const char* end : {"", ".copy"}) writeFile(file + end, std::string(5000, 'x'));
  play([](Driver& driver) {
    waitForBox(driver, "qnMessageNewBoxWnd");
    driver.tap("btnYellow");
    driver.waitFor("the login", [] { return g_Windows.isShown("mxLoginWnd"); });
  });
  // Both damaged files are set aside under a new name, byte for byte.
  for (const char* end : {".old", ".copy.old"}) EXPECT_EQ(readFile(file + end), std::string(5000, 'x'));

  {
    // Holds the same file while the game starts, so it must live through play(). Another box
    // appears this time than for a damaged save.
    const PracticeServer other(0, file);
    play([](Driver& driver) { waitForBox(driver, "qnMessageBoxWnd"); });
  }
}
