/*
 * Sends the requests for melting, resetting, inheriting and composing, and maps each answer to the
 * steps that handle it. A preview answer is stored in a shared list before its event is posted, so
 * a listener finds the new list there; other answers first change the player's data and then post.
 * The place for which a gem is composed travels as a separate argument of send and is read back
 * from the answer with asked, which lets the handlers tell a gem made for its own sake from one
 * made as a material.
 */
#include "gamelogic/smelting/msg_smelt.h"

#include "engine/log.h"
#include "gamebase/events.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

namespace {
// Each stack becomes a pair, so 3 of id 7 and 1 of id 9 give [[7,3],[9,1]]. Counts are held as
// double; the cast drops any fraction and makes the JSON number an integer.
json::array idsAndCounts(const std::vector<Award>& stacks) {
  json::array pairs;
  for (const Award& stack : stacks) pairs.push_back(json::array{stack.id, std::int64_t(stack.count)});
  return pairs;
}
}  // namespace

void GS_Smelt_HeroFrag_Req(const std::vector<Award>& fragments) {
  send("GS_Smelt_HeroFrag_Req", {{"FragList", idsAndCounts(fragments)}});
}
void GS_Smelt_HeroResetCalc_Req(int heroTid) { send("GS_Smelt_HeroResetCalc_Req", {{"TemplateId", heroTid}}); }
void GS_Smelt_HeroResetConfirm_Req(int heroTid) { send("GS_Smelt_HeroResetConfirm_Req", {{"TemplateId", heroTid}}); }
void GS_Smelt_EquipMeltCalc_Req(const std::vector<std::string>& equipIds) {
  send("GS_Smelt_EquipMeltCalc_Req", {{"EquipList", toJson(equipIds)}});
}
void GS_Smelt_EquipMeltConfirm_Req(const std::vector<std::string>& equipIds) {
  send("GS_Smelt_EquipMeltConfirm_Req", {{"EquipList", toJson(equipIds)}});
}
void GS_Smelt_EquipFragMelt_Req(const std::vector<Award>& fragments) {
  send("GS_Smelt_EquipFragMelt_Req", {{"FragList", idsAndCounts(fragments)}});
}
void GS_Smelt_EquipInherit_Req(json::object record) { send("GS_Smelt_EquipInherit_Req", std::move(record)); }

void GS_Bag_GemCompose_Req(const std::vector<Award>& gems, int composeIndex) {
  send("GS_Bag_GemCompose_Req", {{"GemList", idsAndCounts(gems)}}, {{"composeIndex", composeIndex}});
}
void GS_Bag_GemComposeCalc_Req(int level, int shape, int composeIndex) {
  send("GS_Bag_GemComposeCalc_Req", {{"Level", level}, {"Shape", shape}}, {{"composeIndex", composeIndex}});
}

void GS_Bag_MowenDecompose_Req(const std::vector<std::string>& mowenIds) {
  send("GS_Bag_MowenDecompose_Req", {{"MowenList", toJson(mowenIds)}});
}

namespace {
// An AwardList that is neither an array nor an object is reported with a warning and a false
// result, and the earlier preview is left as it was.
bool keepResetPreview(const Answer& answer) {
  if (!answer["AwardList"].value.is_structured()) {
    warn("invalid awardList");
    return false;
  }
  answer["AwardList"].into(SmeltHeroResetCalcAck);
  return true;
}
void keepMeltPreview(const Answer& answer) { answer["AwardList"].into(SmeltEquipMeltCalcAck); }

int composeIndexOf(const Answer& answer) { return answer.asked("composeIndex"); }

void takeComposedGem(const Answer& answer) {
  const std::vector<Award> made = answer["AwardList"];
  // The delay depends on the answer, so the step is built here and called at once: 1 for a gem
  // made for its own sake, 0 for one made as a material.
  changeAwarding({.after = composeIndexOf(answer) == 0 ? 1.f : 0.f})(answer);
  // The event carries the id of the first gem made, or 0 when the answer lists none.
  g_GameEventMgr.sendEvent(Event_GemCompose_Ack, made.empty() ? 0 : made.front().id, composeIndexOf(answer));
}
}  // namespace

// A const at namespace scope is private to its source file by default; extern makes the table
// visible to others. Within an entry the order counts: the data are stored or changed before the
// event tells of it.
extern const Answers smeltAnswers{
    {"GS_Smelt_HeroFrag_Ack", {changeAwarding({.after = 1.5f}), post(Event_Smelt_HeroFrag_Ack)}},
    {"GS_Smelt_HeroResetCalc_Ack", {keepResetPreview, post(Event_Smelt_HeroResetCalc_Ack)}},
    {"GS_Smelt_HeroResetConfirm_Ack",
     {changeAwarding({.after = 1, .withEquips = false}), post(Event_HeroResetSuccess)}},
    {"GS_Smelt_EquipMeltCalc_Ack", {keepMeltPreview, post(Event_Smelt_EquipMeltCalc_Ack)}},
    {"GS_Smelt_EquipMeltConfirm_Ack", {changeAwarding({.after = 1.5f}), post(Event_Smelt_EquipFrag_Ack)}},
    {"GS_Smelt_EquipFragMelt_Ack", {changeAwarding({.after = 1.5f}), post(Event_Smelt_EquipFrag_Ack)}},
    {"GS_Smelt_EquipInherit_Ack", {change, post(Event_EquipInherit_Ack)}},
    {"GS_Bag_GemCompose_Ack", {takeComposedGem}},
    {"GS_Bag_GemComposeCalc_Ack", {OPEN(showGemPreviewWnd, answer["AwardList"], composeIndexOf(answer))}},
    {"GS_Bag_MowenDecompose_Ack", {change, post(Event_MowenDecompose_Ack)}},
};
