/*
 * Reads the same three rows into tables with different options and checks which rows come back, by
 * position, id or pair, and in which order. Filters, sorting and the naming of item sources take
 * effect during read; the sources go to the shared mxGetWayItemTable, which no test here empties.
 * The remaining tests cover a file that can't be loaded, the comparison of versions and the rules
 * by which item ways are kept or dropped.
 */
#include "gamebase/table.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "gamebase/version.h"
#include "gamecore/data_config.h"

namespace {
struct Stair {
  int id{}, lvl{};
  std::vector<Award> awardList;
  FIELDS(id, lvl, awardList)
};
constexpr auto sourceOfTests = source<EItemGetWayType::GetWay_Sign, &Stair::awardList>;

// Joins the levels so that one comparison checks both the choice and the order of rows. The levels
// need to be single digits to stay distinct.
std::string levels(std::span<const Stair> stairs) {
  std::string out;
  for (const Stair& stair : stairs) out += numText(stair.lvl);
  return out;
}
// Two rows share id 2, with the higher level first, so the order of the file and that by level
// differ. Only the last has awards; the others leave the list empty.
const Json stairs =
    *parseJson(R"([{"id":2,"lvl":3},{"id":1,"lvl":2},{"id":2,"lvl":1,"awardList":[[5,990001,1,0.5]]}])");
}  // namespace

TEST(Table, FindsRowsByPositionIdOrPair) {
  Table<Stair> byPlace{"qn_stairs", fallback(1)}, byId{"qn_stairs", by<&Stair::id>};
  Table<Stair> byPair{"qn_stairs", by<&Stair::id, &Stair::lvl>};
  for (DataFile* file : std::initializer_list<DataFile*>{&byPlace, &byId, &byPair}) file->read(stairs);

  EXPECT_EQ(byPlace.getRecord(2)->lvl, 2);
  LogCapture log;
  // Positions count from 1. There is no ninth row, so the first one is given, as fallback(1) says,
  // and the miss is logged without the "qn_" of the name.
  EXPECT_EQ(byPlace.getRecord(9)->lvl, 3);
  EXPECT_TRUE(log.contains("can not find stairs: 9"));
  EXPECT_EQ(byId.getRecord(2)->lvl, 3);
  EXPECT_EQ(levels(byId.getRecords(2)), "31");
  EXPECT_EQ(byId.getRecord(3), nullptr);
  EXPECT_EQ(byPair.getRecord(2, 1)->awardList.at(0).chance, 0.5);
  // The second key sorts the rows of one id; by id alone they keep the order of the file.
  EXPECT_EQ(levels(byPair.getRecords(2)), "13");
  EXPECT_EQ(levels(byPair.getRecords(7)), "");
}

TEST(Table, SortsFiltersAndNamesSourcesAsItLoads) {
  Table<Stair> table{"qn_stairs", sourceOfTests,
                     [](std::vector<Stair>& rows) { std::erase_if(rows, [](const Stair& s) { return s.id == 1; }); },
                     sortedBy<&Stair::lvl, Descending>};
  table.read(stairs);
  EXPECT_EQ(levels(table.records), "31");
  ASSERT_EQ(mxGetWayItemTable.getWays(990001).size(), 1u);
  EXPECT_EQ(mxGetWayItemTable.getWays(990001)[0].itemType, EResourceType::HeroFrag);
}

TEST(Table, StopsAtAFileThatItCannotRead) {
  const std::string path = "config/no_such_table";
  Table<Stair> table{path.c_str()};
  EXPECT_THAT([&] { table.load(); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(path)));
}

TEST(Version, ComparesMajorsAsTextAndMinorsAsNumbers) {
  // As text "v10" comes before "v9" but after "v1", so v9.1 counts v10.0 as released and v1.5
  // doesn't. As a number 11 is more than 5, though as text it would be less.
  const mxVersionMgr version("v1.5"), ninth("v9.1");
  const struct {
    const char* asked;
    bool released;
  } cases[] = {{"v1.4", true}, {"V1.5", true},   {"v1.11", false}, {"v3.0", false},
               {"v2", false},  {"v10.0", false}, {"v1.5b", true},  {"", false}};
  for (const auto& [asked, released] : cases) EXPECT_EQ(version.isReleased(asked), released) << asked;
  EXPECT_TRUE(ninth.isReleased("v10.0"));
  EXPECT_EQ(version.getMaxRoleLevel(), 80);
  EXPECT_EQ(mxVersionMgr("v4.5").getMaxGemsComposeLevel(), 9);
}

TEST(ItemWays, KeepTheFirstOfAWayAndForgetThePlayersOwn) {
  mxGetWayItems ways;
  ways.addComonItem(7, EItemGetWayType::GetWay_Sign, EResourceType::Equip);
  ways.addComonItem(7, EItemGetWayType::GetWay_Sign, EResourceType::Item);
  ways.addPlayerItem(7, EItemGetWayType::GetWay_DirectBuy, EResourceType::Item);
  ways.addPlayerItem(7, EItemGetWayType::GetWay_DirectBuy, EResourceType::Item);
  // One way of each kind is left: the second entry for the same item and way is ignored, even with
  // another type.
  ASSERT_EQ(ways.getWays(7).size(), 2u);
  EXPECT_EQ(ways.getWays(7)[0].itemType, EResourceType::EquipFrag);
  ways.dropPlayerItems();
  EXPECT_EQ(ways.getWays(7).size(), 1u);
}
