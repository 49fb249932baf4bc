// What players can do, as rows: a request, the rule that it follows, and the parts of the player's state that its
// answer carries whole. Everything else that the rule has changed is told by the answer's change record.
//
//   void openClue(Player& player, const OpenClueReq& request) {
//     refuseIf(player.data.BgzInfo->ClueCount > 0, ERefusal::AlreadyTaken);
//     player.pay({{EResourceType::Money, EMoneyType::Diamond, 50}});
//     player.data.BgzInfo.edit().ClueCount = 1;
//   }
//   extern const Feature bgzFeature{.rules = {{"GS_Bgz_OpenClue_Req", rule(openClue), {"BgzInfo"}},
//                                             {"GS_Bgz_Data_Req", {}, {"BgzInfo"}}}};
//
// The build finds the feature. A rule may return a json::object with further fields of its answer. What a client
// sends is not to be trusted: it is checked here, and refused with ERefusal. A refused rule has changed nothing.
#pragma once
#include <functional>
#include <vector>

#include "practice/world.h"

using Work = std::function<json::object(World& world, Player& player, const Json& request)>;

struct Rule {
  std::string_view request;
  Work work;
  std::vector<std::string_view> parts{};
};

struct Feature {
  std::vector<Rule> rules;
  void (*begin)(Player& player) = nullptr;     // a new player gets what he starts with
  void (*newDay)(Player& player) = nullptr;    // what counts by the day starts anew
  bool (*passTime)(Player& player) = nullptr;  // what grows by itself has grown; false when nothing has
};
extern const std::vector<const Feature*> features;

// A rule takes the player, and the request as a record of its own; before them the world, if others are concerned.
namespace rules_detail {
template <class Result, class Call>
json::object run(Call call) {
  if constexpr (std::is_void_v<Result>) {
    call();
    return {};
  } else {
    return call();
  }
}
}  // namespace rules_detail
template <class Result>
Work rule(Result (*work)(Player&)) {
  return
      [work](World&, Player& player, const Json&) { return rules_detail::run<Result>([&] { return work(player); }); };
}
template <class Result, class Request>
Work rule(Result (*work)(Player&, const Request&)) {
  return [work](World&, Player& player, const Json& request) {
    return rules_detail::run<Result>([&] { return work(player, fromJson<Request>(request)); });
  };
}
template <class Result, class Request>
Work rule(Result (*work)(World&, Player&, const Request&)) {
  return [work](World& world, Player& player, const Json& request) {
    return rules_detail::run<Result>([&] { return work(world, player, fromJson<Request>(request)); });
  };
}
