/*
 * Sends the bag's requests and says what happens when the answers arrive. Each request function
 * packs its arguments under the field names of the message and returns at once; the results come
 * through bagAnswers, which ties the name of an answer to its steps. A choice box passes through
 * twice: the answer to the view request opens the choice window, and the answer to the open
 * request posts the event that closes it.
 */
#include "gamelogic/bag/msg_bag.h"

#include <algorithm>

#include "gamecore/hero/hero_table.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Bag_ItemSale_Req(const std::vector<Award>& sold) {
  json::array triples;
  // Each stack goes out as type, id and count. Award keeps its count as a double, so it is cast to
  // be written as a whole number.
  for (const Award& stack : sold) triples.push_back(json::array{int(stack.type), stack.id, std::int64_t(stack.count)});
  send("GS_Bag_ItemSale_Req", {{"SaleList", std::move(triples)}});
}
void GS_Bag_ItemCompose_Req(int itemId, int count) {
  send("GS_Bag_ItemCompose_Req", {{"TemplateId", itemId}, {"Count", count}});
}
void GS_Bag_ArtifactActive_Req(int templateId) { send("GS_Bag_ArtifactActive_Req", {{"TemplateId", templateId}}); }

void GS_Bag_RandBoxOpen_Req(int boxId, int count) {
  send("GS_Bag_RandBoxOpen_Req", {{"TemplateId", boxId}, {"Count", count}});
}
void GS_Bag_ComposeBoxOpen_Req(int boxId, int count) {
  send("GS_Bag_ComposeBoxOpen_Req", {{"TemplateId", boxId}, {"Count", count}});
}
void GS_Bag_SelectBoxView_Req(int boxId) {
  // The second set of values stays with the request: the answer's handler reads the box id back
  // through asked("TemplateId") to open the window for the right box.
  send("GS_Bag_SelectBoxView_Req", {{"TemplateId", boxId}}, {{"TemplateId", boxId}});
}
void GS_Bag_SelectBoxOpen_Req(int boxId, const std::vector<BoxChoice>& choices) {
  json::array pairs;
  // Each pair is the award's place, from 1, and its count: the second award taken three times is
  // sent as [2, 3].
  for (const BoxChoice& choice : choices) pairs.push_back(json::array{choice.Index, choice.Count});
  send("GS_Bag_SelectBoxOpen_Req", {{"TemplateId", boxId}, {"OpenList", std::move(pairs)}});
}

namespace {
void forgetFastSale() { g_Self->kItemHandler->fastSellItemList.clear(); }
// Written for every such answer, true or false, so a rare hero from an earlier box does not linger
// in the flag.
void noteRareHero(const Answer& answer) {
  const std::vector<Award> awards = answer["AwardList"];
  g_Self->kBoxHandler->boxAwardSSR = std::ranges::any_of(awards, [](const Award& award) {
    return award.type == EResourceType::Hero && mxHeroTable.getHeroRarity(award.id) == ERarityType::SSR;
  });
}
}  // namespace

// A const at namespace scope is visible only in its own source file by default; extern lets the
// table be reached from elsewhere.
extern const Answers bagAnswers{
    {"GS_Bag_RandBoxOpen_Ack",
     {changeQuietly, hide({"qnBagItemDetailWnd"}),
      OPEN(showAwardFoldWnd, g_Self->kDataChange->received(answer["AwardList"]))}},
    {"GS_Bag_SelectBoxView_Ack", {OPEN(showBagBoxPreViewWnd, answer.asked("TemplateId"), answer["SelectList"])}},
    {"GS_Bag_SelectBoxOpen_Ack", {noteRareHero, change, post(Event_SelectBoxOpen_Ack), hide({"qnBagItemDetailWnd"})}},
    {"GS_Bag_ComposeBoxOpen_Ack", {change, hide({"qnBagItemDetailWnd"})}},
    {"GS_Bag_ItemSale_Ack", {call(forgetFastSale), change}},
    {"GS_Bag_LimitItemSale_Ack", {}},
    {"GS_Bag_ItemCompose_Ack", {change, post(Event_Bag_ItemCompose_Ack)}},
};
