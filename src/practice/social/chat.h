// For features whose doings reach the chat. The guild's channel needs nothing but `data.LegionInfo->LegionId`.
//
//   json::object recruit(World& world, Player& player) {
//     return shareInChat(world, player, {.kind = EChatId::LegionInvite, .temp = 1, .params = {guild.name},
//                                        .data = toJson(guild.base), .detail = toJson(tipsOf(guild))});
//   }
//   {"CS_Chat_LegionInvite_Req", rule(recruit)}
#pragma once
#include "gamecore/social/chat_record.h"
#include "practice/world.h"

struct SharedInChat {
  EChatId kind{};
  int temp{};                         // the number of its title, "chatTemp.temp.5"
  std::vector<std::string> params{};  // for the gaps of that: texts, or keys of texts
  Json data{};                        // what the line shows
  Json detail{};                      // what a touch asks the server for: of a hero, a comment, a battle, a guild
};
// A line of that player in the world channel, for his whole server.
void postInChat(World& world, const Player& sender, const SharedInChat& share);
// The same at his own request: it counts against his cool-down. Gives the answer of the rule.
json::object shareInChat(World& world, Player& player, const SharedInChat& share);

// On the marquee of everybody who is in the game there: "scrollTemp.temp.41" with what fills it.
void announce(World& world, int serverId, int temp, std::vector<std::string> params);
