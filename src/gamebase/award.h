// An amount of one resource: what is given, asked as a price, or dropped. Data files write the triple
// [type, id, count], servers the record {Type, Id, Count}; both are read, the record is written.
#pragma once
#include <span>

#include "gamebase/record.h"
#include "gamebase/types.h"

struct Award {
  EResourceType type{};
  int id{};
  double count{};
  double chance{1};  // a fourth value in the drop lists of elite stages
  bool bHave{};      // a hero that the player had before this answer; shown as fragments
  bool operator==(const Award& other) const { return type == other.type && id == other.id && count == other.count; }
};

template <>
struct RecordCodec<Award> {
  static void read(Award& award, const Json& value);
  static Json write(const Award& award);
};

// An amount of one money, such as EMoneyType::Gold.
constexpr Award coins(int moneyType, double count) { return {EResourceType::Money, moneyType, count}; }
constexpr Award diamonds(double count) { return coins(EMoneyType::Diamond, count); }

// One award for each resource, in the order of first appearance.
std::vector<Award> mergeAwards(std::span<const Award> awards);
