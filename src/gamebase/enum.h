// Enumerations whose members can be walked and looked up by name.
//
//   ENUM(ERarityType, R = 1, SR, SSR);
//
//   ERarityType rarity = ERarityType::SR;   // a type of its own ...
//   hero.Rarity >= ERarityType::SSR         // ... whose members count as whole numbers, as data and messages hold them
//   enumName<ERarityType>(2)                // "SR"; "" when no member has that number
//   enumValue<ERarityType>("SSR")           // 3; nothing when no member has that name
//   for (const EnumMember& member : enumMembers<ERarityType>())
//
// What takes numbers from data or messages takes an int. A member may be given a number or an earlier member's name.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

struct EnumMember {
  std::string_view name;
  int value;
};

// The members stay inside the struct, so that several enumerations can have a member of the same name.
#define ENUM(Name, ...)                                                       \
  struct Name##Members {                                                      \
    enum Name : int { __VA_ARGS__ };                                          \
    friend constexpr std::string_view enumText(Name) { return #__VA_ARGS__; } \
  };                                                                          \
  using Name = Name##Members::Name

namespace enum_detail {
std::vector<EnumMember> readMembers(std::string_view text);
std::string_view nameOf(const std::vector<EnumMember>& members, int value);
std::optional<int> valueOf(const std::vector<EnumMember>& members, std::string_view name);
}  // namespace enum_detail

template <class E>
const std::vector<EnumMember>& enumMembers() {
  static const std::vector<EnumMember> members = enum_detail::readMembers(enumText(E{}));
  return members;
}
template <class E>
std::string_view enumName(int value) {
  return enum_detail::nameOf(enumMembers<E>(), value);
}
template <class E>
std::optional<int> enumValue(std::string_view name) {
  return enum_detail::valueOf(enumMembers<E>(), name);
}
