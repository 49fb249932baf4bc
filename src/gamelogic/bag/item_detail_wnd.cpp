// A thing of the bag in full, and what can be done with it.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/time_text.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/equip_detail.h"
#include "gamelogic/common/open_box.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/sources/screens.h"

namespace {
// Three cases: 0 is props without an end, a time still to come gives what is left of it, and a
// time that has passed gives 10055.
std::string timeLeft(const ResourceStack& props) {
  if (props.ExpireTm == 0) return text(10054);
  const double left = timeUntil(props.ExpireTm);
  return left > 0 ? getExpireTime(left) : text(10055);
}

// Only the id goes into the question. The piece is looked up again once the player agrees, because
// by then it may be gone or may have changed its wearer. A wearer of 0 means that it lies in the
// bag, which is sent with -1 in the wearer's place.
void shareEquip(const std::string& equipId) {
  if (!g_Self->kChatHandler->isCdEnd(EChatType::EWorld)) return;
  showMessageBoxWnd(text(11312), [equipId] {
    const auto [equip, wearer] = g_Self->kEquipHandler->getEquipById(equipId);
    if (!equip) return;
    CS_Chat_EquipShare_Req(EChatType::EWorld, wearer ? GearSlot{EEquipSlotType::Hero, wearer, equipId}
                                                     : GearSlot{EEquipSlotType::Bag, -1, equipId});
    g_Bubble.bubbleInfo(text(11313));
  });
}
}  // namespace

// One layout shows every kind of thing. refresh() keeps the entry, and onUpdateItem() hides the
// optional parts and lets showEquip() or showStack() reveal those that the kind needs. Both return
// false when the thing or its table row is missing, and the window then closes. The same path runs
// on each update while the window is shown.
class qnBagItemDetailWnd : public Wnd<qnBagItemDetailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bagitemdetail", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBagItemDetailWnd() {
    at<Label>("lbAbout").setText(text(11254));
    // The handlers read entry_ at the tap, so they are set once and still act on the thing shown
    // at that moment.
    button("btnGetWay", [this] { showGetWayWnd(entry_.type, entry_.id); });
    button("btnShare", [this] { shareEquip(entry_.key); });
    button("btnSell", [this] { showBagItemSellWnd(entry_.type, entry_.id); });
    whileShown({Event_Update_Item, Event_Update_Equip, Event_Update_Hero, Event_Update_Money, Event_Update_Data},
               [this] { onUpdateItem(); });
  }

  void refresh(const BagEntry& entry) {
    entry_ = entry;
    onUpdateItem();
    // Scrolling back belongs here and not in onUpdateItem(), so that an update leaves the reader
    // where he was.
    scroll_.scrollToStart();
    at<ListView>("contents").scrollToStart();
  }

 private:
  // It closes when the thing is gone.
  void onUpdateItem() {
    // Hidden first, or parts of the thing shown before would remain. A new part that only some
    // kinds use must be added to this list.
    for (const char* part : {"lbOwned", "lbNote", "limit", "pieces", "attrs", "scroll", "about", "preview", "buttons",
                             "btnShare", "btnSell", "btnOpen"})
      at(part).visible = false;
    if (!(entry_.type == EResourceType::Equip ? showEquip() : showStack())) hide();
  }

  bool showEquip() {
    // The key finds the player's own piece, the id finds the table row that pieces of its kind
    // share.
    const FoundEquip found = g_Self->kEquipHandler->getEquipById(entry_.key);
    const EquipRow* const row = mxEquipTable.getRecord(entry_.id);
    if (!found.equip || !row) return false;
    title_.setText(getLayoutTextTable("装备"));
    // A copy, so that clearing the stars for the picture does not touch the player's own data. The
    // limits and the details below still get the real piece.
    EquipInfo face = *found.equip;
    face.Star = 0;  // they have a row of their own
    thingOf(head_).refreshEquip(face);
    showName(head_, row->name, face.Quality);
    showEquipLimit(reveal("limit"), *row, found.equip->Star);
    qnBagEquipDetail(reveal("scroll").at("detail")).refreshDetail(*found.equip, found.heroTid);
    reveal("btnShare");
    offer(
        getLayoutTextTable("强化"), [this] { showEquipDetailWnd(entry_.key); },
        g_Self->kEquipHandler->getEquipCanEnchant(found.equip));
    fitScroll(*this, scroll_);
    return true;
  }

  bool showStack() {
    const ResourceStack* const stack = stackOf(entry_);
    if (!stack) return false;
    showHead(head_, entry_.type, entry_.id);
    reveal<Label>("lbOwned").setText(text(11053) + foramatCurrency(stack->Count));
    reveal("about").at<Label>("lbStory").setText(resourceView(entry_.type, entry_.id).desc);
    // The type picks the table, and the type of the row then picks the showPage() overload. A type
    // not listed here gets only a general title and the parts revealed above.
    switch (entry_.type) {
      case EResourceType::EquipFrag:
        return showKind(mxEquipTable.getRecord(entry_.id), *stack);
      case EResourceType::Gem:
        return showKind(mxGemTable.getRecord(entry_.id), *stack);
      case EResourceType::Box:
        return showKind(mxBoxTable.getRecord(entry_.id), *stack);
      case EResourceType::Props:
        return showKind(mxPropsTable.getRecord(entry_.id), *stack);
      case EResourceType::Item:
        return showKind(mxItemTable.getRecord(entry_.id), *stack);
      default:
        title_.setText(text(10056));
        return true;
    }
  }

  // A missing row returns false, which closes the window by way of onUpdateItem().
  template <class Row>
  bool showKind(const Row* row, const ResourceStack& stack) {
    if (row) showPage(*row, stack);
    return row != nullptr;
  }

  // This is the page of an equipment's fragments, not of the equipment, which showEquip() handles.
  // If 20 are needed, a stack of 20 offers to compose and a stack of 19 offers the ways to get
  // more.
  void showPage(const EquipRow& row, const ResourceStack& fragments) {
    const int needed = mxEquipTable.getEquipComposeNeeds(row.id).frags;
    title_.setText(getLayoutTextTable("碎片"));
    showEquipLimit(reveal("limit"), row, 0);
    reveal<Label>("lbNote").setText(text(11253) + foramatCurrency(needed));
    if (fragments.Count >= needed)
      offer(text(10138), [id = row.id] { showFragComposeWnd(id, EEquipSlotType::Bag); });
    else
      offer(text(10836), [id = row.id, needed] { showGetWayWnd(EResourceType::EquipFrag, id, needed); });
  }

  void showPage(const GemRow& gem, const ResourceStack&) {
    title_.setText(text(10058));
    showAttrRows(reveal("attrs"), gem.attr);
    // The gem window is opened before this one hides, while entry_ still names the gem.
    offer(text(10138), [this] {
      showGemComposeWnd(entry_.id);
      hide();
    });
  }

  // For a ComposeBox the stack counts pieces. With 7 of 10 pieces there is progress to see but no
  // button; other boxes can be opened from the first on. The handler keeps a reference to the
  // table's row, not to a local, so it outlasts this call.
  void showPage(const BoxRow& box, const ResourceStack& stack) {
    const bool composed = box.type == EBoxType::ComposeBox;
    title_.setText(mxBoxTable.getBoxTypeName(box.type));
    showBoxPreview(at("preview"), box);
    if (composed) showPieces(*this, stack.Count, box.boxCost);
    if (!composed || stack.Count >= box.boxCost) offer(text(composed ? 10138 : 10168), [&box] { useBox(box); });
  }

  void showPage(const ItemRow& item, const ResourceStack&) { showGoods(item.sellMoney, item.sellPrice); }

  void showPage(const PropsRow& props, const ResourceStack& stack) {
    // Must come before activate(): showGoods() sets the whole button row by whether the props can
    // be sold, and would hide the activate button again if it ran later.
    showGoods(props.sellMoney, props.sellPrice);
    reveal<Label>("lbNote").setText(text(10428) + timeLeft(stack));
    // The handler copies the request and the id, because it runs after this function has returned.
    const auto activate = [&](bool done, void (*request)(int)) {
      offer(
          text(done ? 10169 : 10166), [request, id = props.id] { request(id); }, true);
    };
    if (props.type == EPropsType::HeadFrame) {
      // Props without a frame row count as not yet unlocked, and the row is tested before its id
      // is read.
      const HeadFrameRow* const frame = mxHeadFrameTable.getRecordByProps(props.id);
      activate(frame && g_Self->isHeadFrameUnLocker(frame->id), GS_Bag_HeadFrameActive_Req);
    } else if (props.type == EPropsType::PlayerStyle) {
      const PlayerStyleRow* const style = mxPlayerStyleTable.getRecordByProps(props.id);
      activate(style && g_Self->isStyleUnLocker(style->id), GS_Bag_PlayerStyleActive_Req);
    } else if (props.type == EPropsType::Artifact) {
      activate(false, GS_Bag_ArtifactActive_Req);
    }
  }

  void showGoods(int sellMoney, int sellPrice) {
    title_.setText(text(10059));
    // Things without a currency or with a price of 0 cannot be sold. The button row goes too,
    // until offer() reveals it for another action.
    at("buttons").visible = at("btnSell").visible = sellMoney != 0 && sellPrice > 0;
  }

  // Shows a part that onUpdateItem() has hidden and returns it as the type asked for, so that it
  // can be filled in the same line.
  template <class Part = Node>
  Part& reveal(std::string_view part) {
    at(part).visible = true;
    return at<Part>(part);
  }

  // There is one main button, so a second offer for the same thing would replace the first. The
  // point is set each time, on or off, or it would stay on from the thing shown before.
  void offer(const std::string& title, std::function<void()> act, bool withPoint = false) {
    reveal("buttons");
    auto& open = reveal<Button>("btnOpen");
    open.setTitle(title);
    open.onTap(std::move(act));
    open.at("point").visible = withPoint;
  }

  Node& head_ = at("head");
  Label& title_ = at<Label>("lbTitle");
  ScrollView& scroll_ = at<ScrollView>("scroll");
  BagEntry entry_;
};

void showBagItemDetailWnd(const BagEntry& entry) { openWnd<qnBagItemDetailWnd>(entry); }
