/*
 * Takes JSON text through parseJson and fromJson into structs and back through toJson and toText,
 * and checks the number conversions beside it. The structs name their fields with FIELDS or
 * FIELDS_OF, and the written text follows that order. Reading a record is lenient: a value of the
 * wrong kind is converted or leaves the default, and a number too large for its field is held at a
 * limit with a warning. Text that isn't JSON gives no value at all, so the result of parseJson has
 * to be tested or known to be good before it is used.
 */
#include "gamebase/record.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "gamebase/attr.h"
#include "gamebase/part.h"

namespace {
enum class Kind { None, Sword, Bow };
struct Item {
  int Id{};
  double Rate{1};
  FIELDS(Id, Rate)
};
struct Whole {
  std::string Name;
  Kind Type{};
  long long Guid{};
  bool Open{};
  std::optional<int> Limit;
  std::vector<Item> Parts;
  std::map<int, std::string> Marks;
  FIELDS(Name, Type, Guid, Open, Limit, Parts, Marks)
};
// The fields of the base come first, so a More is written as Id, Rate, Extra.
struct More : Item {
  int Extra{};
  FIELDS_OF(Item, Extra)
};
// Has fields that may be absent, each in another form: Part, optional record and optional list.
// Empty ones are left out when the record is written.
struct Holder {
  Part<Item> One;
  std::optional<Item> Two;
  std::optional<std::vector<int>> List;
  std::vector<Attr> Attrs;
  FIELDS(One, Two, List, Attrs)
};

// The parse result is dereferenced at once, so the text must be valid JSON.
Whole read(const char* text) { return fromJson<Whole>(*parseJson(text)); }
}  // namespace

TEST(Record, GoesToTextAndBackUnchanged) {
  // The Guid is 2^53 + 1, which a double can't hold, so a detour through floating point would
  // change its last digit. The Limit of 0 must stay apart from an absent one.
  const char* text = R"({"Name":"赵云","Type":2,"Guid":9007199254740993,"Open":true,"Limit":0,)"
                     R"("Parts":[{"Id":1,"Rate":0.07},{"Id":2,"Rate":1}],"Marks":{"3":"a","12":"b"}})";
  EXPECT_EQ(toText(toJson(read(text))), text);
}

TEST(Record, KeepsDefaultsWhereAFieldIsAbsentOrDoesNotFit) {
  // The number 7 becomes the text "7" and the text "1" the enum value 1, which is Sword. Null, a
  // record without entries and an unknown field leave things as they were.
  const Whole whole = read(R"({"Name":7,"Type":"1","Guid":null,"Parts":{},"Marks":[],"Limit":null,"Unknown":[1]})");
  EXPECT_EQ(whole.Name, "7");
  EXPECT_EQ(whole.Type, Kind::Sword);
  EXPECT_EQ(whole.Guid, 0);
  EXPECT_FALSE(whole.Limit);
  EXPECT_TRUE(whole.Parts.empty());
  // An Id far out of range doesn't disturb its neighbour: Rate keeps its default of 1.
  EXPECT_EQ(read(R"({"Parts":[{"Id":1e300}]})").Parts.at(0).Rate, 1);
  EXPECT_EQ(read("[1,2]").Name, "");
}

TEST(Record, SaysWhichNumberWasTooLarge) {
  const LogCapture log;
  // The same number stands in three fields, but only the int is too small for it. It is held at
  // 2,000,000,000 and gives the one warning; the long long and the double take it silently.
  EXPECT_EQ(read(R"({"Guid": 5000000000, "Parts": [{"Id": 5000000000, "Rate": 5000000000}]})").Parts.at(0).Id,
            2'000'000'000);
  ASSERT_EQ(log.lines.size(), 1u);
  EXPECT_EQ(log.lines[0], "warning: Id can't be so large: 5000000000");
}

TEST(Record, ReadsAListWrittenAsARecordInItsOrder) {
  // The Ids fall from 5 to 4 while the keys rise, so a list sorted by Id would fail here.
  const Whole whole = read(R"({"Parts":{"1":{"Id":5},"2":{"Id":4}}})");
  ASSERT_EQ(whole.Parts.size(), 2u);
  EXPECT_EQ(whole.Parts[0].Id, 5);
}

TEST(Record, AddsFieldsToThoseOfItsBase) {
  const More more = fromJson<More>(*parseJson(R"({"Id":3,"Extra":4})"));
  EXPECT_EQ(toText(toJson(more)), R"({"Id":3,"Rate":1,"Extra":4})");
}

TEST(Record, HoldsAPartOnlyWhenARecordWasSent) {
  const struct {
    const char* text;
    // Null, 0 and an empty text count as nothing sent, while an empty record or an empty array
    // counts as sent.
    bool there;
  } cases[] = {{"{}", false}, {R"({"One":null,"Two":0,"List":""})", false}, {R"({"One":{},"Two":[],"List":{}})", true}};
  for (const auto& [text, there] : cases) {
    const Holder holder = fromJson<Holder>(*parseJson(text));
    EXPECT_EQ(bool(holder.One), there) << text;
    EXPECT_EQ(bool(holder.Two), there) << text;
    EXPECT_EQ(bool(holder.List), there) << text;
    // Holds in the cases without a part too: reading through an absent Part gives an Item with its
    // defaults.
    EXPECT_EQ(holder.One->Rate, 1) << text;
  }
  const char* whole = R"({"One":{"Id":2,"Rate":1},"Attrs":[[1,2,0.5],[4,1,10,3]]})";
  EXPECT_EQ(toText(toJson(fromJson<Holder>(*parseJson(whole)))), whole);
}

TEST(Json, RefusesDeepNestingAndBrokenText) {
  // A million open brackets would exhaust the stack of a parser that recursed without a limit; the
  // depth has to be refused first.
  EXPECT_FALSE(parseJson(std::string(1'000'000, '[')));
  EXPECT_FALSE(parseJson(R"({"a":1)"));
}

TEST(Json, WritesOnlyWhatItReads) {
  Json deep = 1;
  for (int i = 0; i < 70; ++i) deep = json::array({std::move(deep), 0});
  const double infinite = std::numeric_limits<double>::infinity();
  // None of these has a direct JSON form: stray bytes, a character cut short, an overlong form, a
  // surrogate, a code point above U+10FFFF, infinities and 71 levels of nesting. What is written
  // for them must still parse.
  for (const Json& value : {Json("\xff\xfe"), Json("cut \xe5\x88"), Json("\xc0\x80"), Json("\xed\xa0\x80"),
                            Json("\xf4\x90\x80\x80"), Json{{"\xff", 1}}, Json(infinite), Json(-infinite), deep})
    EXPECT_TRUE(parseJson(toText(value))) << toText(value);
  // One bad byte becomes one replacement character, and the valid characters around it stay whole.
  EXPECT_EQ(toText(Json("é\xff刘😀")), "\"é\uFFFD刘😀\"");
}

TEST(Json, EscapesWhatAQueryWouldCut) {
  const Json value = {{"a", "x&y+z=1;%#"}};
  EXPECT_EQ(toQueryText(value), R"({"a":"x\u0026y\u002bz=1\u003b\u0025\u0023"})");
  EXPECT_EQ(*parseJson(toQueryText(value)), value);
}

TEST(NumberText, IsShortestFormAndReadsBack) {
  // Numbers are written with 14 significant digits. That hides the rounding error of 0.07 * 100,
  // which is slightly above 7 as a double, and rounds 9007199254740992 to 9.007199254741e+15.
  const struct {
    double value;
    const char* text;
  } cases[] = {{0.07 * 100, "7"},
               {1.0 / 3, "0.33333333333333"},
               {-2.5, "-2.5"},
               {1e20, "1e+20"},
               {9007199254740992.0, "9.007199254741e+15"}};
  for (const auto& [value, text] : cases) EXPECT_EQ(numText(value), text);
  // A text counts only as a whole: blanks around it are ignored and hexadecimal is read, but "1a"
  // gives 0, not 1. The words for infinity and not-a-number give 0 too.
  const struct {
    const char* text;
    double value;
  } texts[] = {{"", 0},   {"abc", 0}, {" 12 ", 12}, {"0xff", 255}, {"-1.5", -1.5},
               {"1a", 0}, {"nan", 0}, {"inf", 0},   {"1e3", 1000}};
  for (const auto& [text, value] : texts) EXPECT_EQ(toNumber(text), value) << text;
  // Halves go upwards, not away from zero: 2.5 becomes 3 and -2.5 becomes -2.
  EXPECT_EQ(toInt("2.5"), 3);
  EXPECT_EQ(roundToInt(-2.5), -2);
}
