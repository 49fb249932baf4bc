// The suits on a carousel; of the one in front, what it brings and which pieces the player has.
#include <cmath>

#include "gamebase/base_wnd.h"
#include "gamebase/layout.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"

namespace {
// Cards that overlap by half and grow towards the middle. Dragged or tapped, one of them comes to rest there.
class qnMowenSuitList : public Node {
 public:
  // suits_ and cards_ share their indices, so the sorting must come before the cards are added.
  // Higher sort values come first, and equal ones keep the order of the table.
  qnMowenSuitList(Size room, std::function<void(int suitId)> inFront) : Node(room), inFront_(std::move(inFront)) {
    touchable = true;
    for (const MowenSuitRow& suit : mxMowenSuitTable.records) suits_.push_back(&suit);
    std::ranges::stable_sort(suits_, std::ranges::greater{}, &MowenSuitRow::sort);
    for (const MowenSuitRow* suit : suits_) addCard(*suit);
  }

  // Settles on the card last in front and reports it even if it hasn't changed, which turnTo()
  // alone would not do. The window relies on this to fill itself when opened.
  void rest() {
    stopActions();
    turnTo(float(current_));
    if (!suits_.empty()) inFront_(suits_[current_]->id);
  }

  // Touches are refused during a glide, since the drag and the tween would both set turn_.
  bool onTouchBegan(const Touch&) override { return !isRunning(); }
  // Only a sideways move beyond the threshold becomes a drag; a smaller one is left to the card's
  // button.
  bool takesOver(const Touch& touch) override { return !isRunning() && std::abs(touch.moved().x) > MOVE_TEST_DELTA; }
  void onTouchMoved(const Touch& touch) override {
    constexpr float give = 0.3f;  // beyond either end
    // Dragging 85 to the left advances by one card. With ten cards, turn_ stays between -0.3 and
    // 9.3, and rest() then brings it back onto a card.
    turnTo(std::clamp(turn_ - (touch.at.x - touch.previous.x) / kPitch, -give, float(cards_.size()) - 1 + give));
  }
  void onTouchEnded(const Touch&) override { rest(); }
  void onTouchCancelled() override { rest(); }

 private:
  static constexpr float kPitch = 85, kInSight = 3.5f, kGlide = 0.3f;

  void addCard(const MowenSuitRow& suit) {
    Node& card = add(loadLayoutNode("tb_mowensuit"));
    card.name = "suit" + numText(suit.id);
    card.anchor = {0.5f, 0.5f};
    card.at<Sprite>("picture").swapPicture(suit.icon_big);
    card.at<Label>("lbCard").setText(suit.name);
    card.at<Button>("btnCard").onTap([this, index = cards_.size()] { onIndexTouch(index); });
    cards_.push_back(&card);
  }

  // The glide passes through turnTo(), so cards that cross the middle on the way are reported as
  // in front too.
  void onIndexTouch(size_t index) {
    if (isRunning()) return;
    run(tween(kGlide, [this, from = turn_, index](Node&, float t) { turnTo(std::lerp(from, float(index), t)); }));
  }

  void turnTo(float turn) {
    turn_ = turn;
    for (size_t index = 0; index < cards_.size(); ++index) {
      // With five cards and turn 1, card 3 is 2 aside: 170 right of the middle, at scale 0.6 and
      // depth -170, so that nearer cards cover it. Beyond 3.5 cards it is hidden.
      const float aside = float(index) - turn, away = std::abs(aside), share = 1 - away / float(cards_.size());
      cards_[index]->position = {size.w / 2 + aside * kPitch, size.h / 2};
      cards_[index]->scale = {share, share};
      cards_[index]->visible = away <= kInSight;
      cards_[index]->setZ(-int(away * kPitch));
      cards_[index]->at("lbCard").visible = away < 0.5f;
      // The exchange makes sure that only a change of card is reported, not each step of a drag.
      // Exactly halfway neither card qualifies, and the earlier one stays current.
      if (away < 0.5f && std::exchange(current_, index) != index) inFront_(suits_[index]->id);
    }
  }

  const std::function<void(int)> inFront_;
  std::vector<const MowenSuitRow*> suits_;
  std::vector<Node*> cards_;
  float turn_ = 0;  // which card is in the middle, or how far between two
  size_t current_ = 0;
};
}  // namespace

class qnMowenSuitWnd : public Wnd<qnMowenSuitWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mowensuit", .keep = ERetainLevel::Lv2, .full = true};

  qnMowenSuitWnd() {
    button("btnFilter", [] {
      // The window is looked up when the ticks are confirmed, so the callback holds no pointer to
      // it.
      showMowenSuitFilterWnd([](const MowenTicks& ticks) { findOrMakeWnd<qnMowenSuitWnd>().filter(ticks); });
    });
    whileShown({Event_Update_Data}, [this] { refreshItemList(); });
  }

  void refresh() { carousel_.rest(); }

 private:
  void refreshSuitFiltPnl(int suitId) {
    filter_.suitId = suitId;
    showSuit(at("suit"), suitId);
    refreshItemList();
  }

  void filter(const MowenTicks& ticks) {
    // The suit is carried over because it comes from the carousel, not from the ticks; their kinds
    // are places here.
    filter_ = {ticks.kinds, ticks.qualities, filter_.suitId};
    refreshItemList();
    list_.scrollToStart();
  }

  void refreshItemList() {
    fillMowens(list_, g_Self->kMowenHandler->getBagMowenList(filter_));
    at<Label>("lbCount").setText(numText(list_.count()));
    at("spriteEmpty").visible = list_.count() == 0;
  }

  MowenFilter filter_;
  ListView& list_ = at<ListView>("list");
  // Building the carousel doesn't call back. The first call comes from refresh(), when the other
  // members exist.
  qnMowenSuitList& carousel_ =
      at("carousel").add(make<qnMowenSuitList>(Size{720, 280}, [this](int suitId) { refreshSuitFiltPnl(suitId); }));
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showMowenSuitWnd() { openWnd<qnMowenSuitWnd>(); }
