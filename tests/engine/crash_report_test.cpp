/*
 * Checks that an exception thrown inside guarded() is logged with its message, the platform and
 * the throwing function, and that a report file stops growing once it is past a size limit.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/guard.h"
#include "engine/log.h"
#include "engine/stage.h"
#include "gamemain/crash_report.h"

TEST(CrashReport, NamesTheCallThatFailedAndLetsTheClientGoOn) {
  installCrashReport();
  LogCapture log;
  guarded([] { throw std::runtime_error("no such hero"); });
  setFaultReporter(nullptr);
  for (const auto& dialog : stage().overlay().children()) dialog->visible = false;
  EXPECT_TRUE(log.contains("SCRIPT ERROR: no such hero"));
  EXPECT_TRUE(log.contains("PLAT: win32"));
  EXPECT_TRUE(log.contains("TestBody"));  // the function that threw
}

TEST(CrashReport, AFileTakesNoMoreOnceItIsLarge) {
  const std::string file = writableFolder() + "scriptLog.txt";
  EXPECT_EQ(reportFile("win32", writableFolder()), "");
  struct {
    size_t size;
    bool takes;
  } const cases[]{{0, true}, {204'800, true}, {204'801, false}};
  for (const auto& [size, takes] : cases) {
    writeFile(file, std::string(size, 'x'));
    keepReport(file, "report");
    EXPECT_EQ(readFile(file)->substr(size), takes ? encodeBase64("report") + "\n" : "") << size;
  }
  std::filesystem::remove(file);
}
