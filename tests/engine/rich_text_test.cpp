/*
 * Checks the text helpers: markup split into runs, word widths, names and chat texts that players
 * enter, table literals, and the colours of item qualities. Each is called directly with strings
 * and compared with a table or a few fixed results. Broken or hostile input is part of the
 * contract: it has to come out as plain text, as an empty table or with the bad bytes removed, and
 * must not stop the program.
 */
#include <gtest/gtest.h>

#include "gamebase/color.h"
#include "gamebase/literal.h"
#include "gamebase/markup.h"
#include "gamebase/player_text.h"
#include "gamebase/text.h"
#include "gamebase/word_width.h"
#include "in_language.h"

namespace {
// "a|red b|<3>": each run with its colour, if it has one.
std::string written(std::string_view text) {
  std::string out;
  for (const MarkupRun& run : parseString(text)) {
    if (!out.empty()) out += '|';
    if (run.color) out += fillText("#%d,%d,%d ", int(run.color->r), int(run.color->g), int(run.color->b));
    // A run with a face is an emoticon and is shown by its name; otherwise its text counts.
    out += run.face.empty() ? std::string(run.text) : fillText("<%s>", run.face);
  }
  return out;
}
}  // namespace

TEST(Markup, GivesRunsOfColourAndEmoticons) {
  const struct {
    // Colours don't nest: inside a coloured run a second colour tag is plain text and the first
    // closing tag ends the run, so a later closing tag stays visible. An unreadable colour gives
    // black, and a tag without an end colours the rest.
    const char *text, *runs;
  } cases[] = {
      {"plain", "plain"},
      {"", ""},
      {"a[color=0xFF0000]b[/color]c", "a|#255,0,0 b|c"},
      {"[color=0xFF0000]x[face=1]y[/color]", "#255,0,0 x|#255,0,0 <1>|#255,0,0 y"},
      {"[color=0xFF0000]a[color=0x00FF00]b[/color]c[/color]", "#255,0,0 a[color=0x00FF00]b|c[/color]"},
      {"[color=0xGG]a[/color]", "#0,0,0 a"},
      {"[face=]é[face=12", "[face=]é[face=12"},
      {"[[face=7]", "[|<7>"},
      {"[color=0x0000FF]open", "#0,0,255 open"},
  };
  for (const auto& [text, runs] : cases) EXPECT_EQ(written(text), runs) << text;
}

TEST(Markup, IsTakenOutOfPlainTexts) {
  // The tag with %s is a pattern still to be filled and stays, though its closing tag goes. Face
  // tags are left alone.
  EXPECT_EQ(removeColorString("[color=0x3CB317]赵云[/color] [color=%s]x[/color][face=3]["),
            "赵云 [color=%s]x[face=3][");
  // A real CR LF, the same written out with backslashes, and a bare line feed all end a line, and
  // each piece keeps one line feed.
  EXPECT_EQ(stringSplit("a\r\nb\\r\\nc\n"), (std::vector<std::string>{"a\n", "b\n", "c\n"}));
}

TEST(WordWidth, GoesByWholeCharacters) {
  // Measures up to the next space and grows with the font size: 82 at 30, half of it at 15. A text
  // that begins with a space gives 0.
  EXPECT_FLOAT_EQ(nextSpaceWidht("Hello world", 30), 82);
  EXPECT_FLOAT_EQ(nextSpaceWidht("Hello world", 15), 41);
  EXPECT_FLOAT_EQ(nextSpaceWidht("xyz", 30), 48);
  EXPECT_FLOAT_EQ(nextSpaceWidht(" world", 30), 0);
  // The characters take two, three and four bytes, yet count once each: 6 for the letter and the
  // full size for both others.
  EXPECT_FLOAT_EQ(nextSpaceWidht("é武\U0001F600", 10), 6 + 10 + 10);
}

TEST(PlayerText, KeepsOnlyWhatNamesMayHold) {
  EXPECT_FALSE(filter_spec_chars("赵 yun_1").changed);
  // This variant also drops the space and the underscore, which the first one lets through.
  EXPECT_EQ(filter_spec_chars_2("赵 yun_1"), "赵yun1");
  EXPECT_TRUE(filter_spec_chars("né!").changed);
  // The accented letter goes with both its bytes. The lone \xE4 announces a longer character but
  // must not swallow the z behind it.
  EXPECT_EQ(filter_spec_chars("n\xC3\xA9!\xFE\xFF\xE4z").text, "nz");
}

TEST(PlayerText, FindsSensitiveWordsInWhateverCase) {
  EXPECT_TRUE(isValidText("Guan Yu 关羽"));
  EXPECT_FALSE(isValidText("x加qQ123"));
  EXPECT_FALSE(isValidText("O'Neill"));
  // The stars go by bytes, not characters: the two Chinese characters take three bytes each and
  // become six stars.
  EXPECT_EQ(repValidText("FuCk! 外挂 fine"), "****! ****** fine");
  EXPECT_TRUE(isValidText("妈妈的生日, en retard, big 大麻烦"));
}

TEST(PlayerText, ProposesNamesThatPlayersMayHave) {
  // The fixed seed makes a failing name come up again in the next run.
  Random random(7);
  for (const ELanguageType language :
       {ELanguageType::zh_cn, ELanguageType::zh_tw, ELanguageType::vi, ELanguageType::fr}) {
    const InLanguage in(language);
    std::set<std::string> names;
    for (int i = 0; i < 300; ++i) names.insert(randomName(random));
    EXPECT_GT(names.size(), 200u);
    for (const std::string& name : names) {
      EXPECT_FALSE(filter_spec_chars(name).changed) << name;
      EXPECT_TRUE(isValidText(name)) << name;
      // The lengths are in bytes, so a name of two Chinese characters already counts as 6.
      EXPECT_TRUE(name.size() >= 4 && name.size() <= MAX_ROLENAME_LEN) << name;
      EXPECT_EQ(name.find(' ') != name.npos, language == ELanguageType::fr) << name;
    }
  }
}

TEST(Literal, ReadsValuesAndRunsNothing) {
  // The syntax is that of Lua tables. Entries without a key are numbered from 1 and win over an
  // explicit [1]; nil leaves a gap, and a table with gaps or named keys becomes a record. Calls,
  // sums, unfinished text and anything left over behind the value give an empty table.
  const struct {
    const char *text, *json;
  } cases[] = {
      {"{130,430}", "[130,430]"},
      {" { 1 ; -2.5 , 1e3, } ", "[1,-2.5,1000]"},
      {R"({x=1,["名"]='a\n\65\"',[3]={true,false}})", R"({"x":1,"名":"a\nA\"","3":[true,false]})"},
      {"{[1]=5,7,nil,9}", R"({"1":7,"3":9})"},
      {"9007199254740993", "9007199254740993"},
      {"nil", "null"},
      {"", "{}"},
      {"{1,2", "{}"},
      {"1+2", "{}"},
      {"os.exit()", "{}"},
      {"{1}{2}", "{}"},
      {"'open", "{}"},
  };
  for (const auto& [text, json] : cases) EXPECT_EQ(toText(unserializeValue(text)), json) << text;
  EXPECT_EQ(toText(parseStr2Table("[1,[2,3]]")), "[1,[2,3]]");
  // A hundred thousand levels have to be refused by depth before the stack runs out.
  EXPECT_EQ(toText(unserializeValue(std::string(100000, '{'))), "{}");
}

TEST(Color, OfAQualityHoldsForTheNearestOne) {
  // Qualities outside the range take the colour at its nearer end: 0 the first one, 12 the last.
  EXPECT_EQ(getItemColor(0), FONT_COLOR_WHITE);
  EXPECT_EQ(getItemColor(12), FONT_COLOR_PLATINUM);
  EXPECT_EQ(getBagFrameTex(1), "image/qn_bag/bag_frame2.png");
  // Sends the hex form through the markup parser and compares it with the colour value, so the two
  // lists can't drift apart.
  for (int quality = 1; quality <= 8; ++quality)
    EXPECT_EQ(getItemColor(quality), parseString(getRichColorString("x", getItemColorHex(quality))).at(0).color);
  Label name("吕布");
  setColorName(name, 8);
  EXPECT_EQ(name.style().fillBottom, LABEL_COLOR_QUALITY.bottom);
  // The same label is used again on purpose: the lower colour of quality 8 must be cleared, or 7
  // would keep a gradient.
  setColorName(name, 7);
  EXPECT_EQ(name.style().fill, FONT_COLOR_ORANGE);
  EXPECT_FALSE(name.style().fillBottom);
}
