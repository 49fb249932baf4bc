/*
 * Asks the server to open or preview a box of the bag, and lists the rows that show what comes
 * back in a window.
 */
#include "gamelogic/messages/msg_bag.h"

#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Bag_RandBoxOpen_Req(int boxId, int count) {
  send("GS_Bag_RandBoxOpen_Req", {{"TemplateId", boxId}, {"Count", count}});
}
void GS_Bag_SelectBoxView_Req(int boxId) {
  // The answer's row looks the box up by this id, through previewedBoxes, so it is set before the
  // request goes out.
  g_Self->kItemHandler->previewBoxId = boxId;
  send("GS_Bag_SelectBoxView_Req", {{"TemplateId", boxId}});
}

namespace {
long long previewedBoxes() { return g_Self->kBoxHandler->getResourceBoxByType(g_Self->kItemHandler->previewBoxId); }
}  // namespace

extern const Answers bagAnswers{
    {"GS_Bag_RandBoxOpen_Ack", {change, hide({"qnBagItemDetailWnd"}), OPEN(showAwardFoldWnd, answer["AwardList"])}},
    {"GS_Bag_SelectBoxView_Ack", {OPEN(showBagBoxPreViewWnd, answer["SelectList"].value, previewedBoxes())}},
};
