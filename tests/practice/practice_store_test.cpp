// The saved game: what is answered is kept, and what can't be read is left alone.
#include <gmock/gmock.h>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <thread>

#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

#include "engine/clock.h"
#include "engine/files.h"
#include "engine/guard.h"
#include "engine/log.h"
#include "engine/protect.h"
#include "game_tables.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/modes/force_handler.h"
#include "practice/rules.h"

using testing::AllOf;
using testing::AnyOf;
using testing::HasSubstr;
using testing::Not;
using testing::ThrowsMessage;

namespace {
// Runs the world and its record store on a real file, breaks something on purpose and opens the
// file again to see what is left. Starts are cut off by signals in a child process, files are
// overwritten or removed, a full disk is played by a limit on file size, and a slow one by
// replacing the calls that flush to disk. A refusal arrives as a StoreFault, and the tests then
// compare the bytes on disk as well as the players who can be read.
const Award kNoGold{EResourceType::Money, EMoneyType::Gold, 0};

// The folder is made before each test and removed with everything in it afterwards, so no test
// finds the game of another.
struct SavedGame : GameTables {
  SavedGame() { setUp(); }
  ~SavedGame() override { std::filesystem::remove_all(folder); }
  void setUp() const { std::filesystem::create_directory(folder); }
  // Makes an account of its own for each player and adds him to server 12 within a transaction.
  // The reference points into the world and must not be used after it closes.
  static Player& addPlayer(World& world, const std::string& name) {
    const std::string guid = world.accounts.add().guid;
    world.transact([&] { world.addPlayer(guid, 12, {.RoleName = name}); });
    return *world.find(guid, 12);
  }
  // The message must name both the reason and the file, and the attempt to open must leave the
  // bytes as they were.
  void expectRefused(const std::string& why) {
    const auto before = readFile(file);
    EXPECT_THAT([&] { World world(file); }, ThrowsMessage<StoreFault>(AllOf(HasSubstr(why), HasSubstr(file))));
    EXPECT_EQ(readFile(file), before) << why;
  }
  // Turns a StoreFault into a value, so that it can be kept and used again later; other exceptions
  // pass through.
  static std::optional<StoreFault> faultOf(const std::function<void()>& work) {
    try {
      work();
      return std::nullopt;
    } catch (const StoreFault& fault) { return fault; }
  }
  // While one lives, the disk takes not a byte.
  struct FullDisk {
    // The member before is initialised ahead of this body, so the old limit is already saved and
    // SIGXFSZ already ignored. A write past the limit then fails with an error instead of ending
    // the process.
    FullDisk() { limit(0); }
    ~FullDisk() { limit(before.rlim_cur); }
    // Lowers only the soft limit. The hard one stays as it was, because a process without
    // privileges could not raise it again.
    void limit(rlim_t size) const {
      const rlimit changed{size, before.rlim_max};
      setrlimit(RLIMIT_FSIZE, &changed);
    }
    const rlimit before = [] {
      std::signal(SIGXFSZ, SIG_IGN);
      rlimit now{};
      getrlimit(RLIMIT_FSIZE, &now);
      return now;
    }();
  };
  // The order matters: each name is built from the one before it, and setUp needs the folder when
  // the constructor's body runs.
  const std::string folder = writableFolder() + "saved/", base = folder + "practice", file = base + ".db";
};
}  // namespace

TEST_F(SavedGame, LosesNothingToAKillRightAfterAnAnswer) {
  // Runs in a child process. SIGKILL lets no destructor run, so whatever the parent finds was on
  // its way to the file before the answer came back.
  const auto buyAndDie = [&] {
    World world(file);
    followRule(world, &addPlayer(world, "Xuande"), "GS_Exchange_Money_Req", json::object{{"MoneyType", 1}}, "a sign");
    std::raise(SIGKILL);
  };
  EXPECT_EXIT(buyAndDie(), testing::KilledBySignal(SIGKILL), "");
  World world(file);
  ASSERT_EQ(world.players(12).size(), 1u);
  const Player &buyer = *world.players(12)[0], &next = addPlayer(world, "Mengde");
  // The newcomer shows what a player starts with; having more than that means that the purchase
  // was kept.
  EXPECT_GT(buyer.count(kNoGold), next.count(kNoGold));
  EXPECT_TRUE(buyer.hasDone("a sign")) << "he would ask again, and pay twice";
  EXPECT_EQ(next.id(), buyer.id() + 1);
  EXPECT_NE(next.guid, buyer.guid);
}

TEST_F(SavedGame, IsNeverReplacedWhenItCannotBeUsed) {
  {
    // The first world closes with this block; until then a second start on the same file is turned
    // away.
    World first(file);
    addPlayer(first, "Xuande");
    EXPECT_THAT([&] { World second(file); }, ThrowsMessage<StoreFault>(HasSubstr("another start")));
  }
  // Cut to 100 characters, the player's record is no longer whole JSON, though the database around
  // it is in order.
  RecordStore(file).run("UPDATE records SET json = substr(json, 1, 100) WHERE kind = 'player'");
  expectRefused("player 1000001 is damaged");
  // The damaged player is still there, yet the complaint is about the version, so the version must
  // be judged before any player is read.
  RecordStore(file).run("PRAGMA user_version = 2");
  expectRefused("later version");
  writeFile(file, std::string(5000, 'x'));
  expectRefused("not a database");
}

// Whatever has become of the saved game and of its copy, a player goes on or is asked, and every byte is still there.
TEST_F(SavedGame, IsNeverLostWithoutAQuestion) {
  std::string withoutLog;
  {
    World world(file);
    world.catchUp();
    addPlayer(world, "Xuande");
    world.catchUp();
    // Read while the world is open: the player is still in the log beside the file, so these bytes
    // alone know nothing of him. The bytes in saved are read after closing and have him.
    withoutLog = readFile(file).value();
  }
  const std::string saved = readFile(file).value(), copied = readFile(file + ".copy").value();
  // Overwrites the second half except for the last 100 bytes. Size and beginning stay right, so a
  // look at the header alone would not notice.
  const auto spoilt = [](std::string bytes) {
    std::fill(bytes.begin() + std::ssize(bytes) / 2, bytes.end() - 100, 'x');
    return bytes;
  };
  using Content = std::optional<std::string>;
  struct Fate {
    const char* name;
    Content save, copy;
  };
  const Fate fates[] = {{"sound", saved, copied},
                        {"damaged", spoilt(saved), spoilt(copied)},
                        {"cut", saved.substr(0, saved.size() / 3), copied.substr(0, copied.size() / 3)},
                        {"without its log", withoutLog, withoutLog},
                        {"empty", "", ""},
                        {"gone", {}, {}}};
  // Compares contents without names, so a file may be set aside under another name but not lost. A
  // multiset also notices when one of two equal files disappears.
  const auto keptFiles = [this] {
    std::multiset<std::string> contents;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) contents.insert(*readFile(entry.path()));
    return contents;
  };
  // Returns the number of players, or size_t(-1) when the start is refused and a question is due.
  // The world closes again before the result is compared.
  const auto open = [this] {
    try {
      return World(file).players(12).size();
    } catch (const StoreFault& fault) {
      EXPECT_TRUE(fault.isLost()) << fault.what();
      return size_t(-1);
    }
  };
  const auto lay = [this](const Fate& save, const Fate& copy) {
    std::filesystem::remove_all(folder);
    setUp();
    if (save.save) writeFile(file, *save.save);
    if (copy.copy) writeFile(file + ".copy", *copy.copy);
  };
  LogCapture log;
  for (const Fate& save : fates)
    for (const Fate& copy : fates) {
      SCOPED_TRACE(std::string("save ") + save.name + ", copy " + copy.name);
      lay(save, copy);
      const auto before = keptFiles();
      // With no copy, a file that is gone or knows no player yet is a new game with 0 players. An
      // empty file is neither: with an empty save and no copy the start still has to ask.
      const bool isNew = !copy.copy && (!save.save || save.save == withoutLog), isSound = save.save == saved;
      EXPECT_EQ(open(), isSound ? 1 : isNew ? 0 : -1);
      if (isSound || isNew) continue;

      EXPECT_EQ(keptFiles(), before);
      EXPECT_EQ(hasSoundCopy(file), copy.copy == copied);
      {
        // Both answers have to do their work with no room on the disk, so they can't depend on
        // writing a new file. What was there before must all be found afterwards.
        const FullDisk disk;
        (hasSoundCopy(file) ? returnToCopy : beginAnew)(file);
      }
      EXPECT_EQ(keptFiles(), before);
      EXPECT_EQ(open(), copy.copy == copied ? 1 : 0);

      // He is asked in two windows, and answers the second one while he plays in the first, or later.
      lay(save, copy);
      // The question is kept as it was first asked, and every answer below refers to it, however
      // much has happened to the file since.
      const StoreFault asked = faultOf([this] { World world(file); }).value();
      size_t players = 0;
      const auto answer = [&] {
        return faultOf([&] {
          openAfter(asked, hasSoundCopy(file) ? returnToCopy : beginAnew,
                    [&] { players = World(file).players(12).size(); });
        });
      };
      EXPECT_FALSE(answer());
      {
        World world(file);
        addPlayer(world, "Mengde");
        const auto played = keptFiles();
        // The late answer meets a game in progress. It must be refused as InUse and change nothing
        // on the disk.
        const auto fault = answer();
        ASSERT_TRUE(fault);
        EXPECT_EQ(fault->cause, StoreFault::InUse);
        EXPECT_EQ(keptFiles(), played);
      }
      EXPECT_FALSE(answer());
      // The second answer, given after the game is closed, opens what is there and does not repeat
      // the choice. With a sound copy that makes two, the player from the copy and Mengde; after a
      // new beginning there is Mengde alone.
      EXPECT_EQ(players, copy.copy == copied ? 2 : 1);

      // The file comes back before he answers.
      lay(fates[0], copy);
      // The question is out of date, as a sound file is back. The answer opens it with its one
      // player and leaves the copy untouched.
      EXPECT_FALSE(answer());
      EXPECT_EQ(players, 1);
      EXPECT_EQ(readFile(file + ".copy"), copy.copy);
    }
}

TEST_F(SavedGame, BeginsAgainWhenTheVeryFirstStartWasCutOff) {
  for (const rlim_t written : {0, 100, 5'000, 20'000}) {
    const auto startAndDie = [&] {
      const FullDisk disk;
      disk.limit(written);
      // FullDisk has set the signal to be ignored. With the default action back, the process dies
      // at the write that crosses the limit, which cuts the start off at a different place for
      // each size.
      std::signal(SIGXFSZ, SIG_DFL);
      World world(file);
    };
    EXPECT_EXIT(startAndDie(), testing::KilledBySignal(SIGXFSZ), "");
    EXPECT_EQ(World(file).players(12).size(), 0u);
    std::filesystem::remove_all(folder);
    setUp();
  }
}

// While he plays, the disk keeps nothing before the game has written three times more.
namespace {
struct SlowDisk {
  // On the game's own thread a flush is only counted. On another thread it is held back until
  // three more writes have been made. If they don't come within 5,000 tries of a millisecond,
  // writing must itself be waiting for the flush, so that counts as a wait and the flush fails.
  static int sync(int call, int file) {
    if (isSlow && std::this_thread::get_id() == game) ++waits;
    for (int before = writes, tries = 0; isSlow && std::this_thread::get_id() != game && writes < before + 3; ++tries) {
      if (tries == 5'000) return ++waits, -1;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return int(syscall(call, file));
  }
  static inline std::atomic<int> waits = 0, writes = 0;
  // Set after game has been stored and tested before game is read, so the plain thread id is not
  // read while it is being written.
  static inline std::atomic<bool> isSlow = false;
  static inline std::thread::id game;
};
}  // namespace
// Defined under the C library's name, so calls in the program that are bound to this name come
// here. The real flush goes through syscall, as calling fsync would lead back to this function.
extern "C" int fsync(int file) { return SlowDisk::sync(SYS_fsync, file); }
extern "C" int fdatasync(int file) { return SlowDisk::sync(SYS_fdatasync, file); }

TEST_F(SavedGame, NeverWaitsForTheDiskWhileItIsPlayed) {
  ManualClock clock;
  RecordStore store(file);
  // Plays frames in which the clock runs 0.4 ahead, while the short real sleep gives another
  // thread time to work.
  const auto frames = [&](int count) {
    for (; count > 0; --count) {
      clock.advance(0.4);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      store.tend();
    }
  };
  SlowDisk::game = std::this_thread::get_id();
  for (int battle = 0; battle < 3; ++battle) {
    SlowDisk::isSlow = true;
    // A hundred writes of 100,000 characters go to only seven records, so the log grows by far
    // more than the data it stands for.
    for (int request = 0; request < 100; ++request, ++SlowDisk::writes) {
      store.write(
          std::vector<RecordStore::Row>{{"player", request % 7, std::string(100'000, char('a' + request % 26))}});
      frames(3);
    }
    EXPECT_EQ(SlowDisk::waits, 0);
    SlowDisk::isSlow = false;
    const auto logSize = [&] { return std::filesystem::file_size(file + "-wal"); };
    // With the disk quick again, the log must shrink to nothing within the pause; the bound keeps
    // the test from running for ever.
    for (int pause = 0; pause < 5'000 && logSize() > 0; ++pause) frames(1);
    EXPECT_EQ(logSize(), 0) << "the log grows from battle to battle";
  }
}

TEST_F(SavedGame, TellsOnceThatItsCopyIsOld) {
  World world(file);
  addPlayer(world, "Xuande");
  world.catchUp();
  // Starts a copy, tends it for 50 frames and takes the fault, if there is one to be told.
  const auto copyAgain = [&] {
    world.store().beginCopy();
    for (int frame = 0; frame < 50; ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      world.store().tend();
    }
    return world.store().takeCopyFault();
  };
  LogCapture log;
  EXPECT_FALSE(copyAgain());
  // A folder that is not empty stands where the new copy is to be written, so copying fails. The
  // first failure is told and the same trouble again is not.
  std::filesystem::create_directories(file + ".copy.new/full");
  EXPECT_TRUE(copyAgain());
  EXPECT_FALSE(copyAgain());
  std::filesystem::remove_all(file + ".copy.new");
  // A copy that succeeds ends the trouble, so the next failure is news and is told again.
  EXPECT_FALSE(copyAgain());
  std::filesystem::create_directories(file + ".copy.new/full");
  EXPECT_TRUE(copyAgain());
}

TEST_F(SavedGame, WaitsForRoomOnTheDisk) {
  // One start has no room at all, the other runs out after 5,000 bytes. Neither may leave anything
  // behind that hinders the start below.
  for (const rlim_t room : {0, 5'000}) {
    const FullDisk disk;
    disk.limit(room);
    EXPECT_THROW(World{file}, StoreFault);
  }
  {
    World world(file);  // and not what is left of one
    addPlayer(world, "Xuande");
    const FullDisk disk;
    EXPECT_THROW(addPlayer(world, "Mengde"), StoreFault);
  }
  const FullDisk disk;
  // An existing game opens without room to write, and Mengde, whose adding failed, has left no
  // trace in it.
  EXPECT_EQ(World(file).players(12).size(), 1u);
}

// The days go on, whichever of them can't be read, and nothing is told twice.
TEST_F(SavedGame, GoesOnWithoutWhatItsPlayersShared) {
  ManualClock clock;
  std::string guid;
  {
    World world(file);
    Player& player = addPlayer(world, "Xuande");
    guid = player.guid;
    world.transact([&] {
      world.edit(player.id()).data.RoleBaseInfo.edit().Level = 60;
      player.data.ForceInfo.edit().LevelId = 100'001;
    });
    for (const char* request : {"GS_Arena_Data_Req", "GS_Legion_JoinQuick_Req"})
      followRule(world, &player, request, {});
    ASSERT_NE(player.data.LegionInfo->LegionId, 0);
  }
  // Cuts every record down to ten characters except those of the four kinds named, so the players
  // remain but what they shared can't be read.
  RecordStore(file).run(
      "UPDATE records SET json = substr(json, 1, 10) WHERE kind NOT IN ('player', 'account', 'world', 'servers')");
  LogCapture log;
  // Any fault reported from here on fails the test: lost records are expected and must not be
  // treated as an error of the program. The reporter outlives this block and is therefore taken
  // back below.
  setFaultReporter([](const std::string& fault) { ADD_FAILURE() << fault; });
  {
    World world(file);
    clock.skipDays(1);
    world.catchUp();
    Player& player = *world.find(guid, 12);
    for (const char* request : {"GS_Arena_Data_Req", "GS_Arena_CombatList_Req", "GS_Rank_Top_Req"})
      EXPECT_NO_THROW(followRule(world, &player, request, {})) << request;
    // The legion can't be read, so he must not go on belonging to it. The ladder's unreadable
    // record is kept under another kind instead of being thrown away.
    EXPECT_EQ(player.data.LegionInfo->LegionId, 0);
    EXPECT_TRUE(world.hasLostRecords());
    EXPECT_TRUE(world.store().read("damaged arenaLadder", 12));
  }
  setFaultReporter(nullptr);
  // The loss was dealt with in the last run, so this start has nothing left to tell.
  World world(file);
  world.catchUp();
  EXPECT_FALSE(world.hasLostRecords());
}

TEST_F(SavedGame, SaysSoWhenItsFileIsGone) {
  World world(file);
  addPlayer(world, "Xuande");
  // On POSIX systems an open file can still be written after its name is gone, and the writes
  // would vanish with it. The store has to notice by itself, and the player who could not be kept
  // must not remain in the world either.
  std::filesystem::remove(file);
  EXPECT_THROW(addPlayer(world, "Mengde"), StoreFault);
  EXPECT_EQ(world.players(12).size(), 1u);
}

TEST_F(SavedGame, TakesOverTheFileOfEarlierVersionsOnce) {
  World source(RecordStore::kInMemory);
  Player& old = addPlayer(source, "Xuande");
  json::object record = toJson(old).get_object();
  record["own"] = json::object();
  const Json account = json::object{{"userId", "100001"}, {"guid", old.guid}, {"token", protect("his token")}};
  const std::string text = toText(json::object{
      {"secret", protect("the secret")}, {"accounts", json::array{account}}, {"players", json::array{record}}});

  // Half an old file is refused, and that failed start must not leave behind a new file that would
  // keep the whole one from being taken over next.
  writeFile(base + ".json", text.substr(0, 300));
  EXPECT_THROW(World{file}, StoreFault);
  // The second round finds an empty object in the old place. Secret, account and player must still
  // be there, which shows that they now come from the new file and the old one is not taken over
  // again.
  for (const std::string& found : {text, std::string("{}")}) {
    writeFile(base + ".json", found);
    World world(file);
    EXPECT_EQ(world.secret, "the secret");
    EXPECT_TRUE(world.accounts.byToken("100001", "his token"));
    EXPECT_EQ(world.get(old.id()).count(kNoGold), old.count(kNoGold));  // nothing has begun twice
    EXPECT_GT(addPlayer(world, "Mengde").id(), old.id());
  }
  // Both were handed over in protected form and must not turn up as plain text in the new file.
  EXPECT_THAT(*readFile(file), Not(AnyOf(HasSubstr("his token"), HasSubstr("the secret"))));
}
