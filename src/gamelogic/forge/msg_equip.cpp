/*
 * Sends the requests of the forge to the server and says how their answers are dealt with. A
 * request function packs its arguments into a JSON record under the message's name; a request for
 * one piece also tells where that piece lies, as a GearSlot. Requests for a piece of equipment go
 * through sendEquip, which adds the slot and a note of the piece's id. The table at the end ties
 * the names of the answers to the steps that apply them and tell the windows.
 */
#include "gamelogic/forge/msg_equip.h"

#include "gamecore/equip/equip_handler.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

// A number above 0 means that hero; 0 or less means the bag, and is stored as 0. So gearSlot(-1,
// id) and gearSlot(0, id) give the same slot.
GearSlot gearSlot(int heroTid, std::string id) {
  if (heroTid > 0) return {EEquipSlotType::Hero, heroTid, std::move(id)};
  return {EEquipSlotType::Bag, 0, std::move(id)};
}

namespace {
// The caller's own fields stay in the record and the slot joins them. The id goes along apart from
// the record, under "equip", and changeTried asks the answer for it by that same key.
void sendEquip(std::string_view message, const GearSlot& equip, json::object record = {}) {
  record["SrcSlot"] = slotOf(equip, "EquipId");
  send(message, std::move(record), {{"equip", equip.id}});
}
}  // namespace

void GS_Equip_Compose_Req(int equipTid) { send("GS_Equip_Compose_Req", {{"TemplateId", equipTid}}); }
void GS_Equip_LevelUpgrade_Req(const GearSlot& equip, int count) {
  sendEquip("GS_Equip_LevelUpgrade_Req", equip, {{"Count", count}});
}
void GS_Equip_StarUpgrade_Req(const GearSlot& equip) { sendEquip("GS_Equip_StarUpgrade_Req", equip); }

void GS_Equip_HoleOpen_Req(const GearSlot& equip) { sendEquip("GS_Equip_HoleOpen_Req", equip); }
void GS_Equip_HoleRefresh_Req(const GearSlot& equip) { sendEquip("GS_Equip_HoleRefresh_Req", equip); }
void GS_Equip_GemSet_Req(const GearSlot& equip, int holeIndex, int gemTid) {
  sendEquip("GS_Equip_GemSet_Req", equip, {{"Index", holeIndex}, {"GemTid", gemTid}});
}
void GS_Equip_GemRemove_Req(const GearSlot& equip, int holeIndex) {
  sendEquip("GS_Equip_GemRemove_Req", equip, {{"Index", holeIndex}});
}
void GS_Equip_GemCompose_Req(const GearSlot& equip, int holeIndex, const std::vector<int>& gemTids) {
  sendEquip("GS_Equip_GemCompose_Req", equip, {{"Index", holeIndex}, {"GemList", toJson(gemTids)}});
}
void GS_Hero_EquipGemSet_Req(int heroTid) { send("GS_Hero_EquipGemSet_Req", {{"TemplateId", heroTid}}); }
void GS_Hero_EquipGemRemove_Req(int heroTid) { send("GS_Hero_EquipGemRemove_Req", {{"TemplateId", heroTid}}); }

// Talismans don't go through sendEquip: their slot names the piece by "UUID" instead of "EquipId",
// and no "equip" note goes with it.
void GS_Talisman_LevelUpgrade_Req(const GearSlot& talisman, const std::vector<std::string>& consumed) {
  send("GS_Talisman_LevelUpgrade_Req", {{"SrcSlot", slotOf(talisman, "UUID")}, {"SelectList", toJson(consumed)}});
}
void GS_Talisman_Collect_Req(const GearSlot& talisman, ECommonState locked) {
  send("GS_Talisman_Collect_Req", {{"SrcSlot", slotOf(talisman, "UUID")}, {"Collected", int(locked)}});
}

namespace {
// The id is set only while the change is applied. qnEquipDetailWnd_Up_star::refresh compares it
// with its own piece, so that refresh has to happen inside change(). Without the clearing, a later
// refresh for some other reason would again be taken for the outcome of a try.
void changeTried(const Answer& answer) {
  g_TriedEquip = textOf(answer.asked("equip").value);
  change(answer);
  g_TriedEquip.clear();
}
void showOffFiveAlike(const Answer& answer) {
  const EquipInfo equip = answer["Equip"];
  if (mxEquipHandler::isEquipGemShapeSame(equip)) showChatHole5InfoWnd(equip);
}
}  // namespace

// A const at namespace scope is private to its file unless it is declared extern. The change
// stands ahead of the events, since the repeating windows look the piece up again when they hear
// one and must find its new star or shapes.
extern const Answers equipAnswers{
    {"GS_Equip_Compose_Ack", {change, post(Event_WS_Equip_Compose_Ack)}},
    {"GS_Equip_LevelUpgrade_Ack", {changeTried}},
    {"GS_Equip_StarUpgrade_Ack", {changeTried, post(Event_WS_Equip_StarUpgrade_Ack)}},
    {"GS_Equip_HoleOpen_Ack", {change}},
    {"GS_Equip_HoleRefresh_Ack", {change, showOffFiveAlike, post(Event_WS_Equip_HoleRefresh_Ack)}},
    {"GS_Equip_GemSet_Ack", {change}},
    {"GS_Equip_GemRemove_Ack", {change}},
    {"GS_Equip_GemCompose_Ack", {changeAwarding({.after = 1}), post(Event_GemEquipCompose_Ack)}},
    {"GS_Hero_EquipGemSet_Ack", {change}},
    {"GS_Hero_EquipGemRemove_Ack", {change}},
    {"GS_Talisman_LevelUpgrade_Ack", {change}},
    {"GS_Talisman_Collect_Ack", {change}},
};
