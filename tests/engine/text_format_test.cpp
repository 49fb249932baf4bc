/*
 * Checks how times, counts and numerals are written, and that random picks don't repeat. Most rows
 * compare a formatter with a fixed string or with text() of a table entry, so formatter and wanted
 * text are looked up in the same language. That language is shared state: each of these tests sets
 * it first, and some change it on the way with setLanguageConfig.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/random.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "in_language.h"

namespace {
// Both strings are made while the list is built, before check runs, so the language has to be set
// before the call.
struct Case {
  std::string shown, expected;
};
constexpr double day = 86400, hour = 3600;

void check(std::initializer_list<Case> cases) {
  int row = 0;
  for (const auto& [shown, expected] : cases) EXPECT_EQ(shown, expected) << "case " << ++row;
}
}  // namespace

TEST(TimeText, ClocksRoundToTheNearestSecond) {
  const InLanguage use(ELanguageType::en);
  // Rounding comes before splitting, so 59.5 carries into the minute and 3599.7 shows as 60:00.
  // SprintfHHMMSS wraps at a day: 25 hours show 1, and -5 is five seconds before midnight. The
  // No24 form keeps all hours and rounds them down, so -5 is hour -1 and 59:55.
  check({
      {SprintfHHMMSS(90000), "01:00:00"},
      {SprintfHHMMSSNo24(100 * hour), "100:00:00"},
      {SprintfHHMMSS(59.4), "00:00:59"},
      {SprintfHHMMSS(59.5), "00:01:00"},
      {SprintfHHMMSS(-5), "23:59:55"},
      {SprintfHHMMSSNo24(-5), "-1:59:55"},
      {SprintfMMSS(3725), "02:05"},
      {SprintfMMSSHave60(3725), "60:00"},
      {SprintfDayHHMMSS(day - 1), "23:59:59"},
      {SprintfDayHHMMSS(2 * day), text(10026, 2)},
      {getPassTime1(-3), text(10021)},
      {getPassTime1(day + hour + 61), "1d 01:01:01"},
      {TimeMainBtn(0), ""},
      {TimeMainBtn(59), "00:59"},
      {TimeMainBtn(3599.7), "60:00"},
      {TimeMainBtn(7200), text(10614, 2)},
  });
  setLanguageConfig(ELanguageType::zh_cn);
  EXPECT_EQ(getPassTime1(6 * day + hour), "6天01:00:00");
  // The limit itself is outside: 5 minutes are 300 seconds, and 300 no longer counts.
  EXPECT_TRUE(inXMinutues(299, 5));
  EXPECT_FALSE(inXMinutues(300, 5));
}

TEST(TimeText, DurationsTakeTheWordingOfTheirLength) {
  const InLanguage use(ELanguageType::en);
  // Most of these cut off: 119.9 is one minute. getPassTime5D rounds minutes up, 299 seconds being
  // 5, and getExpireTime turns 0.3 into 1. Days are capped: 100 hours are more than 4 days but
  // show 3, and 10 days show 5.
  check({
      {getPassTime(100 * hour), text(10622, 3)},
      {getPassTime(30 * hour), text(10623, 1, 6)},
      {getPassTime(3725), text(10624, 1, 2)},
      {getPassTime(119.9), text(10625, 1)},
      {getPassTime(59.9), text(10626)},
      {getPassTime(-40), text(10626)},
      {getPassTimeShort(3725), text(10627, 1)},
      {getPassTime5D(10 * day), text(10622, 5)},
      {getPassTime5D(299), text(10629, 5)},
      {getPassTime2(day + hour + 62), text(10617, 1, 1, 1, 2)},
      {getPassTime2(3725), text(10618, 1, 2)},
      {getExpireTime(0.3), text(10616, 1)},
      {getExpireTime(61), text(10615, 1)},
  });
}

// 2024-03-01 01:30 in a zone eight hours ahead is still February in UTC.
TEST(TimeText, DateAndHourBelongToTheServersZone) {
  const InLanguage use(ELanguageType::en);
  // The zone is an offset in seconds added to the stamp: 17:30 UTC on 29 February and 28800
  // seconds make 01:30 on 1 March.
  constexpr double zone = 8 * hour, stamp = 1709227800;
  check({
      {SprintfYYYYMMDD(stamp, zone), "2024-03-01"},
      {SprintfMMDDHHMM(stamp, zone), "03-01 01:30"},
      {SprintfDDHH(stamp, zone), text(10621, 1, 1)},
      {SprintfMMDDHHMM(stamp, 0), "02-29 17:30"},
      {SprintfMMDDCh("2024-03-01 21:05:00"), text(10620, "03", "01")},
      {SprintfHHCh("2024-03-01 21:05:00"), text(10619, "21")},
  });
  EXPECT_EQ(GetTimeByDate("2024-03-01 01:30:00", zone), stamp);
  // A part that is no number counts as 0: 3600 + 0 + 5.
  EXPECT_EQ(GetTimeByStr("1:x:5"), 3605);
  EXPECT_EQ(SprintfHHCh("soon"), text(10619, ""));
}

TEST(CountText, ShortensLargeCounts) {
  {
    const InLanguage use(ELanguageType::en);
    // Shortening cuts and doesn't round: 9999999 is 9M. formatMoney starts at 99999 and
    // formatMoney2 at 10000, while formatBossHurt still writes 99999 in full. Text that is no
    // number passes unchanged.
    check({
        {formatMoney(99998), "99,998"},
        {formatMoney(-123456.5), "-123,456.5"},
        {formatMoney(99999), "99K"},
        {formatMoney(2345678), "2,345K"},
        {formatMoney(9999999), "9M"},
        {formatMoney("3/10"), "3/10"},
        {formatMoney2(9999), "9,999"},
        {formatMoney2(10000), "10K"},
        {formatMoney2("1000000"), "1M"},
        {formatBossHurt(99999), "99,999"},
        {formatBossHurt(23.4e9), "23G"},
        {foramatCurrency(2345678), "2,345,678"},
        {foramatCurrency(999), "999"},
        {text(11522, foramatCurrency(1000)), "1,000 VIP EXP earned"},
        {fixedText(2.0 / 3, 1), "0.7"},
        {setServerString(10023), "S-23"},
        {getNumberBig(7), "7"},
    });
  }
  const InLanguage use(ELanguageType::fr);
  // Formatting what is already formatted has to change nothing, even with the no-break spaces that
  // French puts between thousands.
  check({{foramatCurrency(foramatCurrency(2345678)), "2\u00a0345\u00a0678"},
         {formatMoney(12.5), "12,5"},
         {fixedText(0.66, 1), "0,7"}});
  setLanguageConfig(ELanguageType::spa);  // without texts of its own it reads English
  check({{foramatCurrency(2345678), "2,345,678"}, {formatMoney(12.5), "12.5"}});
  setLanguageConfig(ELanguageType::zh_cn);
  // Chinese counts in ten thousands, so 234567 gives 23, but 99999 still takes the K.
  check({{formatMoney(99999), "99K"}, {formatMoney(234567), text(10644, 23)}, {formatMoney2(10000), text(10644, 1)}});
}

TEST(CountText, WritesNumerals) {
  const InLanguage use(ELanguageType::zh_cn);
  const auto numeral = [](int n) { return getStringTable(10629 + n); };
  // Numerals are made up to 99; 100 stays in digits. Roman ones run from 1 to 10, and both
  // neighbours, 0 and 11, give nothing. getOperateTitleRoman takes the total and an index from 0:
  // a single title gets no number, and index 1 of 2 is the second.
  check({
      {getNumberBig(10), numeral(10)},
      {getNumberBig(20), text(10641, numeral(2))},
      {getNumberBig(15), text(10642, numeral(5))},
      {getNumberBig(47), text(10643, numeral(4), numeral(7))},
      {getNumberBig(100), "100"},
      {changeRoman(10), getStringTable(11811)},
      {changeRoman(0) + changeRoman(11), ""},
      {getOperateTitleRoman(1, 0), ""},
      {getOperateTitleRoman(2, 1), getStringTable(11803)},
  });
  setLanguageConfig(ELanguageType::en);
  EXPECT_EQ(getOperateTitleRoman(2, 1), " II");
}

TEST(Random, DrawsDifferentNumbers) {
  Random random(7);
  // Nine out of nine have to give each number from 1 to 9 once, which shows both the range and
  // that none repeats.
  EXPECT_THAT(getRandomIndex(9, 9, random), testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9));
  const auto drawn = getRandomIndex(20, 3, random);
  EXPECT_EQ(std::set<int>(drawn.begin(), drawn.end()).size(), 3u);
  // More than there are can't be drawn without repeating, so the result is shorter than asked.
  EXPECT_EQ(getRandomIndex(2, 5, random).size(), 2u);
}
