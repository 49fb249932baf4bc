// No text that the code or the data names is missing in a language that players can choose.
#include <gmock/gmock.h>

#include <filesystem>
#include <regex>
#include <set>

#include "engine/files.h"
#include "engine/json.h"
#include "engine/text_layout.h"

namespace fs = std::filesystem;

namespace {
using Texts = std::map<std::string, std::string>;
constexpr const char* languages[] = {"chinese", "english", "french"};

const fs::path& root() {
  // Two steps up from the file: from config/qn_sensitive.json to config, then to the folder that
  // holds it. Worked out once, at the first call.
  static const fs::path path = fs::path(resourcePath("config/qn_sensitive.json")).parent_path().parent_path();
  return path;
}

Json jsonOf(const fs::path& path) {
  // A file that can't be read counts as empty text, which doesn't parse either, so both cases are
  // reported below. The test then goes on with a null value, and callers must check the kind
  // before they use it.
  const auto value = parseJson(readFile(path).value_or(""));
  EXPECT_TRUE(value) << path << " is no JSON";
  return value.value_or(Json());
}

std::vector<fs::path> filesBelow(const fs::path& folder, const std::set<std::string>& endings) {
  std::vector<fs::path> files;
  // The iterator would throw for a folder that doesn't exist; this way the list is just empty.
  // Endings are compared with their dot, as in ".json".
  if (fs::exists(folder))
    for (const auto& entry : fs::recursive_directory_iterator(folder))
      if (endings.contains(entry.path().extension())) files.push_back(entry.path());
  return files;
}

Texts textsOf(const fs::path& file) {
  Texts texts;
  const Json module = jsonOf(file);
  if (module.is_object())
    for (const auto& [key, text] : module.get_object()) texts[key] = textOf(text);
  return texts;
}

const Texts& textsIn(const std::string& language) {
  static std::map<std::string, Texts> loaded;
  // added is true at the first call for a language, so its files are read once. References handed
  // out earlier stay valid when another language is loaded, because a std::map doesn't move its
  // entries.
  const auto [found, added] = loaded.try_emplace(language);
  if (added)
    for (const fs::path& file : filesBelow(root() / "config/language" / language, {".json"}))
      found->second.merge(textsOf(file));
  return found->second;
}

// Strings the placeholders together in their order: "%d%% of %s" gives "%d%s". Two texts agree if
// these strings are equal, so swapped placeholders count as a difference. "%%" is matched first
// and dropped; otherwise "%%d" would seem to hold a "%d".
std::string placeholders(const std::string& text) {
  static const std::regex pattern("%%|%s|%,?0?[0-9]*d");
  std::string found;
  for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at)
    if (at->str() != "%%") found += at->str();
  return found;
}

void expectText(const std::string& key, const std::string& where) {
  // An empty text passes, as it is the key that counts. A key that several languages lack is
  // reported for each of them.
  for (const char* language : languages)
    EXPECT_TRUE(textsIn(language).contains(key))
        << "no " << language << " text for \"" << key << "\", named in " << where;
}

// The keys among the texts of a data file: "heroSkill.name.1001".
void checkKeys(const Json& value, const std::set<std::string>& families, const std::string& where) {
  if (value.is_string()) {
    // A family, perhaps a middle part, then digits and dots: "heroSkill.name.1001" and
    // "stringTable.10001" both fit. The whole string must match, and the first part must be a
    // known family, so that other strings with a dot and a number are passed over.
    static const std::regex form("([A-Za-z]+)\\.([A-Za-z0-9_]+\\.)?[0-9.]+");
    const std::string text = textOf(value);
    std::smatch match;
    if (std::regex_match(text, match, form) && families.contains(match[1])) expectText(text, where);
  } else if (value.is_array()) {
    for (const Json& item : value.get_array()) checkKeys(item, families, where);
  } else if (value.is_object()) {
    // Goes into the values alone; the names of members are not taken for keys.
    for (const auto& [name, member] : value.get_object()) checkKeys(member, families, where);
  }
}
}  // namespace

TEST(Translations, HoldTheSameKeysAndPlaceholdersInEveryLanguage) {
  for (const fs::path& file : filesBelow(root() / "config/language/chinese", {".json"})) {
    // Layout texts are keyed by what the layouts say in Chinese.
    const bool layouts = file.stem() == "layoutText";
    // For layoutText the English file supplies the keys, and the key itself stands in for the
    // Chinese text when placeholders are compared.
    const Texts chinese = textsOf(layouts ? root() / "config/language/english" / file.filename() : file);
    for (const char* language : {"english", "french"}) {
      const Texts texts = textsOf(root() / "config/language" / language / file.filename());
      // The loop below finds keys that are missing here; a key too many shows up in the size
      // alone.
      EXPECT_EQ(texts.size(), chinese.size()) << language << " " << file.filename();
      for (const auto& [key, text] : chinese) {
        const auto found = texts.find(key);
        if (found == texts.end())
          ADD_FAILURE() << "no " << language << " text for \"" << key << '"';
        else
          EXPECT_EQ(placeholders(found->second), placeholders(layouts ? key : text)) << language << " " << key;
      }
    }
  }
}

TEST(Translations, HoldEveryTextThatTheCodeNames) {
  // Fights and the practice server count other things in such numbers.
  const std::regex elsewhere("/(gamecore/combat|practice)/"), id("(^|[^\\w.'])(1[0-2][0-9]{3})(?![\\w.']| \\+)");
  for (const fs::path& file : filesBelow(root() / "src", {".h", ".cpp"})) {
    if (std::regex_search(file.string(), elsewhere)) continue;
    const std::string code = readFile(file).value_or("");
    // Finds whole numbers from 10000 to 12999, so text(12961, name) asks for stringTable.12961.
    // The first group takes in the character before the number, which is why the id is read from
    // the second. Numbers inside a word or a decimal, or followed by " +", don't match.
    for (std::sregex_iterator at(code.begin(), code.end(), id), end; at != end; ++at)
      expectText("stringTable." + at->str(2), file.filename().string() + " (write 10'123 for what is no text)");
  }
}

TEST(Translations, HoldEveryTextThatTheDataNames) {
  std::set<std::string> families;
  // The family is what stands before the first dot, "heroSkill" for "heroSkill.name.1001". A key
  // without a dot is taken whole.
  for (const auto& [key, text] : textsIn("chinese")) families.insert(key.substr(0, key.find('.')));
  for (const fs::path& file : filesBelow(root() / "config", {".json"}))
    if (file.string().find("/config/language/") == std::string::npos)
      checkKeys(jsonOf(file), families, file.filename());
}

TEST(Translations, AreTranslated) {
  for (const char* language : {"english", "french"})
    for (const auto& [key, text] : textsIn(language)) {
      for (std::string_view rest = text; !rest.empty();) {
        // Takes one character off the front of rest, which is what ends the loop. The range below
        // is the main block of Chinese characters in Unicode; the first one found ends the test,
        // so a text isn't reported once for each of its characters.
        const char32_t c = nextCharacter(rest);
        ASSERT_FALSE(c >= 0x4e00 && c <= 0x9fff) << language << " " << key << ": " << text;
      }
    }
}

// ---- How sentences are written
// Every text of the language, but what it holds for others.
void expectNone(const std::string& language, const std::regex& fault, const std::string& rule) {
  // found is filled by the search and then quoted in the message, so that the translator sees the
  // very piece that broke the rule.
  for (const auto& [key, text] : textsIn(language)) {
    std::smatch found;
    EXPECT_FALSE(std::regex_search(text, found, fault))
        << key << ": \"" << found[0] << "\" in \"" << text << "\": " << rule;
  }
}

TEST(Translations, HaveABlankThatNeverBreaksBeforeFrenchMarks) {
  // A percent sign before s, d, a comma or 0 starts a placeholder and is left out: "%d %%" is a
  // fault here, "%d %s" is not.
  expectNone("french", std::regex(" [:;!?]| »|« |(\\d|%[sd]) %(?![sd,0])"), "a blank here must be U+00A0");
  // A colon counts only before a blank or at the end, so a time such as 10:30 passes.
  expectNone("french", std::regex("[\\w)\\]](:(?=\\s|$)|[;!?]|%%|%(?![sd,0])|»)|«\\w"), "U+00A0 is missing");
}

// "%d win{s}": whatever is counted may be one.
TEST(Translations, HaveAFormForOne) {
  // Ends in an open lookahead that the next string closes; the words that may follow a number as
  // they are go in between. "%d wins" is a fault, while "%d win{s}" passes because the brace ends
  // the word. A literal 1 counts too, unless it belongs to a longer number.
  const std::string one = "(%[sd]|%,d|(^|[^\\d.,:/×-])1)(\\[/color\\])? (more )?(?!";
  // \xc2 is the first byte of U+00A0 in UTF-8, so a word before such a blank is still seen to end.
  const std::string many = ")[^\\s.,%{|\\[]+[sx](?=[\\s.,\\[\xc2]|$)";
  expectNone("english", std::regex(one + "is|was|has|opens|clears" + many), "write {s} for the plural");
  expectNone("french", std::regex(one + "fois|héros|dégâts|voix|avis|sans|requis|premiers" + many),
             "write {s} for the plural");
}

TEST(Translations, CountWithTheSignOfTimes) {
  for (const char* language : languages)
    expectNone(language, std::regex("(^|[^\\w\\]])[xX] ?(%[sd]|\\d)"), "write × for the letter x");
}

TEST(Translations, LeaveNoMarksForTheCodeToWrite) {
  // Finds string literals that begin with a colon, and a colon or percent sign joined on with +,
  // as in value + "%". One hit is reported for each source file.
  const std::regex mark("\"(: |：)[^\\n]|\\+ \"(:|：|%)");
  for (const char* room : {"gamecore", "gamelogic"})
    for (const fs::path& file : filesBelow(root() / "src" / room, {".cpp"})) {
      const std::string code = readFile(file).value_or("");
      std::smatch found;
      EXPECT_FALSE(std::regex_search(code, found, mark))
          << file.filename() << ": " << found[0]
          << " differs between languages: text(12961, name, value), fillText(\"%d%%\")";
    }
}

TEST(Translations, KeepErrorsWithinTheLineOfTheToast) {
  // German is measured as well, though the list at the top leaves it out.
  for (const char* language : {"chinese", "english", "french", "german"}) {
    Texts texts = textsOf(root() / "config/language" / language / "EErrorCode.json");
    texts.erase("EErrorCode.29999");  // shows translators how wide the line is
    for (const auto& [key, text] : texts) EXPECT_LT(layOut(text, Font::Text, 24).bounds.w, 710) << key << ": " << text;
  }
}

// The level line of a skill shows its ratio and its level value; a skill without a ratio shows the value alone.
TEST(Translations, TellSkillLevelsInAsManyNumbersAsTheSkillsHave) {
  const Json skills = jsonOf(root() / "config/hero/qn_heroSkillCsv.json");
  for (const Json& skill : skills.get_array()) {
    const auto& fields = skill.get_object();
    // The Chinese text is enough here, since the first test holds the other languages to the same
    // placeholders.
    const auto text = textsIn("chinese").find("heroSkill.descLevel." + textOf(fields.at("id")));
    if (text == textsIn("chinese").end() || text->second.empty()) continue;
    // A ratio that is absent and one that is 0 both mean a single "%s"; any other calls for
    // "%s%s".
    const Json* ratio = fields.if_contains("baseRatio");
    EXPECT_EQ(placeholders(text->second), ratio && numberOf(*ratio) != 0 ? "%s%s" : "%s") << text->first;
  }
}

// "Clear this chapter to unlock [Arena]": the chapter, or the next one, opens what stands in the brackets.
TEST(Translations, AnnounceWhatChaptersOpen) {
  // Maps a chapter to the English names of what it opens, gathered from the function table and
  // then from the elite chapters.
  std::map<int, std::set<std::string>> opened;
  const Json functions = jsonOf(root() / "config/qn_functionUnlockCsv.json");
  for (const Json& function : functions.get_array()) {
    const auto& fields = function.get_object();
    if (numberOf(fields.at("unlockType")) == 2)
      opened[numberOf(fields.at("unlockVal"))].insert(textsIn("english").at(textOf(fields.at("name"))));
  }
  const Json elite = jsonOf(root() / "config/forceElite/qn_forceEliteCsv.json");
  for (const Json& chapter : elite.get_array())
    opened[numberOf(chapter.get_object().at("mainId"))].insert(textsIn("english").at("functionUnlock.name.121"));
  for (int chapter = 1; chapter <= 36; ++chapter) {
    const std::string& text = textsIn("english").at("force.desc." + std::to_string(chapter));
    if (text.empty()) continue;
    // Cuts from behind the bracket to before the last character, so the text must end with "]". In
    // "Clear this chapter to unlock [Arena]" the bracket is at 29 of 36 characters, and 36 - 29 -
    // 2 = 5 leaves "Arena".
    const std::string name = text.substr(text.find('[') + 1, text.size() - text.find('[') - 2);
    // A chapter that opens nothing gets an empty set from [], so a text that announces something
    // for it fails.
    EXPECT_TRUE(opened[text.starts_with("Clear this") ? chapter : chapter + 1].contains(name)) << text;
  }
}

// A skill that a text names goes by its own name there.
TEST(Translations, NameSkillsAsTheyAreCalled) {
  const Texts english = textsOf(root() / "config/language/english/heroSkill.json");
  const Texts french = textsOf(root() / "config/language/french/heroSkill.json");
  for (const auto& [nameKey, name] : english) {
    if (!nameKey.starts_with("heroSkill.name.") || name.size() < 9) continue;  // "Sweep" may just be what he does
    for (const auto& [key, text] : english)
      if (key.starts_with("heroSkill.descBase.") && text.find(name) != text.npos) {
        // Where the English description has the English name, the French one must have the French
        // name. at() throws on a missing key, which fails the test too.
        EXPECT_THAT(french.at(key), testing::HasSubstr(french.at(nameKey))) << key;
      }
  }
}
