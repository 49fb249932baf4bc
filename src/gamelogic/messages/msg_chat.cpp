/*
 * Builds the requests that share something in a chat; each carries ChatType and whatever names the
 * thing shared. The two award shares run through one helper and differ only in their message name.
 */
#include "gamelogic/messages/msg_chat.h"

#include "gamelogic/messages/msg_hero.h"
#include "gamelogic/messages/send.h"

// Each award becomes an array of type, id and count, in that order: type 1, id 20, count 5 goes
// out as [1,20,5]. With nothing drawn the request still goes out, with an empty AwardList.
static void shareDraw(std::string_view request, int chatType, const std::vector<Award>& drawn) {
  json::array triples;
  for (const Award& award : drawn) triples.push_back(json::array{int(award.type), award.id, int(award.count)});
  send(request, {{"ChatType", chatType}, {"AwardList", std::move(triples)}});
}
void CS_Chat_BarShare_Req(int chatType, const std::vector<Award>& drawn) {
  shareDraw("CS_Chat_BarShare_Req", chatType, drawn);
}
void CS_Chat_SeasonHero_Req(int chatType, const std::vector<Award>& drawn) {
  shareDraw("CS_Chat_SeasonHero_Req", chatType, drawn);
}
// The uuid is passed on as the JSON value it came as.
void CS_Chat_BattleResult_Req(int chatType, const Json& uuid) {
  send("CS_Chat_BattleResult_Req", {{"ChatType", chatType}, {"UUID", uuid}});
}
void CS_Chat_FormationShare_Req(int chatType) { send("CS_Chat_FormationShare_Req", {{"ChatType", chatType}}); }
void CS_Chat_HeroShare_Req(int chatType, int heroTid) {
  send("CS_Chat_HeroShare_Req", {{"ChatType", chatType}, {"TemplateId", heroTid}});
}
void CS_Chat_EquipShare_Req(int chatType, const GearSlot& equip) {
  send("CS_Chat_EquipShare_Req", {{"ChatType", chatType}, {"SrcSlot", slotOf(equip, "EquipId")}});
}
