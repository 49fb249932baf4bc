// Things for the tests of the bag.
#pragma once

// Item ids and two JSON player files for a bag: kFullBag gives the four boxes and kFrameProps by
// type, id and count, while kExpiredProps sets PropsList with and without ExpireTm.
inline constexpr int kRandomBox = 1001001, kTenAtOnceBox = 1014001, kChoiceBox = 2000001, kPiecesBox = 3010001;
inline constexpr int kSaleItem = 5032001, kFrameProps = 3000001, kSword = 1050102;

inline constexpr const char* kFullBag = R"({"give": [[9, 1001001, 135], [9, 1014001, 15], [9, 2000001, 3],
  [9, 3010001, 50], [9, 4004001, 1], [2, 3000001, 1]]})";
inline constexpr const char* kExpiredProps = R"({"data": {"PropsList": [{"Id": 1000003, "Count": 2, "ExpireTm": 5},
  {"Id": 1000001, "Count": 4}, {"Id": 1000005, "Count": 3, "ExpireTm": 5}]}})";
