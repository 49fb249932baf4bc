// Messages and windows are joined by their names, where no compiler looks: each name has its other end.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "gamebase/message_table.h"
#include "gamelogic/messages/answer_table.h"
#include "practice/rules.h"

namespace fs = std::filesystem;
using testing::IsEmpty;

namespace {
using Names = std::set<std::string>;

// What the first group of `pattern` finds in the lines of code that hold `hint`, in these files or below these folders.
Names namesIn(std::initializer_list<fs::path> places, std::string_view hint, const char* pattern) {
  const std::regex name(pattern);
  Names names;
  const auto search = [&](const fs::path& path) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
      line = line.substr(0, line.find("// "));
      if (line.find(hint) == line.npos) continue;
      for (std::sregex_iterator found(line.begin(), line.end(), name), end; found != end; ++found)
        names.insert(found->str(1));
    }
  };
  for (const fs::path& place : places) {
    if (fs::is_regular_file(place))
      search(place);
    else
      for (const auto& entry : fs::recursive_directory_iterator(place))
        if (entry.is_regular_file()) search(entry.path());
  }
  return names;
}

Names without(Names names, const Names& others) {
  std::erase_if(names, [&](const std::string& name) { return others.contains(name); });
  return names;
}
}  // namespace

TEST(Completeness, EveryAnswerHasItsRow) {
  Names answers = namesIn({"config/messages.json"}, "name", R"re("(\w+_(?:Ack|Ntf))")re");
  ASSERT_GT(answers.size(), 400);
  std::erase_if(answers, [](const std::string& name) {
    return gameServerAnswers().find(MSG_ID(name)) || accountServiceAnswers().find(MSG_ID(name));
  });
  EXPECT_THAT(answers, IsEmpty());
}

TEST(Completeness, EveryRequestThatIsSentHasItsRule) {
  const auto inClient = [](const char* pattern) { return namesIn({"src/gamelogic", "src/gamecore"}, "_Req", pattern); };
  // It is sent where its function is called, or by its name where it has none.
  Names sent = inClient(R"re((?:^|[^"\w ]|(?:^|[^d]) ) *([A-Z]{2}_\w+_Req)\b)re");
  sent.merge(without(inClient(R"re("(\w+_Req)")re"), inClient(R"re(void (\w+_Req)\()re")));
  ASSERT_GT(sent.size(), 300);

  Names served =
      namesIn({"src/practice/game_server.cpp", "src/practice/account_service.cpp"}, "_Req", R"re(\{"(\w+_Req)")re");
  for (const Feature* feature : features)
    for (const Rule& rule : feature->rules)
      EXPECT_TRUE(served.emplace(rule.request).second) << "two rules for " << rule.request;
  EXPECT_THAT(without(sent, served), IsEmpty());
}

// Else its result is never shown, and its setup has a dead button and leads nowhere.
TEST(Completeness, EveryBattleThatBeginsHasItsRows) {
  const auto rowsOf = [](const char* file) { return namesIn({file}, "{COMBAT", R"re(\{(COMBAT_TYPE_\w+))re"); };
  const Names begun = namesIn({"src/gamelogic"}, "COMBAT", R"re((?:Fight|Battle)\([^)]*(COMBAT_TYPE_\w+))re");
  const Names setUp = namesIn({"src/gamelogic"}, "COMBAT", R"re((?:showEmbattleNormal|prepare)\W+(COMBAT_TYPE_\w+))re");
  ASSERT_TRUE(begun.size() > 10 && setUp.size() > 6);
  EXPECT_THAT(without(begun, rowsOf("src/gamecore/combat_finish.cpp")), IsEmpty());
  EXPECT_THAT(without(setUp, rowsOf("src/gamelogic/team/battle_modes.cpp")), IsEmpty());
}

TEST(Completeness, EveryWindowThatIsNamedExists) {
  const Names named = namesIn({"src"}, "\"", R"re("((?:qn|mx)[A-Z]\w+)")re");
  ASSERT_GT(named.size(), 20);
  Names known = namesIn({"src"}, "class ", R"re(^class (\w+) (?:final )?:)re");
  known.insert({"mxLogoScene", "mxLoginScene", "mxMainScene"});  // scenes are named alike
  EXPECT_THAT(without(named, known), IsEmpty());
}
