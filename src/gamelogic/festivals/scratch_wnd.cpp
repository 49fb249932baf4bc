// Nine cards under their covers: three in a line win the prize that shows the same pictures.
#include "engine/list_view.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/games/scratch_lines.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/game_cells.h"
#include "gamelogic/festivals/screens.h"
#include "gamelogic/sources/screens.h"

// Lets the player uncover nine cards one by one and lists the targets that their pictures can win.
// A touch sends the slot, and the picture comes back with the event, so fill does the uncovering:
// it finds the winning lines, updates the cards and sorts the targets. scratching_ links the touch
// to that later fill, which plays the animation for this one card.
class qnOperateWnd_Scratch : public Wnd<qnOperateWnd_Scratch, EventWnd<ScratchCard>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_scratch", .full = true};

  qnOperateWnd_Scratch() {
    button("btnHelp", [] { showRuleWnd(RuleType_OperateScratch); });
    for (int slot = 1; slot <= kScratchCards; ++slot) card(slot).onTap([this, slot] { onCard(slot); });
  }

 private:
  Button& card(int slot) { return at<Button>("card" + numText(slot)); }
  // A picture above 0 is an open card. One is enough to allow a reset.
  static bool isScratched(const ScratchCard& event) {
    return std::ranges::any_of(event.ScratchList, [](int picture) { return picture > 0; });
  }

  void fill(const ScratchCard& event) override {
    // The second place of the money bar shows the item this event is played with, and a touch
    // tells where to get it.
    money_.item(2).refreshOtherItem(resourceView(EResourceType::Props, event.PropsId).icon,
                                    formatMoney(double(g_Self->kPropsHandler->count(event.PropsId))),
                                    [id = event.PropsId] { showGetWayWnd(EResourceType::Props, id); });
    at("lbFree").visible = event.ResetDiamond == 0;
    at("resetPrice").visible = event.ResetDiamond != 0;
    markPrice(at<Label>("lbResetPrice"), diamonds(event.ResetDiamond));
    btnReset_.setGray(!isScratched(event));

    // Gathers the cards of all waiting targets, so a card in two lines glows once. Bit 0 is slot
    // 1. Taken targets add nothing, and their cards stop glowing.
    std::bitset<kScratchCards> winning;
    for (const ScratchTarget& target : event.TargetList)
      if (target.State == ECommonState::YES) winning |= cardsInLine(event.ScratchList, target.CardList);
    // A list shorter than nine leaves the remaining cards covered.
    for (size_t i = 0; i < kScratchCards; ++i)
      showCard(int(i) + 1, i < event.ScratchList.size() ? event.ScratchList[i] : 0, winning[i]);
    showTargets(event.TargetList);
  }

  void showCard(int slot, int picture, bool wins) {
    Button& place = card(slot);
    Node& cover = place.at("cover");
    place.setEnabled(picture <= 0);
    place.at("glow").visible = wins;
    if (picture > 0) place.at<Sprite>("picture").swapPicture(scratchCardPicture(picture));
    if (picture > 0 && slot == scratching_) {
      // Cleared at once, or the next fill would play the uncovering again.
      scratching_ = 0;
      // Shakes for 0.16 seconds, then fades and grows for 0.2. Size and angle are put back at the
      // end, so that the cover fits when a reset brings it back.
      cover.run(sequence({repeat(2, sequence({rotateTo(0.04f, -7), rotateTo(0.04f, 7)})),
                          parallel({fadeTo(0.2f, 0), scaleTo(0.2f, 1.3f)}), scaleTo(0, 1), rotateTo(0, 0)}));
    } else if (!cover.isRunning()) {
      // A cover in motion is left alone, so another fill in between does not cut the animation
      // short.
      cover.opacity = picture > 0 ? 0 : 1;
    }
  }

  // Below any real count, so the next showTargets scrolls to the start even if nothing waits.
  void onShow() override { waiting_ = -1; }

  // Those that wait, those to be won, those that are taken. The player is shown what has come to wait.
  void showTargets(std::vector<ScratchTarget> targets) {
    const auto waiting = int(std::ranges::count(targets, int(ECommonState::YES), &ScratchTarget::State));
    std::ranges::sort(targets, {}, [](const ScratchTarget& target) {
      // False sorts before true: YES gives (0, 0), NO (0, 1) and END (1, 0), and Index decides
      // among equals.
      return std::tuple(target.State == ECommonState::END, target.State == ECommonState::NO, target.Index);
    });
    auto& list = at<ListView>("listTargets");
    list.fill(std::move(targets),
              [this](Node& row, const ScratchTarget& target) { showScratchTarget(row, target, uuid()); });
    // Going from 1 waiting to 2 scrolls to the start; going from 2 to 1 after a claim leaves the
    // list where the player had it.
    if (std::exchange(waiting_, waiting) < waiting) list.scrollToStart();
  }

  void onCard(int slot) {
    if (!stillRuns() || !attempt({afford({{EResourceType::Props, event()->PropsId, 1}})})) return;
    // Set before the request, so that it is ready when the picture comes.
    scratching_ = slot;
    GS_Operate_ScratchCard_Req(uuid(), slot);
  }

  void onReset() {
    // The box is answered later, so it keeps its own copy of the id.
    if (stillRuns() && attempt({need(isScratched(*event()), 11759)}))
      showMessageBoxWnd(text(11758), [uuid = uuid()] { GS_Operate_ScratchCardReset_Req(uuid); });
  }

  int scratching_ = 0;  // its cover comes off before his eyes
  int waiting_ = -1;    // targets, when he last looked
  Button& btnReset_ = button("btnReset", [this] { onReset(); });
  // The -1 is no money type; fill gives this place its item.
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, -1}};
};

void showOperateScratchWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_Scratch>(&OperateInfo::ScratchCardList, EOperateType::ScratchCard, uuid);
}
