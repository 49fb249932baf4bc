// What a player reads when his saved game can't be opened, and how he gets on.
#include "engine/vital_files.h"
#include "in_game.h"
#include "practice/practice_server.h"

namespace {
struct DamagedGame : testing::Test {
  void play(const std::function<void(Driver&)>& work) {
    Client client;
    Driver driver(client);
    work(driver);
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

TEST_F(DamagedGame, GoesOnFromItsCopyAtATouch) {
  play([](Driver& driver) { driver.enter(kVeteran); });
  std::string bytes = readFile(file).value();
  std::fill(bytes.begin() + std::ssize(bytes) / 2, bytes.end() - 100, 'x');
  writeFile(file, bytes);
  play([](Driver& driver) {
    waitForBox(driver, "qnMessageNewBoxWnd");
    driver.tap("btnYellow");
    driver.waitFor("the login", [] { return g_Windows.isShown("mxLoginWnd"); });
    EXPECT_EQ(driver.world().players(12).size(), 1);
  });
}

TEST_F(DamagedGame, BeginsAnewWhereThereIsNoCopyAndElseLeavesItAlone) {
  writeFile(file, std::string(5000, 'x'));
  play([](Driver& driver) {
    waitForBox(driver, "qnMessageNewBoxWnd");
    driver.tap("btnYellow");
    driver.waitFor("the login", [] { return g_Windows.isShown("mxLoginWnd"); });
  });
  EXPECT_EQ(readFile(file + ".damaged")->size(), 5000);

  {
    const PracticeServer other(0, file);
    play([](Driver& driver) { waitForBox(driver, "qnMessageBoxWnd"); });
  }
}
