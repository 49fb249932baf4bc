/*
 * Answers what the player holds and what he can do with it, by matching the stacks in the game
 * data with the rows of the goods tables. A stack without a row in its table is passed over. The
 * questions about head frames and styles share two helpers: one starts from the props held and
 * filters them by type, the other starts from a look and asks for the props that unlock it.
 */
#include "gamecore/player/bag_handlers.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
// The type is checked first, so the test sees only ids of props that have a row and are of the
// wanted type.
template <class Test>
bool anyProps(int type, Test test) {
  return std::ranges::any_of(g_GameData->PropsList, [&](const ResourceStack& stack) {
    const PropsRow* props = mxPropsTable.getRecord(stack.Id);
    return props && props->type == type && test(stack.Id);
  });
}
bool any(int /*propsId*/) { return true; }

template <class Row>
bool holdsPropsOf(const Row* look) {
  // A look with propsId 0 is not unlocked by props, so it must not reach the search.
  return look && look->propsId != 0 && g_Self->kPropsHandler->find(look->propsId);
}
}  // namespace

int mxMoneyHandler::getExchangesToday(int type) const {
  const auto& exchanges = g_GameData->ExchangeList;
  const auto found = findIn(exchanges, type, &ExchangeInfo::MoneyType);
  return found ? found->Count : 0;
}

bool mxPropsHandler::bhaveExpireTmProps() const {
  const double now = serverTime();
  return std::ranges::any_of(list(), [now](const ResourceStack& stack) {
    // An ExpireTm of 0 marks props that don't expire; without this check they would all count as
    // expired.
    return stack.ExpireTm != 0 && static_cast<double>(stack.ExpireTm) < now;
  });
}

long long mxItemHandler::getItemCount(int itemType) const {
  long long sum = 0;
  for (const ResourceStack& stack : list())
    if (const ItemRow* item = mxItemTable.getRecord(stack.Id); item && item->type == itemType) sum += stack.Count;
  return sum;
}

bool mxItemHandler::hasBox() const {
  return std::ranges::any_of(g_GameData->BoxList, [](const ResourceStack& stack) {
    const BoxRow* box = mxBoxTable.getRecord(stack.Id);
    // Boxes to compose count only when the stack pays for one: with boxCost 10, a stack of 9
    // doesn't. For the other kinds having the stack is enough.
    return box && (box->type != EBoxType::ComposeBox || stack.Count >= box->boxCost);
  });
}

bool mxItemHandler::hasHeadFrameNotify() const { return anyProps(EPropsType::HeadFrame, any); }
bool mxItemHandler::hasHeadFrameFirstNotify() const {
  return anyProps(EPropsType::HeadFrame, [](int propsId) {
    const HeadFrameRow* frame = mxHeadFrameTable.getRecordByProps(propsId);
    // Props without a frame in the table give no notice, as there would be nothing to unlock.
    return frame && !g_Self->isHeadFrameUnLocker(frame->id);
  });
}
bool mxItemHandler::hasStyleNotify() const { return anyProps(EPropsType::PlayerStyle, any); }
bool mxItemHandler::hasStyleFirstNotify() const {
  return anyProps(EPropsType::PlayerStyle, [](int propsId) {
    const PlayerStyleRow* style = mxPlayerStyleTable.getRecordByProps(propsId);
    return style && !g_Self->isStyleUnLocker(style->id);
  });
}
bool mxItemHandler::hasHeadFrame(int propsId) const {
  // Holding the id is not enough: anyProps also wants its row to be of the head frame type, so the
  // id of other props gives false.
  return anyProps(EPropsType::HeadFrame, [propsId](int held) { return held == propsId; });
}
bool mxItemHandler::hasStyle(int propsId) const {
  return anyProps(EPropsType::PlayerStyle, [propsId](int held) { return held == propsId; });
}
bool mxItemHandler::hasHeadFrameItem(int frameId) const { return holdsPropsOf(mxHeadFrameTable.getRecord(frameId)); }
bool mxItemHandler::hasStyleItem(int styleId) const { return holdsPropsOf(mxPlayerStyleTable.getRecord(styleId)); }
