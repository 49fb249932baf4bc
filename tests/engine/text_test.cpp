/*
 * Follows a text on its way to the screen: a key is looked up in the tables of the language in
 * use, placeholders and plural forms are filled, and the language itself comes from a saved
 * setting or the device's locale. That language is global state read when a text is looked up or
 * filled, so tests that compare languages set it first, through InLanguage or setLanguageConfig. A
 * key without a text shows itself, and a language that isn't shipped borrows from English.
 */
#include "gamebase/text.h"
#include "engine/settings.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "in_language.h"

TEST(Text, FillsPlaceholdersAndNothingElse) {
  LogCapture log;
  // Every fillText call runs while this table is built, so the LogCapture has to stand before it.
  // Widths are minimums and count the sign: 123 in %02d stays 123, -5 in %03d gives -05. The long
  // number is 2^53 + 1, which a double can't hold, so it shows that whole numbers don't pass
  // through one.
  const struct {
    std::string filled, expected;
  } cases[] = {
      {fillText("%s: %d/%02d", "赵云", 3, 7), "赵云: 3/07"},
      {fillText("%02d:%03d", 123, -5), "123:-05"},
      {fillText("%d %d %s", 2.9, "12", 2.5), "2 12 2.5"},
      {fillText("%d", 9007199254740993LL), "9007199254740993"},
      {fillText("50% off, 100%%, %5d %n %", 1), "50% off, 100%, %5d %n %"},
      {fillText("%s%s", "%s%d%n", "%%"), "%s%d%n%%"},
      {fillText("no argument %d"), "no argument %d"},
      {fillText("%s and %s", "one"), "one and %s"},
      {fillText("%0999999999d%", 1), "%0999999999d%"},
      {fillText("%,d/%,d", 8650, "-1234567"), "8,650/-1,234,567"},
  };
  for (const auto& [filled, expected] : cases) EXPECT_EQ(filled, expected);
  EXPECT_TRUE(log.contains("%s and %s"));
  // One warning for the whole table: arguments that run out are reported, while a call with none
  // at all, as in "no argument %d", is taken as plain text.
  EXPECT_EQ(log.lines.size(), 1u);
}

TEST(Text, WritesFractionsAndRatesAsTheLanguageDoes) {
  const InLanguage use(ELanguageType::fr);
  EXPECT_EQ(fillText("%s%% %s 100%%", 12.5, -0.25), "12,5\u00a0% -0,25 100\u00a0%");
  // Numbers take the French comma, but a string argument goes in untouched even if it looks like a
  // number.
  EXPECT_EQ(fillText("%s, %d", "12.5", 1), "12.5, 1") << "a player's name";
}

TEST(Text, HasAFormForOneThingAndAnotherForSeveral) {
  const InLanguage use(ELanguageType::en);
  const char* heroes = "%d hero{es} {is|are} left";
  EXPECT_EQ(fillText(heroes, 1), "1 hero is left");
  EXPECT_EQ(fillText(heroes, 0), "0 heroes are left");
  // A string argument picks the form too: "1,000" counts as several.
  EXPECT_EQ(fillText("%s star{s}", "1,000"), "1,000 stars");
  // Braces that hold no plural form must survive, since JSON is filled by the same function.
  EXPECT_EQ(fillText(R"({"Count": %d, "List": {}, "Next": {"Id": 2}})", 1),
            R"({"Count": 1, "List": {}, "Next": {"Id": 2}})");
  EXPECT_EQ(fillText("{s} %s", "{s}"), "{s} {s}");
  setLanguageConfig(ELanguageType::fr);
  // Zero is singular in French but plural in English, so the rule depends on the language and not
  // just on the number.
  EXPECT_EQ(fillText("%d victoire{s}", 0), "0 victoire");
}

TEST(Text, KeyWithoutATextShowsItself) {
  for (const auto language : {ELanguageType::en, ELanguageType::ph, static_cast<ELanguageType>(77)}) {
    const InLanguage use(language);
    EXPECT_EQ(getStringTable(99999), "stringTable.99999");
    EXPECT_EQ(getErrorCodeMap(-1), "EErrorCode.-1");
    EXPECT_EQ(getConfigTable(""), "");
  }
}

TEST(Text, OfServersShowsKeysInTheLanguageInUseAndNamesAsTheyAre) {
  const auto shown = [](const char* content) { return getContentString(fromJson<ContentRecord>(*parseJson(content))); };
  // Both the label and the parameter are keys here; the parameter has to be looked up before it is
  // filled in.
  const char* invitation = R"({"Label":"chatTemp.temp.5","Params":["peerage.name.1"]})";
  {
    const InLanguage use(ELanguageType::en);
    EXPECT_EQ(shown(invitation), "This is [Commoner], a hero I raised.");
  }
  const InLanguage use(ELanguageType::zh_cn);
  EXPECT_EQ(shown(invitation), fillText("这是我培养的顶级武将[%s]，快来看下吧。", getConfigTable("peerage.name.1")));
  EXPECT_EQ(getLayoutTextTable("Server"), "区服");
  // "Server" is a layout key, as the line above shows, yet as a parameter it stays as it is: a
  // player may bear such a name. The missing third argument leaves its %s standing.
  EXPECT_EQ(shown(R"({"Label":"%s: %d %s","Params":["Server",12]})"), "Server: 12 %s");
  EXPECT_EQ(shown(R"({"Label":"Music","Params":{}})"), "Music");
}

TEST(Text, InRecordsFollowsTheLanguage) {
  // Built before a language is chosen and filled under three of them, so the record must hold the
  // key and not the words found for it.
  const Text level{"stringTable.10014"};
  const InLanguage use(ELanguageType::en);
  EXPECT_EQ(fillText(level, 5), "Lv.5");
  setLanguageConfig(ELanguageType::zh_tw);
  EXPECT_EQ(fillText(level, 5), "5級");
  setLanguageConfig(ELanguageType::zh_cn);
  EXPECT_EQ(fillText(level, 5), "5级");
}

TEST(Text, ThatTheLanguageLacksComesFromEnglish) {
  using enum ELanguageType;
  for (const ELanguageType language : {de, ja, ph}) {
    const InLanguage use(language);
    EXPECT_FALSE(isLanguageShipped(language));
    EXPECT_EQ(text(10014, 5), "Lv.5");
    EXPECT_EQ(getLayoutTextTable("背包"), "Bag");
  }
  const InLanguage use(zh_tw);
  EXPECT_TRUE(isLanguageShipped(zh_tw));
  EXPECT_EQ(getLayoutTextTable("头像框"), "頭像框");
  // Bytes that are not valid UTF-8 have to pass through the conversion to traditional script
  // unchanged.
  EXPECT_EQ(getConfigTable("\xff\xfe"), "\xff\xfe");
}

TEST(Text, OfTheTraditionalScriptHasTheCharactersThatTheWordsNeed) {
  const InLanguage use(ELanguageType::zh_tw);
  // One simplified character can have several traditional ones, so words decide: 斗 stays in 三斗米, a
  // measure of rice, but becomes 鬥 in 战斗.
  const std::pair<const char*, const char*> cases[] = {
      {"凌统出手后摆脱挑衅", "凌統出手後擺脫挑釁"},
      {"%d天后刷新", "%d天後刷新"},
      {"一顿三斗米，战斗不停", "一頓三斗米，戰鬥不停"},
      {"击破并为被复制者解围", "擊破並為被複製者解圍"},
      {"装备背包已满", "裝備背包已滿"},
  };
  for (const auto& [simplified, traditional] : cases) EXPECT_EQ(getConfigTable(simplified), traditional);
}

TEST(Language, IsTheSavedOneOrElseTheDevices) {
  const InLanguage keep(g_eLanguage);
  using enum ELanguageType;
  // A usable saved number wins over the device, while "x" and "0" fall through to it. Script or
  // region separates the two Chinese forms, and "in" is the old code for Indonesian. An unknown
  // language gives English, but a wholly empty device string gives zh_cn.
  const struct {
    const char *saved, *device;
    ELanguageType expected;
  } cases[] = {
      {"8", "fr|fr_FR", ko},
      {"", "ko|ko_KR", ko},
      {"x", "zh|zh_CN_#Hans", zh_cn},
      {"0", "zh|zh-Hans-CN", zh_cn},
      {"", "zh|zh_TW", zh_tw},
      {"", "zh|zh-Hans-HK", zh_tw},
      {"", "in|in_ID", id},
      {"", "es|es_MX", spa},
      {"", "ms|ms_MY", en},
      {"", "", zh_cn},
      {"", "|", en},
      {"", "fr", fr},
  };
  for (const auto& [saved, device, expected] : cases) {
    setConfigValue("gamelanguage", std::string(saved));
    initLanguageConfig(device);
    EXPECT_EQ(g_eLanguage, expected) << saved << " " << device;
  }
  setLanguageConfig(ru);
  EXPECT_EQ(g_FontSizeAdd, -2);
  setLanguageConfig(spa);
  // The size correction made for Russian must be taken back by the next language.
  EXPECT_EQ(g_FontSizeAdd, 0);
  EXPECT_EQ(getLanguageKey(), "spa");
}
