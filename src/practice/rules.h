// What players can do, as rows: a request, the rule that it follows, and the parts of the player's state that its
// answer carries whole. Everything else that the rule has changed is told by the answer's change record.
//
//   void openClue(Player& player, const OpenClueReq& request) {
//     refuseIf(player.data.BgzInfo->ClueCount > 0, ERefusal::AlreadyTaken);
//     player.pay({diamonds(50)});
//     player.data.BgzInfo.edit().ClueCount = 1;
//   }
//   extern const Feature bgzFeature{.rules = {{"GS_Bgz_OpenClue_Req", rule(openClue), {"BgzInfo"}},
//                                             {"GS_Bgz_Data_Req", {}, {"BgzInfo"}}}};
//
// The build finds the feature. A rule may return a json::object with further fields of its answer. What a client sends
// is not to be trusted: it is checked here, and refused with ERefusal. A refused rule has changed nothing, of anybody.
// Whatever concerns others is in world.h.
#pragma once
#include <functional>
#include <vector>

#include "gamebase/award.h"
#include "practice/world.h"

using Work = std::function<json::object(World& world, Player& player, const Json& request)>;

struct Rule {
  std::string_view request;
  Work work;
  std::vector<std::string_view> parts{};
  std::string_view answer{};  // another message than the request's "_Ack", or kNoAnswer
};
inline constexpr std::string_view kNoAnswer = "none";
// For a rule that chooses among answers: return answerAs("CS_Chat_ActionHero_Ack", {{"Hero", hero}});
json::object answerAs(std::string_view message, json::object record);

// What a feature does for a player at some occasion: a function of the player, or of the world and the player.
template <class Result, class... More>
class FeatureHook {
 public:
  FeatureHook() = default;
  FeatureHook(Result (*alone)(Player&, More...)) : alone_(alone) {}
  FeatureHook(Result (*inWorld)(World&, Player&, More...)) : inWorld_(inWorld) {}
  explicit operator bool() const { return alone_ || inWorld_; }
  Result operator()(World& world, Player& player, More... more) const {
    return alone_ ? alone_(player, more...) : inWorld_(world, player, more...);
  }

 private:
  Result (*alone_)(Player&, More...) = nullptr;
  Result (*inWorld_)(World&, Player&, More...) = nullptr;
};

// Goods of the VIP shop's table that a feature sells for real money. Orders, VIP experience and the deed of recharging
// are the affair of trade/orders.cpp.
struct Sale {
  // These goods are the feature's, and he may buy them now. Asked at the order, and again at the delivery: of what is
  // no longer offered by then he gets the contents.
  FeatureHook<bool, int> isOffered;
  FeatureHook<void, int> deliver;  // never refuses: he has paid
  std::string_view sync{};         // what his client asks for anew; VipShopInfo comes anyway
  // All that they bring him in the end, where it isn't what the goods table lists.
  FeatureHook<std::vector<Award>, int> contents{};
};

struct Feature {
  std::vector<Rule> rules{};
  // Without its row in the function table nothing of the feature begins or happens; its tables may be empty then.
  int func = 0;  // EFuncType; 0: it is always there

  // ---- For a player
  FeatureHook<void> begin{};     // once: when he is made, or at his first login since the feature exists
  FeatureHook<void> newDay{};    // on his first day, and once when he is back on a later one
  FeatureHook<bool> passTime{};  // before his requests and at his heartbeats; true has him fetch his whole state
  FeatureHook<void> arrive{};    // when he has entered the game: his client can be told what waits for him
  FeatureHook<void, const Deed&> did{};  // after a rule, for each of his deeds
  FeatureHook<void> review{};  // after those, whenever he may have changed: for goals that look at what he has

  // ---- For a server
  void (*makeUp)(World& world, Player& fellow) = nullptr;  // gives a made-up fellow his part of `data` (fellows.h)
  // Once for every day, at `closingHour`; for those missed while the game was closed, in their order, when it starts.
  void (*closeDay)(World& world, int serverId, Day day) = nullptr;
  int closingHour = 24;
  void (*live)(World& world, int serverId) = nullptr;  // about once a second while somebody is in the game there

  std::vector<Sale> sales{};
};
extern const std::vector<const Feature*> features;
std::string_view nameOf(const Feature& feature);
std::vector<const Feature*> playedFeatures();  // without those that are closed for good

// ---- Running them: for the gate, and for tests ----
struct BegunFeatures {
  static constexpr std::string_view kName = "begun";
  std::vector<std::string> names;
  FIELDS(names)
};
void beginFeatures(World& world, Player& player);  // those that have not begun for him yet
// The first thing in a transaction. True when he has to fetch his state.
bool passPlayerTime(World& world, Player& player);
// What they do unasked, after `first`. When one of them refuses, each works alone, and that one is left out and
// reported: it keeps no other from its own, and nobody from the game.
void letFeatures(World& world, const std::vector<const Feature*>& chosen, const std::function<void()>& first,
                 const std::function<void(const Feature&)>& work);

struct RuleAnswer {
  std::string message;  // empty for none
  json::object record;
};
// A request from first to last: time, rule, deeds, store. Throws a Refusal.
RuleAnswer followRule(World& world, Player* player, std::string_view request, const Json& record,
                      std::string_view sign = {});
// What the store does not take is refused, and logged.
void refusingUnsaved(const std::function<void()>& work);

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
template <class Result>
Work rule(Result (*work)(World&, Player&)) {
  return [work](World& world, Player& player, const Json&) {
    return rules_detail::run<Result>([&] { return work(world, player); });
  };
}
