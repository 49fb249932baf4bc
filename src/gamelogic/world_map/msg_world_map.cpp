/*
 * Sends the requests of the world map and lists what is done with each answer. A request only goes
 * out, and its result comes back through worldMapAnswers, where each row stores the new state in
 * the domain and some then post an event for the windows to redraw on. The opening of fog and the
 * full data bring a whole WorldInfo, the other answers only the members that changed. Because
 * those are merged into what is there, the full data has to arrive first.
 */
#include "gamelogic/world_map/msg_world_map.h"

#include "gamecore/domain/world_map_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/paid_answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/world_map/screens.h"

// The mark to open travels beside the body, which is empty either way. The row of the answer looks
// for it, so data fetched quietly updates the domain without bringing up the map.
void GS_World_Data_Req(bool open) {
  if (open)
    send("GS_World_Data_Req", {}, {{"open", true}});
  else
    sendQuietly("GS_World_Data_Req");
}
// The number is that of a region in the fog table, not of the tile that was tapped.
void GS_World_OpenFog_Req(int fogId) { send("GS_World_OpenFog_Req", {{"FogId", fogId}}); }
void GS_World_MainCityUpgrade_Req() { send("GS_World_MainCityUpgrade_Req"); }
void GS_World_TechUpgrade_Req(int techId) { send("GS_World_TechUpgrade_Req", {{"TechId", techId}}); }
// The three collecting requests carry no amount. What was really gathered is known from the domain
// members in the answer, not from what the window showed.
void GS_World_FoodCollect_Req() { send("GS_World_FoodCollect_Req"); }
void GS_World_WoodCollect_Req() { send("GS_World_WoodCollect_Req"); }
void GS_World_PeopleCollect_Req() { send("GS_World_PeopleCollect_Req"); }
// Fields and woods name their place, because the level is kept for each node. The main city and
// the smithy are raised without one.
void GS_WorldFarmland_Upgrade_Req(int nodeId) { send("GS_WorldFarmland_Upgrade_Req", {{"NodeId", nodeId}}); }
void GS_WorldWoodland_Upgrade_Req(int nodeId) { send("GS_WorldWoodland_Upgrade_Req", {{"NodeId", nodeId}}); }
void GS_WorldSmithy_Upgrade_Req() { send("GS_WorldSmithy_Upgrade_Req"); }
// This takes a template's number and the cast below a craft's. Both are plain ints, so the
// compiler won't notice if they are mixed up.
void GS_WorldSmithy_CraftActive_Req(int templateId) {
  send("GS_WorldSmithy_CraftActive_Req", {{"TemplateId", templateId}});
}
void GS_WorldSmithy_Cast_Req(int craftId, int count) {
  send("GS_WorldSmithy_Cast_Req", {{"CraftId", craftId}, {"Count", count}});
}
// Completing, speeding up and cancelling take an index, not the craft number with which the cast
// was started.
void GS_WorldSmithy_CastComplete_Req(int index) { send("GS_WorldSmithy_CastComplete_Req", {{"Index", index}}); }
void GS_WorldSmithy_CastSpeed_Req(int index) { send("GS_WorldSmithy_CastSpeed_Req", {{"Index", index}}); }
void GS_WorldSmithy_CastCancel_Req(int index) { send("GS_WorldSmithy_CastCancel_Req", {{"Index", index}}); }
// Three ints in a row: node, question, answer. A swapped pair still compiles and is sent under the
// wrong names.
void GS_WorldEvent_Ask_Req(int nodeId, int questionId, int answer) {
  send("GS_WorldEvent_Ask_Req", {{"NodeId", nodeId}, {"QuestionId", questionId}, {"Answer", answer}});
}
void GS_WorldEvent_AskEnd_Req(int nodeId) { send("GS_WorldEvent_AskEnd_Req", {{"NodeId", nodeId}}); }
// No price goes with the roll. The dice window compares the cost with the player's diamonds before
// it calls this.
void GS_WorldEvent_Rolling_Req(int nodeId) { send("GS_WorldEvent_Rolling_Req", {{"NodeId", nodeId}}); }
void GS_WorldEvent_RollingEnd_Req(int nodeId) { send("GS_WorldEvent_RollingEnd_Req", {{"NodeId", nodeId}}); }
// From here on the requests carry no fields, and their answers only update the domain: no event is
// posted, so a window that needs them must read the domain itself.
void GS_WorldCity_Data_Req() { send("GS_WorldCity_Data_Req"); }
void GS_WorldCity_NodeData_Req() { send("GS_WorldCity_NodeData_Req"); }
void GS_WorldCity_FightStart_Req() { send("GS_WorldCity_FightStart_Req"); }
void GS_WorldCity_FightResult_Req() { send("GS_WorldCity_FightResult_Req"); }
void GS_WorldCity_Refresh_Req() { send("GS_WorldCity_Refresh_Req"); }
void GS_WorldCity_RefreshCD_Req() { send("GS_WorldCity_RefreshCD_Req"); }
void GS_WorldMarket_Upgrade_Req() { send("GS_WorldMarket_Upgrade_Req"); }
void GS_WorldMarket_ShopBuy_Req() { send("GS_WorldMarket_ShopBuy_Req"); }
void GS_WorldMarket_ShopRefresh_Req() { send("GS_WorldMarket_ShopRefresh_Req"); }
void GS_WorldVillage_Upgrade_Req() { send("GS_WorldVillage_Upgrade_Req"); }

namespace {
// Takes the whole domain from the answer's WorldInfo member. Unlike keepOfDomain it doesn't need
// an earlier one, so this is how the first domain comes in.
void keepDomain(const Answer& answer) { answer["WorldInfo"].into(g_Self->kWorldMapHandler->WorldInfo); }

// The members of the domain that the answer carries take the place of the old ones, once there is a domain.
void keepOfDomain(const Answer& answer) {
  // With no domain yet there is nothing to merge into, and an answer that is no JSON object has no
  // members to take. Both leave everything as it was.
  Part<WorldInfo>& domain = g_Self->kWorldMapHandler->WorldInfo;
  if (!domain || !answer.record.is_object()) return;
  // The domain goes through JSON so that members can be matched by name without a list of them
  // here. If an answer holds Resource and a name the domain doesn't have, Resource is replaced and
  // the other is ignored. A member is replaced as a whole, not merged field by field, so an answer
  // must carry it complete.
  Json whole = toJson(*domain);
  for (const auto& [name, member] : answer.record.get_object())
    if (Json* const held = whole.get_object().if_contains(name)) *held = member;
  domain.set(fromJson<WorldInfo>(whole));
}
}  // namespace

// In each row the domain is kept before the event is posted, because the windows read it as soon
// as they hear the event. Putting post first would make them draw the old state. The rows that end
// with keepOfDomain alone suit windows that look at the domain every frame, such as the main
// city's. The word extern is needed, since a const at namespace scope is otherwise visible in its
// own source file only.
extern const Answers worldMapAnswers{
    {"GS_World_Data_Ack", {keepDomain, ifAskedToOpen({OPEN(showWorldMapWnd)})}},
    {"GS_World_OpenFog_Ack", {keepDomain, changeOrAsk, post(Event_World_OpenFog_Ack)}},
    {"GS_WorldSmithy_Upgrade_Ack", {keepOfDomain, change, post(Event_WorldSmithy_Upgrade_Ack)}},
    {"GS_WorldSmithy_CraftActive_Ack", {keepOfDomain, change, post(Event_WorldSmithy_Ack)}},
    {"GS_WorldSmithy_Cast_Ack", {toast(13043), keepOfDomain, change, post(Event_WorldSmithy_Ack)}},
    {"GS_WorldSmithy_CastComplete_Ack", {keepOfDomain, change, post(Event_WorldSmithy_Ack)}},
    {"GS_WorldSmithy_CastSpeed_Ack", {keepOfDomain, change, post(Event_WorldSmithy_Ack)}},
    {"GS_WorldSmithy_CastCancel_Ack", {keepOfDomain, change, post(Event_WorldSmithy_Ack)}},
    {"GS_WorldFarmland_Upgrade_Ack", {keepOfDomain, post(Event_WorldFarmland_Upgrade_Ack)}},
    {"GS_WorldWoodland_Upgrade_Ack", {keepOfDomain, post(Event_WorldWoodland_Upgrade_Ack)}},
    {"GS_WorldEvent_Ask_Ack", {keepOfDomain, post(Event_WorldEvent_Ask_Ack)}},
    {"GS_WorldEvent_RollingEnd_Ack", {keepOfDomain, post(Event_WorldEvent_RollingEnd_Ack)}},
    {"GS_WorldEvent_AskEnd_Ack", {keepOfDomain, change, post(Event_WorldEvent_AskEnd_Ack)}},
    {"GS_WorldEvent_Rolling_Ack", {keepOfDomain, change, post(Event_WorldEvent_Rolling_Ack)}},
    {"GS_World_MainCityUpgrade_Ack", {keepOfDomain}},
    {"GS_World_TechUpgrade_Ack", {keepOfDomain}},
    {"GS_World_FoodCollect_Ack", {keepOfDomain}},
    {"GS_World_WoodCollect_Ack", {keepOfDomain}},
    {"GS_World_PeopleCollect_Ack", {keepOfDomain}},
    {"GS_WorldCity_Data_Ack", {keepOfDomain}},
    {"GS_WorldCity_NodeData_Ack", {keepOfDomain}},
    {"GS_WorldCity_FightStart_Ack", {keepOfDomain}},
    {"GS_WorldCity_FightResult_Ack", {keepOfDomain}},
    {"GS_WorldCity_Refresh_Ack", {keepOfDomain}},
    {"GS_WorldCity_RefreshCD_Ack", {keepOfDomain}},
    {"GS_WorldMarket_Upgrade_Ack", {keepOfDomain}},
    {"GS_WorldMarket_ShopBuy_Ack", {keepOfDomain}},
    {"GS_WorldMarket_ShopRefresh_Ack", {keepOfDomain}},
    {"GS_WorldVillage_Upgrade_Ack", {keepOfDomain}},
};
