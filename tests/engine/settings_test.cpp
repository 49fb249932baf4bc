// What the client keeps on the device, and the forms that texts take on their way.
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include <pthread.h>

#include "engine/clock.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/settings.h"

namespace fs = std::filesystem;

TEST(Settings, OutliveTheProgramForTheirOwnerOnly) {
  const std::string path = writableFolder() + "settings_test.json";
  {
    // The block ends the first Settings before the second one opens the same path.
    Settings first(path);
    EXPECT_EQ(first.get("account"), "");
    first.set("account", "刘 \"备\"");
    first.set("7_ProcessName", "mainlevel_start_10001");
  }
  const Settings second(path);
  EXPECT_EQ(second.get("account"), "刘 \"备\"");
  EXPECT_EQ(second.get("7_ProcessName"), "mainlevel_start_10001");
  // The rights must match exactly: reading and writing for the owner, nothing for group or others.
  EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST(Settings, AreNeverLostToNewOnes) {
  LogCapture log;
  const std::string path = writableFolder() + "damaged.json";
  // Cut off in the middle, so it can be read as a file but not as JSON.
  writeFile(path, "{\"account\":");
  {
    Settings settings(path);
    EXPECT_EQ(settings.get("account"), "");
    settings.set("account", "anew");
  }
  // The damaged text is kept beside the new file, so saving again doesn't destroy it.
  EXPECT_EQ(readFile(path + ".broken"), "{\"account\":");
  EXPECT_EQ(Settings(path).get("account"), "anew");

  // A folder can be read by nobody, whatever his rights.
  const std::string unreadable = writableFolder() + "unreadable.json";
  fs::create_directory(unreadable);
  // Settings that can't be read at all throw. Starting empty would look like a first start, and
  // the next save would replace what is there.
  EXPECT_THROW(Settings{unreadable}, std::runtime_error);
}

TEST(Settings, AreWrittenAgainWhenTheyCouldNotBe) {
  LogCapture log;
  ManualClock clock;
  // The folder doesn't exist yet, so writing fails as it would on a full disk.
  const std::string folder = writableFolder() + "full_disk/", path = folder + "settings.json";
  // Stands in for up to 50 frames: each lets pending writes go on and waits a millisecond for the
  // work done in the background.
  const auto isWritten = [&] {
    for (int frame = 0; frame < 50 && !fs::exists(path); ++frame) {
      writeOn();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return fs::exists(path);
  };
  Settings settings(path);
  settings.set("account", "kept");
  settings.save();
  EXPECT_FALSE(isWritten());
  // Nothing is on the disk yet, but a new Settings for the same path already sees the value that
  // waits to be written.
  EXPECT_EQ(Settings(path).get("account"), "kept");
  fs::create_directory(folder);
  EXPECT_FALSE(isWritten()) << "a disk that refuses is not asked in every frame";
  // The next attempt goes by the clock, not by the number of frames: the folder alone didn't help,
  // 20 seconds later the file appears.
  clock.advance(20);
  EXPECT_TRUE(isWritten());
}

TEST(Files, AreWrittenWithoutAThreadToo) {
  pthread_attr_t usual, tooMuch;
  pthread_getattr_default_np(&usual);
  pthread_attr_init(&tooMuch);
  // No thread can start with a stack of 2^60 bytes, so the write has to be done without one.
  pthread_attr_setstacksize(&tooMuch, size_t{1} << 60);
  const std::string path = writableFolder() + "without_thread";
  ASSERT_EQ(pthread_setattr_default_np(&tooMuch), 0);
  writeLater(path, "kept");
  writeOn();
  // The default holds for the whole process and is put back before the check, or later threads
  // would fail to start.
  pthread_setattr_default_np(&usual);
  EXPECT_TRUE(fs::exists(path));
}

TEST(Files, OnlyAFolderThatTheGameMakesBecomesItsOwn) {
  const std::string before = writableFolder(), shared = before + "shared", fresh = shared + "/fresh";
  fs::create_directory(shared);
  fs::permissions(shared, fs::perms::all);
  // The shared folder exists already and keeps its open rights. The fresh one inside it is made by
  // the call and belongs to the owner alone.
  for (const std::string& folder : {shared, fresh}) setWritableFolder(folder);
  // Comes before the checks, so the tests that follow write to the usual folder again.
  setWritableFolder(before);
  EXPECT_EQ(fs::status(shared).permissions(), fs::perms::all);
  EXPECT_EQ(fs::status(fresh).permissions(), fs::perms::owner_all);
}

// The "threadsafe" style runs the test anew in a fresh process, where no key has been read yet.
// The child replaces the key with a damaged one, checks that a text still survives the round trip
// and that the old key was set aside, and reports through its exit code.
TEST(Protect, SetsADamagedKeyAside) {
  // A process reads its key once.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto start = [] {
    writeFile(writableFolder() + "device.key", "half a key");
    const bool isKept =
        unprotect(protect("token")) == "token" && readFile(writableFolder() + "device.key.broken") == "half a key";
    fs::remove_all(writableFolder());
    // Leaves at once, without destructors or exit handlers that might write files again after the
    // folder has been removed.
    std::_Exit(isKept ? 0 : 1);
  };
  EXPECT_EXIT(start(), testing::ExitedWithCode(0), "");
}

TEST(Protect, NeedsNoKeyThatIsLostWithTheProgram) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto start = [] {
    fs::remove_all(writableFolder());  // as on a full disk
    const std::string hidden = protect("token");
    fs::create_directory(writableFolder());
    // The key could not be stored when it was made. It has to be kept waiting until the folder is
    // back, or what was protected with it would be unreadable after the next start.
    finishWriting();
    const bool isKept = fs::exists(writableFolder() + "device.key");
    fs::remove_all(writableFolder());
    std::_Exit(isKept ? 0 : 1);
  };
  EXPECT_EXIT(start(), testing::ExitedWithCode(0), "");
}

TEST(Protect, HidesSecretsFromWhoReadsTheFile) {
  LogCapture log;
  const std::string secret = "刘备's token;1", hidden = protect(secret);
  EXPECT_EQ(hidden.find("token"), hidden.npos);
  // Looks behind the prefix as well: the decoded bytes must not contain the text either, so it
  // isn't merely encoded.
  EXPECT_EQ(decodeBase64(hidden.substr(hidden.find(':') + 1)).find("token"), std::string::npos);
  EXPECT_NE(hidden, protect(secret));  // equal secrets do not show
  EXPECT_EQ(unprotect(hidden), secret);

  // A text without the prefix counts as unprotected and comes back unchanged.
  EXPECT_EQ(unprotect("stored in clear by an older version"), "stored in clear by an older version");
  std::string changed = hidden;
  // The replacement is always another valid base64 character, so the text truly differs and
  // decoding alone can't reject it; the change itself has to be noticed.
  changed[40] = changed[40] == 'A' ? 'B' : 'A';
  for (const std::string& broken : {changed, std::string("protected:"), std::string("protected:!!")})
    EXPECT_EQ(unprotect(broken), "") << broken;
  EXPECT_EQ(protect(""), "");
}

TEST(Encoding, KeepsToTheStandards) {
  EXPECT_EQ(getMd5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  // The last text starts with a zero byte, so its length is given; otherwise the string would end
  // there. It also brings out both special signs, / and +.
  const std::pair<std::string, std::string> base64[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff\xfe", 3), "AP/+"}};
  for (const auto& [text, encoded] : base64) {
    EXPECT_EQ(encodeBase64(text), encoded);
    EXPECT_EQ(decodeBase64(encoded), text);
  }
  EXPECT_EQ(decodeBase64("no base 64"), "");
  // A blank becomes %20, not a plus, and the hex digits are capitals; reading accepts small ones
  // too.
  EXPECT_EQ(urlencode("a b+~-_.刘"), "a%20b%2B~-_.%E5%88%98");
  EXPECT_EQ(urldecode("a%20b%2B~%e5%88%98"), "a b+~刘");
  // A percent sign without two hex digits behind it is left as it stands.
  EXPECT_EQ(urldecode("100%, %4, %zz%"), "100%, %4, %zz%");
}
